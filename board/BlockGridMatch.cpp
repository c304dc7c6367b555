// Groups of one colour, whom their crush hits, and the hints that blocks show.
#include <algorithm>

#include "board/BlockGrid.h"
#include "board/BlockGridSearch.h"

namespace quillow {
namespace {

constexpr size_t rocketSize = 5, bombSize = 7, popSize = 9;  // Blocks in a group that makes the item.

}  // namespace

// Sizes up to 4 make nothing, 5 and 6 a ROW, 7 and 8 a BOMB, and 9 or more a POP.
BlockItem BoardCells::ItemOfGroup(size_t size) const
{
    if (items == Items::None || size < rocketSize) return BlockItem::NONE;
    if (size < bombSize) return BlockItem::ROW;
    return size < popSize ? BlockItem::BOMB : BlockItem::POP;
}

// A falling block doesn't join, though the grid already has it in the cell where it will land. A
// block in a cage doesn't join either.
bool BoardCells::IsJoining(Point p, BlockColor color) const
{
    const BlockHandler* block = ExtantBlock(p);
    return block && block->Type() == BlockType::NORMAL && !block->IsMoving() && block->Color() == color &&
           !Layer(p)->IsCage();
}

const Points& BoardCells::FindGroup(const BlockHandler& start) const
{
    // From within a cage the search doesn't spread to any neighbour.
    if (IsInCage(start)) return FindArea(start.point, [](Point) { return false; });
    return FindArea(start.point, [&](Point p) { return IsJoining(p, start.Color()); });
}

Blocks BoardCells::GetNormalMatchBlock(const BlockHandler& start) const
{
    return BlocksAt(FindGroup(start));
}

// Returns whoever takes a hit when the group is crushed. A group of one hits nobody, and a crushed
// block in a cage passes nothing on to its neighbours.
Blocks BoardCells::GetAroundMatch(const Blocks& group) const
{
    Blocks hits;
    if (group.size() < 2) return hits;
    for (BlockHandler* crushed : group) {
        if (IsInCage(*crushed)) continue;
        for (const Point p : NeighborsOf(crushed->point)) {
            BlockHandler* block = ExtantBlock(p);
            if (!block || block->IsMoving()) continue;
            // A cage takes the hit, whatever is in it.
            BlockHandler* hit = IsInCage(*block) ? block : block->Ctrl().OnAroundMatch(*crushed, *block);
            // What OnAroundMatch returns is listed, which may be nothing. A block beside three
            // crushed ones is listed once, or three times if its kind is isMultiHit, once for each
            // of them.
            if (hit && (hit->Kind().isMultiHit || std::ranges::count(hits, hit) == 0)) hits.push_back(hit);
        }
    }
    return hits;
}

// Works in two passes, because a mark left from an earlier call would make the second one skip its
// block. ShowGroup and ShowComposition mark all blocks they reach, so a group of 6 costs one
// search instead of six.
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
    // The size of the whole group decides, so each block in a group of 7 shows BOMB.
    for (const Point p : group) ShowHint(*Block(p), ItemOfGroup(group.size()));
}

void BlockGrid::ShowComposition(const BlockHandler& item)
{
    const Points& joined = FindItems(item);
    // An item on its own gets NONE, so the hint goes when its partner has gone.
    for (const Point p : joined) ShowHint(*Block(p), joined.size() > 1 ? BlockItem::COLROW : BlockItem::NONE);
}

void BlockGrid::ShowHint(BlockHandler& block, BlockItem item)
{
    block.SetHint(item);
    block.isHintSet = true;
}

void BlockGrid::SetBlockState(BlockHandler& removed)
{
    // No hint means no item was in reach, and losing a block can't change that for the neighbours.
    if (removed.Hint() == BlockItem::NONE) return;
    removed.SetHint(BlockItem::NONE);
    if (removed.Type() != BlockType::NORMAL) return;
    // A group of 7 that loses a block at its edge goes from BOMB to ROW. If the block held two
    // parts together, each part gets a hint by its own size.
    for (const Point p : NeighborsOf(removed.point))
        if (IsJoining(p, removed.Color())) ShowGroup(*Block(p));
}

void BlockGrid::InitBlockState()
{
    for (BlockHandler* block : blocks)
        if (block && block->IsExtant()) block->SetHint(BlockItem::NONE);
}

}  // namespace quillow
