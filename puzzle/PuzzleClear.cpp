// The end of a level: the show after a clear, and going on when the moves are used up.
#include <algorithm>

#include "board/BlockGrid.h"
#include "board/DudeDadovConstant.h"
#include "engine/data/EnumName.h"
#include "engine/data/Random.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Node.h"
#include "engine/scene/Resources.h"
#include "puzzle/PuzzleCtrl.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

constexpr double trialSeconds = 1;                       // Of real time.
constexpr double trailSeconds = 0.7, turnSeconds = 0.2;  // A bonus rocket's way to its block, and the block's change.
constexpr double firingDelay = 1;                        // After the last of them has left.

}  // namespace

int PuzzleCtrl::GetRemainMissionCount()
{
    int count = 0;
    for (const Mission& mission : Missions()) count += mission.Count();
    return count;
}

std::vector<std::pair<std::string, int>> PuzzleCtrl::CreateMissionInfoWhenFinished()
{
    std::vector<std::pair<std::string, int>> all;
    for (const Mission& mission : Missions()) {
        const bool isLayer = mission.IsOf(MissionType::LAYER);
        all.emplace_back(
            isLayer ? EnumName(LayerType(mission.Info().type)) : EnumName(BlockBlocker(mission.Info().detailType)),
            mission.Count());
    }
    return all;
}

void PuzzleCtrl::CheckClear()
{
    if (isClearBlocker || !std::ranges::all_of(Missions(), &Mission::IsSuccess)) return;
    isClearBlocker = true;
    StartRoutine(CoClear());
}

// What the moves left are worth when nobody waits for their rockets.
int PuzzleCtrl::SkipScore() const
{
    const auto& points = DudeDadovConstant::Instance().score;
    return Score().score +
           TouchLimit() * (points.skipScoreTouchLimitMultiplyValue1 + points.skipScoreTouchLimitMultiplyValue2);
}

// A cleared level has at least one star.
LevelClear PuzzleCtrl::ClearWith(int score) const
{
    const auto& stars = CurrentLevel().starCondition;
    if (!stars.empty()) score = std::max(score, stars.front());
    const LevelRecord& before = play.start.record;
    LevelClear clear{.score = Score(), .before = before, .after = before};
    clear.score.score = score;
    clear.score.star = StarsFor(score);
    clear.after.isClear = true;
    clear.after.bestScore = std::max(before.bestScore, score);
    clear.after.starCount = std::max({before.starCount, clear.score.star, 1});
    return clear;
}

Task<> PuzzleCtrl::CoClear()
{
    if (play.start.isTrial) {
        co_await Seconds(trialSeconds, realTime);
        events->onTrialClear.Raise();
        co_return;
    }
    const int moves = TouchLimit();
    scoreInfo.remainCount = moves;
    events->onMissionSuccess.Raise(ClearWith(SkipScore()));
    Grid().InitBlockState();
    const TurnLock::Hold clear = co_await CoTakeBoard();
    co_await Seconds(GetTiming().clearPreDelay);

    play.skipScore = SkipScore();
    events->onPuzzlePrevClear.Raise(ClearWith(play.skipScore), play.addMoveCount, Score().touchCount, moves);
    if (moves > 0) events->onRemainedMove.Raise(moves);
    co_await CoClearAnimRibbonAndRocket();
    EndClear();
}

Task<> PuzzleCtrl::CoClearAnimRibbonAndRocket()
{
    if (!play.start.showsEnd) co_return;
    co_await Seconds(GetTiming().clearRibbonTextImageShowingDelay);
    co_await CoRibbon();
    SetSkipable(isClearBlocker && CurrentLevel().stage > 0);  // Skipping it ends the level.
    co_await CoClearRocketAnimation();
}

void PuzzleCtrl::SetSkipable(bool isSkipable)
{
    if (play.isSkipable == isSkipable) return;
    play.isSkipable = isSkipable;
    events->onToggleIsSkippable.Raise(isSkipable);
}

void PuzzleCtrl::SkipClearAnimation()
{
    StopAllRoutines();
    EndClear();
}

