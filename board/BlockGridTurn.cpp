// What blockers ask the board when they act.
#include <algorithm>

#include "board/BlockGrid.h"
#include "board/BoardCellsSearch.h"

namespace quillow {
namespace {

// Nine cells with the centre among them. Some may lie outside the board, so callers have to test
// each.
Points Square(Point center)
{
    Points cells;
    for (int x = -1; x <= 1; ++x)
        for (int y = -1; y <= 1; ++y) cells.push_back({center.x + x, center.y + y});
    return cells;
}

}  // namespace

// Blocks that Refill made as NONACTION take part from here on, and hits of the last turn are
// forgotten.
void BlockGrid::SetInitAction()
{
    for (BlockHandler* block : blocks) {
        if (!block || !block->IsExtant()) continue;
        block->action = BlockAction::ACTION;
        block->wasHitThisTurn = false;
    }
}

// Takes back the mark that Fall sets, so that CanSwapWithTop allows these blocks to swap again.
void BlockGrid::InitMoveOnThisTouch()
{
    for (BlockHandler* block : blocks)
        if (block && block->IsExtant()) block->isMoveOnThisTouch = false;
}

Blocks BlockGrid::GetActing(BlockKind kind) const
{
    return ListBlocks([&](const BlockHandler& block) { return block == kind && block.action == BlockAction::ACTION; });
}

Blocks BlockGrid::GetUnhit(BlockKind kind) const
{
    return ListBlocks([&](const BlockHandler& block) { return block == kind && !block.wasHitThisTurn; });
}

bool BlockGrid::IsSpreadingCloud(Point p) const
{
    const BlockHandler* block = ExtantBlock(p);
    return block && *block == BlockBlocker::FIX_AROUND_VIRUS && block->action == BlockAction::ACTION &&
           !IsInCage(*block);
}

Points BlockGrid::GetCloudNeighbor() const
{
    Points cells;
    for (const BlockHandler* cloud : GetActing(BlockBlocker::FIX_AROUND_VIRUS)) {
        // GetActing has looked at kind and action; what this adds is that a cloud in a cage
        // doesn't spread.
        if (!IsSpreadingCloud(cloud->point)) continue;
        // Takes in normal blocks outside cages and cells that can be filled. A cell between two
        // clouds is listed once.
        for (const Point p : NeighborsOf(cloud->point))
            if ((IsMovable(p) || IsFillable(p)) && std::ranges::count(cells, p) == 0) cells.push_back(p);
    }
    return cells;
}

// Tells on which side of the cell the cloud lies: for the cell 3, 4 and a cloud at 2, 4 it is
// LEFT. With several clouds the first side in the order below wins.
CloudDirectionType BlockGrid::GetCloudDirection(Point p) const
{
    // Must keep the order in which NeighborsOf lists the cells.
    constexpr std::array sides{CloudDirectionType::LEFT, CloudDirectionType::RIGHT, CloudDirectionType::DOWN,
                               CloudDirectionType::UP};
    const auto neighbors = NeighborsOf(p);
    for (size_t i = 0; i < neighbors.size(); ++i)
        if (IsSpreadingCloud(neighbors[i])) return sides[i];
    return CloudDirectionType::NONE;
}

Blocks BlockGrid::ChangeMirror()
{
    constexpr BlockKind closed = BlockBlocker::AROUND_SWITCHING_CLOSE, open = BlockBlocker::AROUND_SWITCHING_OPEN;
    const Blocks strawberries = ListBlocks([&](const BlockHandler& block) {
        return block.action == BlockAction::ACTION && (block == closed || block == open);
    });
    for (BlockHandler* strawberry : strawberries) {
        // Only the detail changes between closed and open; the rest of the record, such as life,
        // goes over to the new form.
        strawberry->info.detailType = (*strawberry == closed ? open : closed).detail;
        Recreate(*strawberry);
    }
    return strawberries;
}

void BlockGrid::StopSpawners(BlockKind kind)
{
    for (BlockHandler* spawner : GetBlockTypes(kind)) {
        // One that is already closed is passed over, so that it doesn't close twice.
        if (!spawner->isOpened) continue;
        spawner->isOpened = false;
        spawner->Look().Close();
    }
}

// No block from above will ever come there: one that stays for ever is in the way.
bool BlockGrid::IsCutOff(Point p) const
{
    // Starts above the cell, so a spawner in the cell itself doesn't count. One anywhere higher in
    // the column is enough.
    for (++p.y; Contains(p); ++p.y)
        if (const BlockHandler* block = Block(p); block && block->Kind().isSpawner) return true;
    return false;
}

bool BlockGrid::IsValidMoveBubble(Point p) const
{
    const LayerHandler* layer = Layer(p);
    const BlockHandler* block = Block(p);
    // An action means that something is already happening to the layer, and GetBubbleCount counts
    // it as a bubble, so no second one may be sent there.
    return layer && layer->Type() == LayerType::NONE && layer->action == LayerAction::NONE &&
           (!block || block->Kind().takesBubble) && !IsCutOff(p);
}

Layers BlockGrid::GetTargetBathBubbles(Point bath) const
{
    Layers targets;
    // The bath's own cell is only asked whether it is cut off. It comes first in the list, and the
    // cells around it must pass the full test.
    if (!IsCutOff(bath)) targets.push_back(Layer(bath));
    for (const Point p : Square(bath))
        if (p != bath && IsValidMoveBubble(p)) targets.push_back(Layer(p));
    return targets;
}

Layers BlockGrid::GetTargetPositionBubbles() const
{
    return ListLayers([this](const LayerHandler& layer) { return IsValidMoveBubble(layer.point); });
}

int BlockGrid::GetBubbleCount() const
{
    const auto isBubble = [](const LayerHandler& layer) {
        // Layers in the middle of an action count too. Since layers are counted, none counts
        // twice.
        return layer.IsBubble() || layer.action != LayerAction::NONE;
    };
    return int(ListLayers(isBubble).size());
}

int BlockGrid::GetChocoballCount() const
{
    const auto isChocoball = [this](const LayerHandler& layer) {
        const BlockHandler* block = Block(layer.point);
        // A reserved cell counts before any block is in it. If it is reserved and also holds such
        // a block, it still counts as one.
        return layer.isReserved || (block && *block == BlockBlocker::AROUND);
    };
    return int(ListLayers(isChocoball).size());
}

Points BlockGrid::GetNormalOrEmptyPoints() const
{
    Points points;
    for (const LayerHandler* layer : layers) {
        // Reserved cells are left out, so two callers don't choose the same one.
        if (!layer || layer->isReserved || layer->Type() == LayerType::FOODCOVER) continue;
        const BlockHandler* block = Block(layer->point);
        // Blocks that came in since the last SetInitAction aren't ACTION yet and don't qualify.
        const bool isPlainNormal =
            block && block->Type() == BlockType::NORMAL && block->IsExtant() && block->action == BlockAction::ACTION;
        if (!block || isPlainNormal) points.push_back(layer->point);
    }
    return points;
}

// Picks the one that needs the fewest blocks to be finished: of the lives 3, 1 and 0 it is the 1.
// Equal ones go to the first on the board, and null means that none of this colour still needs
// any.
BlockHandler* BlockGrid::GetRocketIce(BlockColor color) const
{
    BlockHandler* best = nullptr;
    for (BlockHandler* block : blocks)
        if (block && block->IsExtant() && block->IsRocketIceRoot() && block->Color() == color &&
            block->info.blockLife > 0 && (!best || block->info.blockLife < best->info.blockLife))
            best = block;
    return best;
}

// The same choice as in GetRocketIce, made among layers and their lives.
LayerHandler* BlockGrid::GetFoodCover(BlockColor color) const
{
    LayerHandler* best = nullptr;
    for (LayerHandler* layer : layers)
        if (layer && layer->IsFoodCover() && layer->info.layerColor == color && layer->info.layerLife > 0 &&
            (!best || layer->info.layerLife < best->info.layerLife))
            best = layer;
    return best;
}

// Life counts down to 0 as blocks are collected, so the full ones are just those that GetRocketIce
// no longer offers.
Blocks BlockGrid::GetFullLifeSodaBottle() const
{
    return ListBlocks([](const BlockHandler& block) { return block.IsRocketIceRoot() && block.info.blockLife < 1; });
}

Layers BlockGrid::GetFullLifeFoodCover() const
{
    return ListLayers([](const LayerHandler& layer) { return layer.IsFoodCover() && layer.info.layerLife < 1; });
}

}  // namespace quillow
