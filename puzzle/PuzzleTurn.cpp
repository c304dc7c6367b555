// A turn: from the tap until taps count again. What was crushed may still fall by then.
#include <algorithm>

#include "board/BlockGrid.h"
#include "board_view/BlockSound.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Node.h"
#include "puzzle/PuzzleCtrl.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

constexpr double failDelay = 1;                               // Seconds in which the player sees what he has left.
constexpr double flightSeconds = 0.3, composeSeconds = 0.35;  // Of a group that becomes an item.
constexpr float overshoot = 3.5f;

}  // namespace

// Also true during a turn itself, since CoTouch keeps its own hold of `lock` until it ends.
bool PuzzleCtrl::IsTouchBlocking() const
{
    return lock.IsHeld() || tapLock.IsHeld() || isClearBlocker;
}

void PuzzleCtrl::TouchDownBlock(BlockHandler& block)
{
    // `tapLock` stops the finger alone. MLTouch goes straight to Touch and so gets past it, while
    // `lock` stops both.
    if (!tapLock.IsHeld()) Touch(block);
}

void PuzzleCtrl::MLTouch(Point p)
{
    if (BlockHandler* block = Grid().Block(p)) Touch(*block);
}

void PuzzleCtrl::Touch(BlockHandler& block)
{
    // A tap that comes too early is dropped here, not kept for later.
    if (lock.IsHeld() || isClearBlocker || block.IsMoving()) return;
    if (Grid().Layer(block.point)->Type() == LayerType::FOODCOVER) return;
    // A POP has to wait until nothing drops. Other blocks may be tapped meanwhile, if they don't
    // move themselves.
    if (block == BlockItem::POP && Grid().IsDroppingBlocks()) return;
    StartRoutine(CoTouch(block));
}

Task<> PuzzleCtrl::CoTouch(Handle<BlockHandler> touched)
{
    if (TouchLimit() < 1 || play.outcome != Outcome::Playing) co_return;
    // A local of the routine, so every way out below lets go of the board, the early return after
    // a shuffle too.
    const TurnLock::Hold turn = lock.Take();
    isTouched = true;
    const UseItem tool = play.useItem;
    if (tool == UseItem::SHUFFLE) {
        co_await CoShuffleTool();
        co_return;
    }
    cloudCount = 0;
    const bool isValid = co_await CoAct(touched, tool);
    if (isValid)
        co_await CoEndTurn(tool);
    else
        touched->WrongTouch();
    Grid().InitMoveOnThisTouch();
    // The limit is read again after the whole turn. A won level has set `isClearBlocker` and must
    // not fail on its last move.
    if (isValid && TouchLimit() < 1 && !isClearBlocker)
        co_await CoFail(CanGoOn() ? GameOver::TOUCHLIMIT : GameOver::NOTOUCHBLOCK);
    co_await NextFrame(endOfFrame);
}

// Tells whether the tap did something; on false, CoTouch ends no turn and shows a wrong touch. The
// tool is asked about before the block's type, so with a tool chosen a tile never crushes its
// group.
Task<bool> PuzzleCtrl::CoAct(Handle<BlockHandler> touched, UseItem tool)
{
    if (!Grid().IsValidTouchLayer(touched->point, tool)) co_return false;
    if (tool != UseItem::NONE) co_return co_await CoUseTool(touched, tool);
    if (touched->Type() == BlockType::NORMAL) co_return co_await CoNormalMatch(touched);
    if (touched->Type() != BlockType::ITEM) co_return false;
    co_await CoItemMatch(touched);
    co_return true;
}

Task<> PuzzleCtrl::CoEndTurn(UseItem tool)
{
    events->onTouchCount.Raise(scoreInfo.touchCount);
    // Read once, so that the whole end of the turn goes the same way even if the limit changes
    // during it.
    const bool isLast = TouchLimit() < 1;
    // Runs at least once, and again as long as a bottle or food cover is full, because handling
    // one may fill another.
    do {
        co_await CoProcessOnTouch();
        if (isLast) co_await CoSettled();
    } while (!Grid().GetFullLifeSodaBottle().empty() || !Grid().GetFullLifeFoodCover().empty());
    CheckClear();
    // Comes after CheckClear, so that a board just won makes no further move. Tools skip it, as
    // they are no move.
    if (!isClearBlocker && tool == UseItem::NONE) co_await CoProcessOnMove();
    Grid().SetInitAction();
    if (isLast) co_await CoSettled();
    if (isClearBlocker || isLast) co_return;
    if (!play.savedBoosters.empty()) co_await CoChangeSavedBooster();
    StartBoardChange();
}

