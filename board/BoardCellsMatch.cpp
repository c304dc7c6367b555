// Groups of one colour, and whom their crush hits.
#include <algorithm>

#include "board/BoardCellsSearch.h"

namespace quillow {
namespace {

constexpr size_t rocketSize = 5, bombSize = 7, popSize = 9;  // Blocks in a group that makes the item.

}  // namespace

BlockItem BoardCells::ItemOfGroup(size_t size) const
{
    // A group of 5 or 6 makes a ROW, one of 7 or 8 a BOMB, and one of 9 or more a POP.
    if (items == Items::None || size < rocketSize) return BlockItem::NONE;
    if (size < bombSize) return BlockItem::ROW;
    return size < popSize ? BlockItem::BOMB : BlockItem::POP;
}

bool BoardCells::IsJoining(Point p, BlockColor color) const
{
    const BlockHandler* block = ExtantBlock(p);
    // Blocks in motion or under a cage split a group, even when their colour fits.
    return block && block->Type() == BlockType::NORMAL && !block->IsMoving() && block->Color() == color &&
           !Layer(p)->IsCage();
}

const Points& BoardCells::FindGroup(const BlockHandler& start) const
{
    // FindArea takes the start without asking, so refusing every neighbour leaves a caged block as
    // a group of one, for which GetAroundMatch finds no hits.
    if (IsInCage(start)) return FindArea(start.point, [](Point) { return false; });
    return FindArea(start.point, [&](Point p) { return IsJoining(p, start.Color()); });
}

Blocks BoardCells::GetNormalMatchBlock(const BlockHandler& start) const
{
    return BlocksAt(FindGroup(start));
}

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
            // A block that touches two crushed ones is listed twice if its kind is multi-hit, so
            // that each hit counts; others are listed once.
            if (hit && (hit->Kind().isMultiHit || std::ranges::count(hits, hit) == 0)) hits.push_back(hit);
        }
    }
    return hits;
}

}  // namespace quillow
