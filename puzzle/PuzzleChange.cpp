// A board without a group gets new colours or a new order.
#include <algorithm>
#include <array>

#include "board/BlockGrid.h"
#include "puzzle/PuzzleCtrl.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

constexpr int colorTries = 100;
constexpr double colorSeconds = 0.2;  // Before and after new colours.

}  // namespace

// Neither a tap nor a tool that the player has would do anything.
bool PuzzleCtrl::IsStuck() const
{
    constexpr std::array tools{UseItem::DRILL, UseItem::ROW, UseItem::COL};  // A shuffle comes by itself.
    const auto helps = [this](UseItem tool) {
        if (!play.start.canUse || !play.start.canUse(tool)) return false;
        return std::ranges::any_of(Grid().AllCells(), [&](Point p) {
            const BlockHandler* block = Grid().ExtantBlock(p);
            return block && Grid().IsValidTouchLayer(p, tool) && IsValidItem(*block, tool);
        });
    };
    return !Grid().CheckValid() && !Grid().IsExistItemBlock() && std::ranges::none_of(tools, helps);
}

// With more moves: at once, or after the board has got new colours or a new order.
bool PuzzleCtrl::CanGoOn() const
{
    return Grid().IsExistNeighborBlock() || !IsStuck();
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
