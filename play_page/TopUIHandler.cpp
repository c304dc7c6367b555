#include "play_page/TopUIHandler.h"

#include "board/Puzzle.h"
#include "engine/ui/Label.h"
#include "play_page/PuzzleMission.h"
#include "play_page/PuzzleProgress.h"
#include "ui/localization/LocalizationText.h"

namespace quillow {
namespace {

const Registered<TopUIHandler> registered("TopUIHandler");

}  // namespace

void TopUIHandler::Describe(Fields& fields)
{
    fields("topUIRoot", topUIRoot);
    fields("trTopEndPoint", trTopEndPoint);
    fields("missionRoot", missionRoot);
    fields("missions", missions);
    fields("puzzleProgress", puzzleProgress);
    fields("remainCount", remainCount);
    fields("txtCurrentLevel", txtCurrentLevel);
    fields("txtCurrentHardLevel", txtCurrentHardLevel);
}

void TopUIHandler::Init(Puzzle& puzzle)
{
    const LevelData& level = puzzle.CurrentLevel();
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
    for (size_t i = 0; i < missions.size(); ++i) {
        missions[i]->GetNode().SetActive(i < all.size());
        if (i < all.size()) missions[i]->Init(all[i], puzzle.CurrentLevel().stage);
    }
    PuzzleMission::PairBath(missions);
}

void TopUIHandler::UpdateRemainCount(int count)
{
    countingUp.Kill();
    const bool isMore = count > moves;
    moves = count;
    if (!isMore) return ShowMoves(count);
    countingUp =
        TweenValue([this] { return shownMoves; }, [this](int value) { ShowMoves(value); }, count, 0.5).SetOwner(*this);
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
