// A board without a group gets new colours or a new order.
#include "board/PuzzleCtrlEventHandler.h"
#include "puzzle/PuzzleCtrl.h"
#include "ui/SoundHelper.h"

namespace quillow {
namespace {

constexpr int colorTries = 100;
constexpr double colorSeconds = 0.2;  // Before and after new colours.

}  // namespace

// Whatever the player taps: nothing would happen.
bool PuzzleCtrl::IsStuck() const
{
    return !Grid().CheckValid() && !Grid().IsExistItemBlock();
}

void PuzzleCtrl::StartBoardChange()
{
    if (!play.boardChange.IsRunning()) play.boardChange = StartRoutine(CoChangeBlock());
}

// Waits for a still board beside the turns that follow, and only then keeps them off.
Task<> PuzzleCtrl::CoChangeBlock()
{
    const TurnLock::Hold change = co_await CoTakeBoard();
    if (isClearBlocker || TouchLimit() < 1) co_return;
    co_await CoMakePlayable(Shuffle::IfNeeded);
    if (IsStuck()) co_await CoFail(GameOver::NOTOUCHBLOCK);
}

Task<> PuzzleCtrl::CoMakePlayable(Shuffle shuffle)
{
    Grid().SetBlockState();
    if (Grid().IsGameOverBoard() && Grid().IsExistNeighborBlock()) {
        co_await Seconds(colorSeconds);
        for (int i = 0; i < colorTries && !Grid().IsExistSameColor(); ++i) Grid().ResetBlock();
        Grid().SetBlockState();
        co_await Seconds(colorSeconds);
    }
    const bool isNeeded = shuffle == Shuffle::IfStuck ? IsStuck() : !Grid().CheckValid();
    if (!Grid().IsPossibleShuffle() || (shuffle != Shuffle::Always && !isNeeded)) co_return;
    SoundHelper::Play("shuffle");
    co_await Grid().CoShuffle();
}

}  // namespace quillow
