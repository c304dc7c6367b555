// What items and tools reach, and what touching items would make.
#include <algorithm>

#include "board/BoardCellsSearch.h"
#include "board/Composition.h"

namespace quillow {
namespace {

constexpr int bigBombReach = 3;  // Cells to each side.

BlockItem ItemOf(const BlockHandler& block)
{
    return BlockItem(block.info.detailType);
}

}  // namespace

bool BoardCells::CanDestroyWithSpecialBlock(Point p) const
{
    const LayerHandler* layer = Layer(p);
    // This answer doesn't depend on what is in the cage, or whether anything is. Once the cage is
    // on its way out, the block decides for itself.
    if (layer && layer->IsCage() && layer->status == LayerStatus::NONE) return true;  // The cage takes the hit.
    const BlockHandler* block = Block(p);
    return block && block->Ctrl().CanDestroyWithSpecialBlock(*block);
}

// Adds what an item reaches in a rectangle of cells, column by column from its lower left corner.
void BoardCells::AddTargets(const BlockHandler& item, Point from, Point to, Blocks& targets) const
{
    // The corners may lie off the board, since both ends are cut to it. A square of reach 1 around
    // (0, 0) asks for -1 to 1 and gets 0 to 1; a column at x = -1 runs from 0 to -1 and adds
    // nothing.
    for (int x = std::max(from.x, 0); x <= std::min(to.x, width - 1); ++x)
        for (int y = std::max(from.y, 0); y <= std::min(to.y, height - 1); ++y) {
            BlockHandler* block = ExtantBlock({x, y});
            // The item is left out because GetItemMatchBlock has already put it at the front.
            if (block && block != &item && CanDestroyWithSpecialBlock({x, y})) targets.push_back(block);
        }
}

void BoardCells::AddColumn(const BlockHandler& item, int x, Blocks& targets) const
{
    AddTargets(item, {x, 0}, {x, height - 1}, targets);
}

void BoardCells::AddRow(const BlockHandler& item, int y, Blocks& targets) const
{
    AddTargets(item, {0, y}, {width - 1, y}, targets);
}

void BoardCells::AddSquare(const BlockHandler& item, int reach, Blocks& targets) const
{
    const Point at = item.point;
    AddTargets(item, {at.x - reach, at.y - reach}, {at.x + reach, at.y + reach}, targets);
}

// Three columns and three rows. Where they cross a block is listed twice, but a cage only once when it protects what no
// item reaches.
void BoardCells::AddWideCross(const BlockHandler& item, Blocks& targets) const
{
    for (int offset = -1; offset <= 1; ++offset) {
        AddColumn(item, item.point.x + offset, targets);
        AddRow(item, item.point.y + offset, targets);
    }
    Blocks protectedBlocks;
    // Keeps the first entry of such a block and drops later ones. The list is captured by
    // reference, so it holds what was seen over the whole pass. Blocks that an item can reach keep
    // both entries, caged or not.
    std::erase_if(targets, [&](BlockHandler* block) {
        if (!IsInCage(*block) || block->Ctrl().CanDestroyWithSpecialBlock(*block)) return false;
        if (std::ranges::count(protectedBlocks, block) > 0) return true;
        protectedBlocks.push_back(block);
        return false;
    });
}

// The kind to act as is given apart from the item's own, so a combined item can reach further
// without a change of its record.
Blocks BoardCells::GetItemMatchBlock(BlockHandler& item, BlockItem as) const
{
    Blocks targets{&item};
    const Point at = item.point;
    switch (as) {
        case BlockItem::COL:
            AddColumn(item, at.x, targets);
            break;
        case BlockItem::ROW:
            AddRow(item, at.y, targets);
            break;
        case BlockItem::BOMB:
            AddSquare(item, 1, targets);
            break;
        case BlockItem::BIGBOMB:
            AddSquare(item, bigBombReach, targets);
            break;
        case BlockItem::BIGCOLROW:
            AddWideCross(item, targets);
            break;
        case BlockItem::COLROW:
            AddColumn(item, at.x, targets);
            AddRow(item, at.y, targets);
            break;
        case BlockItem::POP:
        case BlockItem::EXTENDCOLROW:
        case BlockItem::EXTENDBOMB:
        case BlockItem::BIGPOP:
            AddTargets(item, {0, 0}, {width - 1, height - 1}, targets);
            // Takes the whole board first and then keeps the normal blocks of the item's colour.
            // The item has to be spared by name, as it is no normal block. BIGPOP skips this and
            // keeps all that can be hit.
            if (as != BlockItem::BIGPOP)
                std::erase_if(targets, [&](const BlockHandler* block) {
                    return block != &item && (block->Type() != BlockType::NORMAL || block->Color() != item.Color());
                });
            break;
        case BlockItem::NONE:
            // Empty, without even the item itself.
            return {};
    }
    return targets;
}

Blocks BoardCells::GetUseItemMatchBlock(BlockHandler& touched, UseItem tool) const
{
    if (tool == UseItem::COL) return GetItemMatchBlock(touched, BlockItem::COL);
    if (tool == UseItem::ROW) return GetItemMatchBlock(touched, BlockItem::ROW);
    // The drill takes the touched block without asking whether an item could destroy it. Other
    // tools give an empty list.
    return tool == UseItem::DRILL ? Blocks{&touched} : Blocks{};
}

// Picks by colour like POP, but in rows from the top instead of by columns, and without an item in
// front.
Blocks BoardCells::GetPopTargetBlockLists(BlockColor color) const
{
    Blocks targets = GetBlocksFromTop(BlockType::NORMAL);
    std::erase_if(targets, [&](const BlockHandler* block) {
        return block->Color() != color || !CanDestroyWithSpecialBlock(block->point);
    });
    return targets;
}

bool BoardCells::CanDestroyWithRocketIce(Point p) const
{
    const BlockHandler* block = Block(p);
    return CanDestroyWithSpecialBlock(p) || (block && *block == BlockBlocker::AROUND_SWITCHING_CLOSE);
}

Blocks BoardCells::GetRocketIceTargetBlocks(BlockHandler& bottle) const
{
    const auto [x, y] = bottle.point;
    // Both ends start on the bottle, and each case moves one axis off it. On a board 9 high, UP
    // from (3, 2) covers (3, 3) to (3, 8). At the top edge the start lies beyond the end and the
    // loop finds nothing.
    Point from{x, y}, to{x, y};
    switch (BlockRocket(bottle.info.detailType)) {
        case BlockRocket::UP:
            from.y = y + 1, to.y = height - 1;
            break;
        case BlockRocket::DOWN:
            from.y = 0, to.y = y - 1;
            break;
        case BlockRocket::LEFT:
            from.x = 0, to.x = x - 1;
            break;
        // RIGHT, and any other detail as well.
        default:
            from.x = x + 1, to.x = width - 1;
    }
    Blocks targets{&bottle};
    // No cut to the board is needed here, since each range ends at its edge. The row starts anew
    // for each column.
    for (Point p = from; p.x <= to.x; ++p.x)
        for (p.y = from.y; p.y <= to.y; ++p.y) {
            BlockHandler* block = ExtantBlock(p);
            if (block && CanDestroyWithRocketIce(p)) targets.push_back(block);
        }
    return targets;
}

const Points& BoardCells::FindItems(const BlockHandler& start) const
{
    return FindArea(start.point, [this](Point p) {
        const BlockHandler* block = ExtantBlock(p);
        return block && block->Type() == BlockType::ITEM && !IsInCage(*block);
    });
}

Blocks BoardCells::GetItemCompose(const BlockHandler& item) const
{
    // Copies the blocks out, because the points belong to a buffer that the next search reuses.
    return BlocksAt(FindItems(item));
}

BlockItem BoardCells::GetItemComposeType(const BlockHandler& block, BlockItem expected) const
{
    const BlockItem own = ItemOf(block);
    Composition composition;
    // An expected item stands in for the block's own, so a normal block can be asked what its
    // future item would make with those beside it.
    composition.Add(expected == BlockItem::NONE ? own : expected);
    const Points& joined = FindArea(block.point, [this](Point p) {
        const BlockHandler* other = ExtantBlock(p);
        return other && other->Type() == BlockType::ITEM;  // Also those in cages: they will be free some day.
    });
    // Starts at 1 because the block itself comes first and is already counted. The others passed
    // the test above, so there is a block in each of their cells.
    for (size_t i = 1; i < joined.size(); ++i) composition.Add(ItemOf(*Block(joined[i])));
    // With nothing joined the answer is the block's own item, even when another was expected.
    return joined.size() > 1 ? composition.Result(own) : own;
}

}  // namespace quillow
