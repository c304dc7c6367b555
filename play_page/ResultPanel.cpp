#include "play_page/ResultPanel.h"

#include "engine/motion/Sequence.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/SoundHelper.h"

namespace quillow {
namespace {

const Registered<ResultPanel> registered("ResultPanel");

// By Ending.
constexpr const char* hints[] = {"Tap to try again", "Tap to go on",
                                 "More levels will come!\nTap to play this one again"};

}  // namespace

void ResultPanel::Describe(Fields& fields)
{
    fields("text", text);
    fields("hint", hint);
    fields("baker", baker);
    fields("stars", stars);
}

void ResultPanel::Show(int level, Ending ending, int starCount)
{
    const bool isClear = ending != Ending::Fail;
    SoundHelper::Play(isClear ? "clear" : "fail");
    text->text = "Level " + std::to_string(level) + (isClear ? " cleared!" : " failed");
    hint->text = hints[size_t(ending)];
    baker->SetSprite(isClear ? "baker_cheer" : "baker_sad");
    for (size_t i = 0; i < stars.size(); ++i) {
        stars[i]->GetNode().Parent()->SetActive(isClear);
        stars[i]->SetLocalScale({0, 0, 0});
        if (int(i) < starCount)
            ScaleTo(*stars[i], 1, 0.35).SetEase(Ease::OutBack, 2.5f).SetDelay(0.3 + 0.2 * double(i));
    }
    GetNode().SetActive(true);
}

void ResultPanel::Hide()
{
    GetNode().SetActive(false);
}

}  // namespace quillow
