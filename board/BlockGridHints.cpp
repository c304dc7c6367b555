// What blocks show of what a tap on them would make.
#include "board/BlockGrid.h"

namespace quillow {

// A group is found once, from the first of its blocks that the loop meets; isHintSet keeps its
// other blocks from starting the same search. The marks of the last call must therefore be cleared
// in a pass of their own.
void BlockGrid::SetBlockState()
{
    for (BlockHandler* block : blocks)
        if (block && block->IsExtant()) block->isHintSet = false;
    for (BlockHandler* block : blocks) {
        if (!block || !block->IsExtant() || block->isHintSet) continue;
        const bool isFree = !IsInCage(*block);
        if (isFree && block->Type() == BlockType::NORMAL)
            ShowGroup(*block);
        else if (isFree && block->Type() == BlockType::ITEM)
            ShowComposition(*block);
        else
            block->SetHint(BlockItem::NONE);
    }
}

void BlockGrid::ShowGroup(const BlockHandler& start)
{
    const Points& group = FindGroup(start);
    // All blocks of a group show the same. Groups too small for an item get NONE, which also takes
    // away an older hint.
    for (const Point p : group) ShowHint(*Block(p), ItemOfGroup(group.size()));
}

void BlockGrid::ShowComposition(const BlockHandler& item)
{
    const Points& joined = FindItems(item);
    // An item shows a hint only if at least one other joins it.
    for (const Point p : joined) ShowHint(*Block(p), joined.size() > 1 ? BlockItem::COLROW : BlockItem::NONE);
}

void BlockGrid::ShowHint(BlockHandler& block, BlockItem item)
{
    block.SetHint(item);
    block.isHintSet = true;
}

void BlockGrid::SetBlockState(BlockHandler& removed)
{
    // Without a hint a normal block was in no group that makes an item, and what is left of that
    // group can't make one either.
    if (removed.Hint() == BlockItem::NONE) return;
    removed.SetHint(BlockItem::NONE);
    if (removed.Type() != BlockType::NORMAL) return;
    // The rest may have come apart into several groups, so the search starts anew from each
    // neighbour of the same colour.
    for (const Point p : NeighborsOf(removed.point))
        if (IsJoining(p, removed.Color())) ShowGroup(*Block(p));
}

void BlockGrid::InitBlockState()
{
    for (BlockHandler* block : blocks)
        if (block && block->IsExtant()) block->SetHint(BlockItem::NONE);
}

}  // namespace quillow
