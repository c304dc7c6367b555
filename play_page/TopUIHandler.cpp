/*
 * Drives the bar above the board: moves left, score, level sign and missions. Init sets all of it
 * from the puzzle, and the later calls update single parts. Two numbers describe the moves: moves
 * is the latest true count, and shownMoves is what the label reads while it counts up.
 */
#include "play_page/TopUIHandler.h"

#include <tuple>

#include "board/Puzzle.h"
#include "engine/ui/Label.h"
#include "play_page/PuzzleMission.h"
#include "play_page/PuzzleProgress.h"
#include "ui/localization/LocalizationText.h"

namespace quillow {

static const Registered<TopUIHandler> registered("TopUIHandler");

void TopUIHandler::Describe(Fields& fields)
{
    fields("topUIRoot", topUIRoot);
    fields("trTopEndPoint", trTopEndPoint);
    fields("missionRoot", missionRoot);
    fields("largeSlots", largeSlots);
    fields("smallSlots", smallSlots);
    fields("puzzleProgress", puzzleProgress);
    fields("remainCount", remainCount);
    fields("txtCurrentLevel", txtCurrentLevel);
    fields("txtCurrentHardLevel", txtCurrentHardLevel);
}

void TopUIHandler::Init(Puzzle& puzzle)
{
    const LevelData& level = puzzle.CurrentLevel();
    // A count still running from the last level would write over the new number.
    countingUp.Kill();
    moves = puzzle.TouchLimit();
    ShowMoves(moves);
    SetCurrentLevelText(level.stage + 1, level.isHardLevel);
    puzzleProgress->Init(level.starCondition);
    SetMissions(puzzle);
}

void TopUIHandler::SetMissions(Puzzle& puzzle)
{
    const std::span<Mission> all = puzzle.Missions();
    // The large slots are used as long as all missions fit. With 3 of them, a fourth mission
    // switches the whole row to the small ones.
    const auto& [used, unused] =
        all.size() <= largeSlots.size() ? std::tie(largeSlots, smallSlots) : std::tie(smallSlots, largeSlots);
    for (PuzzleMission* slot : unused) slot->Hide();
    for (size_t i = 0; i < used.size(); ++i) {
        if (i >= all.size()) {
            used[i]->Hide();
            continue;
        }
        // PairBath skips slots that aren't active.
        used[i]->GetNode().SetActive(true);
        used[i]->Init(all[i], puzzle.CurrentLevel().stage);
    }
    // Runs after the loop, since it needs the missions of all slots and each Init clears the
    // pairing.
    PuzzleMission::PairBath(used);
}

void TopUIHandler::UpdateRemainCount(int count)
{
    countingUp.Kill();
    // Compared with the true count, not the shown one. If the label is at 7 on its way to 10 and 9
    // comes in, that is a move spent, and 9 is shown at once.
    const bool isMore = count > moves;
    moves = count;
    if (!isMore) return ShowMoves(count);
    countingUp =
        TweenValue([this] { return shownMoves; }, [this](int value) { ShowMoves(value); }, count, 0.5).SetOwner(*this);
}

void TopUIHandler::BeatMoves(int beats)
{
    Node& number = remainCount->GetNode();
    Tweens::Complete(number);
    // A beat is one swing out and one back, hence two loops. Three beats take 6 × 0.16 = 0.96
    // seconds and end at the resting size.
    ScaleTo(number, Vector2{1.3f, 1.3f}, 0.16).SetEase(Ease::OutSine).SetLoops(2 * beats, Loop::Yoyo);
}

void TopUIHandler::ShowMoves(int count)
{
    shownMoves = count;
    remainCount->text = std::to_string(count);
}

void TopUIHandler::SetProgress(const ScoreInfo& scoreInfo)
{
    puzzleProgress->SetProgress(scoreInfo);
}

void TopUIHandler::SetCurrentLevelText(int level, bool isHardLevel)
{
    (isHardLevel ? txtCurrentHardLevel : txtCurrentLevel)->SetText("Common.Level", {std::to_string(level)});
    txtCurrentHardLevel->GetNode().Parent()->SetActive(isHardLevel);  // The sign on which it stands.
    txtCurrentLevel->GetNode().Parent()->SetActive(!isHardLevel);
}

}  // namespace quillow
