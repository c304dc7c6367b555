// The tools of the item bar.
#include "board/BlockGrid.h"
#include "board/DudeDadovConstant.h"
#include "engine/scene/Node.h"
#include "puzzle/PuzzleCtrl.h"

namespace quillow {
namespace {

// A source with nothing left to make, or a half without its cookie: it stays, and a hit does nothing.
bool IsUsedUp(const BlockHandler& block)
{
    if (block.Kind().shape != PieceShape::Rect) return !block.isOpened;
    const BlockHandler* board = block.Grid().GetRoot(block);
    return board && board->usedParts >> (board == &block ? 0 : 1) & 1;
}

}  // namespace

bool PuzzleCtrl::ChooseTool(UseItem tool)
{
    play.useItem = play.useItem == UseItem::NONE ? tool : UseItem::NONE;
    return play.useItem != UseItem::NONE;
}

// A cage takes the hit for whatever is in it. Row and column don't begin at an item.
bool PuzzleCtrl::IsValidItem(const BlockHandler& block, UseItem tool) const
{
    if (Grid().IsInCage(block)) return true;
    if (tool == UseItem::DRILL ? IsUsedUp(block) : block.Type() == BlockType::ITEM) return false;
    return block.Ctrl().CanDestroyWithSpecialBlock(block);
}

Task<bool> PuzzleCtrl::CoUseTool(Handle<BlockHandler> touched, UseItem tool)
{
    if (!IsValidItem(*touched.Get(), tool)) co_return false;
    lastAct = gameTime.Now();
    events->onUseItem.Raise(tool);
    play.useItem = UseItem::NONE;
    co_await CoNormalItemMatch(touched, tool);
    co_await CoSettled();
    co_return true;
}

// It needs no block and spends no move.
Task<> PuzzleCtrl::CoShuffleTool()
{
    Grid().view->Play({.name = "MixerCrash", .position = GetNode().Position()});
    events->onUseItem.Raise(UseItem::SHUFFLE);
    play.useItem = UseItem::NONE;
    co_await Seconds(GetTiming().paintBucketStartShuffleDelay);
    co_await CoSettled();
    co_await CoMakePlayable(Shuffle::Always);
}

}  // namespace quillow
