#include "puzzle/PuzzleCtrl.h"

namespace quillow {
namespace {

const Registered<PuzzleCtrl> registered("PuzzleCtrl");

}  // namespace

void PuzzleCtrl::TouchDownBlock(BlockHandler& block)
{
    if (!IsSettled() || TouchLimit() < 1) return;
    const Blocks group = Grid().GetNormalMatchBlock(block);
    if (block.Type() != BlockType::NORMAL || !Grid().IsValidTouchLayer(block.point, UseItem::NONE) || group.size() < 2)
        return block.WrongTouch();
    SetTouchLimit(TouchLimit() - 1);
    ++scoreInfo.touchCount;
    Grid().InitMoveOnThisTouch();
    CrushGroup(group);
    MoveBlock();
}

void PuzzleCtrl::CrushGroup(const Blocks& group)
{
    const BlockColor color = group.front()->Color();
    const Blocks around = Grid().GetAroundMatch(group);
    for (BlockHandler* block : group) DestroyBlock(*block, Crush::Shown, color);
    for (BlockHandler* block : around) DestroyBlock(*block, Crush::Shown, color);
}

void PuzzleCtrl::FireItem(BlockHandler& item)
{
    DestroyBlock(item);
}

}  // namespace quillow