Task<> PuzzleCtrl::CoFail(GameOver reason)
{
    events->onPuzzlePrevFail.Raise();
    co_await Seconds(failDelay);
    if (isClearBlocker) co_return;  // The player has given up meanwhile.
    play.outcome = Outcome::Fail;
    events->onPuzzleFail.Raise(reason);
}

// The two counts run against each other: with 20 left and 3 made, there are 19 and 4 afterwards.
void PuzzleCtrl::SpendMove()
{
    lastAct = gameTime.Now();
    SetTouchLimit(TouchLimit() - 1);
    ++scoreInfo.touchCount;
}

Task<bool> PuzzleCtrl::CoNormalMatch(Handle<BlockHandler> touched)
{
    const Blocks group = Grid().GetNormalMatchBlock(*touched.Get());
    // A lone tile returns before SpendMove, so a wrong tap costs nothing.
    if (group.size() < 2) co_return false;
    SpendMove();
    const BlockItem item = Grid().ItemOfGroup(group.size());
    if (item != BlockItem::NONE)
        co_await CoComposesNormalMatch(group, item);
    else
        CrushGroup(group, Grid().GetAroundMatch(group));
    MoveBlock();
    co_return true;
}

void PuzzleCtrl::CrushGroup(const Blocks& group, const Blocks& around)
{
    // Taken before the loops, which destroy the very block it is read from. The neighbours are
    // told the group's color, not their own.
    const BlockColor color = group.front()->Color();
    const auto isInBubble = [this](const BlockHandler* block) { return Grid().Layer(block->point)->IsBubble(); };
    const bool isBubbleHeard = std::ranges::any_of(group, isInBubble) || std::ranges::any_of(around, isInBubble);
    if (!isBubbleHeard) BlockSound::Play(BlockType::NORMAL);
    for (BlockHandler* block : group) DestroyBlock(*block, Crush::Shown, color);
    for (BlockHandler* block : around) DestroyBlock(*block, Crush::Shown, color);
}

// The group flies into the tapped block, which becomes an item. Until then its blocks are on their way out, so that
// nothing else moves or hits them.
Task<> PuzzleCtrl::CoComposesNormalMatch(Blocks group, BlockItem kind)
{
    BlockHandler& touched = *group.front();
    // Cell and color are copied because the tapped block is destroyed before the item is made from
    // them.
    const Point cell = touched.point;
    const BlockColor color = touched.Color();
    // ROW stands for rockets of either direction here; the grid says which one it becomes.
    const BlockItem item = kind == BlockItem::ROW ? Grid().GetRocketValue() : kind;
    events->onCreateBlockItem.Raise({.item = item, .block = touched, .isDelayed = true});
    events->onMatch.Raise(int(group.size()));
    for (BlockHandler* block : group) {
        block->SetStatus(BlockStatus::DESTROY);
        block->Look().FlyTo(touched, flightSeconds, overshoot);
    }
    co_await Seconds(composeSeconds);

    // Looked up after the wait, so that the neighbours are those of now and not those of 0.35
    // seconds ago.
    const Blocks around = Grid().GetAroundMatch(group);
    // The group goes before CreateBlock, since the item takes the cell of its first block.
    for (BlockHandler* block : group) DestroyBlock(*block, Crush::Unseen);
    BlockHandler& made = *Grid().CreateBlock(cell, MakeBlock(item, 0, color));
    for (BlockHandler* block : around) DestroyBlock(*block, Crush::Shown, color);
    made.action = BlockAction::NONACTION;
    SoundHelper::Play("create_booster");
    ShowItem(made);
    co_await NextFrame(endOfFrame);
}

void PuzzleCtrl::ShowItem(BlockHandler& item)
{
    Grid().view->Play({.name = "ItemAppear", .position = item.GetNode().Position(), .info = item.info, .block = &item});
}

}  // namespace quillow