// Who skips the show keeps what it has brought until then.
void PuzzleCtrl::EndClear()
{
    SetSkipable(false);
    SetTouchLimit(0);
    const LevelClear clear = ClearWith(std::max(Score().score, play.skipScore));
    AddScore(clear.score.score - Score().score);
    play.outcome = Outcome::Clear;
    events->onPuzzleClear.Raise(clear, Score().touchCount);
}

// How long the ribbon is seen decides when the rockets come, with and without pictures.
Task<> PuzzleCtrl::CoRibbon()
{
    struct Ribbon {
        Handle<Node> node;
        ~Ribbon()
        {
            if (node) node->Destroy();
        }
    };
    const Ribbon ribbon{Resources::Instantiate("ClearRibbon", GetNode())};
    SoundHelper::Play("clear_ribbon");
    co_await Seconds(ribbon.node->FindInChildren<Animator>()->Length());
}

// Each move left turns a normal block into a rocket. They and all other items go off, and what has fallen meanwhile
// takes the moves that are still left.
Task<> PuzzleCtrl::CoClearRocketAnimation()
{
    do {
        Blocks normal = Grid().GetBlockTypes(BlockType::NORMAL);
        if (normal.empty() && Grid().GetBlocksFromTop(BlockType::ITEM).empty()) co_return;
        const bool isChanging = TouchLimit() > 0 && !normal.empty();
        while (TouchLimit() > 0 && !normal.empty()) {
            SetTouchLimit(TouchLimit() - 1);
            const auto drawn = normal.begin() + gameRandom.Below(int(normal.size()));
            StartRoutine(CoDelayClearChangeBlock(*drawn));
            normal.erase(drawn);
            co_await Seconds(GetTiming().changeItemGap);
        }
        if (isChanging) co_await Seconds(firingDelay);
        const Blocks items = Grid().GetBlocksFromTop(BlockType::ITEM);
        for (const auto& item : std::vector<Handle<BlockHandler>>(items.begin(), items.end()))
            co_await CoNormalItemMatch(item);
        co_await CoSettled();
    } while (TouchLimit() > 0);
    co_await Seconds(GetTiming().clearPostDelay);
}

Task<> PuzzleCtrl::CoDelayClearChangeBlock(Handle<BlockHandler> block)
{
    const BlockItem rocket = Grid().GetRocketValue();
    // The trail comes from the number of moves left, wherever that is shown.
    Grid().view->Play({.name = "BonusTrail", .target = block->GetNode().Position(), .seconds = float(trailSeconds)});
    co_await Seconds(trailSeconds);
    if (!block) co_return;
    block->Look().Play(BlockMotion::TurnedIntoItem);
    co_await Seconds(turnSeconds);
    if (!block) co_return;
    block->info = MakeBlock(rocket, 0, block->Color());
    Grid().Recreate(*block.Get());
    ShowItem(*block.Get());
    AddScore(DudeDadovConstant::Instance().score.skipScoreTouchLimitMultiplyValue1);
}

Routine PuzzleCtrl::AddMove(int retryCount, int moves)
{
    play.outcome = Outcome::Playing;
    play.addMoveCount += moves;
    SetTouchLimit(TouchLimit() + moves);
    return StartRoutine(CoAddMove(retryCount));
}

// From the second time on, boosters come with the moves.
Task<> PuzzleCtrl::CoAddMove(int retryCount)
{
    constexpr BoosterType item = BoosterType::ITEM, none = BoosterType::NONE;
    const TurnLock::Hold boosters = retryCount > 1 ? lock.Take() : nullptr;
    if (retryCount == 2) co_await CoChangeBoostersBlock({item, none, none}, Payment::None);
    if (retryCount == 3) co_await CoChangeBoostersBlock({item, item, none}, Payment::None);
    if (retryCount >= 4) co_await CoChangeBoostersBlock({item, item, item}, Payment::None);
    if (retryCount >= 5) co_await CoChangeBoostersBlock({item, item, item}, Payment::None);
    StartBoardChange();
}

}  // namespace quillow
