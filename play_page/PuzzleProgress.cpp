/*
 * Fills a bar towards the highest star score and lights each star as its score is passed. Init
 * places the stars and has to come before SetProgress, which does nothing while there are no
 * scores. The scores are taken to rise, since the last one stands for the full bar.
 */
#include "play_page/PuzzleProgress.h"

#include "board/BlockTypes.h"
#include "engine/draw/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/ui/Slider.h"
#include "engine/ui/ValueTweens.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {

static const Registered<PuzzleProgress> registered("PuzzleProgress");

void PuzzleProgress::Describe(Fields& fields)
{
    fields("progress", progress);
    fields("rootStars", rootStars);
    fields("stars", stars);
}

void PuzzleProgress::Init(std::span<const int> starScores)
{
    // The last score is a divisor below. Returning here leaves the bar as it was.
    if (starScores.empty() || starScores.back() < 1) return;
    Tweens::Kill(*progress);
    progress->SetValue(0);
    scores.assign(starScores.begin(), starScores.end());
    // Scores beyond the number of stars are dropped, and the last one kept becomes the full bar.
    scores.resize(std::min(scores.size(), stars.size()));
    shownStars = 0;
    const float length = progress->GetNode().Rect()->Size().x;
    for (size_t i = 0; i < stars.size(); ++i) {
        // A star still growing is ended without its callback, which would set off its burst in the
        // new level.
        Tweens::Complete(*stars[i], Callbacks::Skip);
        stars[i]->SetLocalScale({0, 0, 0});
        rootStars[i]->SetActive(i < scores.size());
        if (i >= scores.size()) continue;
        // Scores of 1000, 2000 and 4000 on a bar 400 long put the stars at 100, 200 and 400.
        rootStars[i]->Rect()->SetAnchoredPosition({float(scores[i]) / float(scores.back()) * length, 0});
    }
}

void PuzzleProgress::SetProgress(const ScoreInfo& scoreInfo)
{
    if (scores.empty()) return;
    // One jump in score can light several stars: from 900 to 2500, both 1000 and 2000 are passed
    // in the same call.
    SlideTo(*progress, float(scoreInfo.score) / float(scores.back()), 0.3).SetEase(Ease::Linear);
    while (shownStars < scores.size() && scoreInfo.score >= scores[shownStars]) AnimationStar(shownStars++);
}

void PuzzleProgress::AnimationStar(size_t index)
{
    SoundHelper::Play("play_star_arrive", {.volume = 0.2f});
    Node& star = *stars[index];
    Sequence()
        .Append(ScaleTo(star, 1.8f, 0.1).SetEase(Ease::OutSine))
        .Append(ScaleTo(star, 1, 0.2).SetEase(Ease::InSine))
        .SetTarget(star)
        .OnComplete([root = Handle<Node>(rootStars[index])] {
            if (auto* burst = root ? root->FindInChildren<Particles>() : nullptr) burst->Play();
        });
}

}  // namespace quillow
