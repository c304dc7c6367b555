// What stands where.
#include <algorithm>

#include "board/BoardCellsSearch.h"
#include "engine/scene/Node.h"

namespace quillow {

BlockHandler* BoardCells::ExtantBlock(Point p) const
{
    BlockHandler* block = Block(p);
    return block && block->IsExtant() ? block : nullptr;
}

// Goes by where the node is on the screen, not by the block's cell, which already shows where it
// will settle.
bool BoardCells::IsInSight(const BlockHandler& block) const
{
    return Layer(WorldToPuzzle(block.GetNode().LocalPosition())) != nullptr;
}

bool BoardCells::IsInCage(const BlockHandler& block) const
{
    const LayerHandler* layer = Layer(block.point);
    return layer && layer->IsCage();
}

// A column of nothing but holes still gives its cell at y = 0, so the result may be a cell without
// a layer.
Point BoardCells::GetBottomPoint(int column) const
{
    for (int y = 0; y < height; ++y)
        if (Layer({column, y})) return {column, y};
    return {column, 0};
}

Points BoardCells::GetBottomPoints() const
{
    Points points;
    for (int x = 0; x < width; ++x) points.push_back(GetBottomPoint(x));
    return points;
}

// Asks for any block, not just an extant one: a block on its way out keeps its cell taken until it
// is gone from the list.
bool BoardCells::IsFillable(Point p) const
{
    return Layer(p) && !Layer(p)->IsFixed() && !Block(p);
}

// The result has the length and order of the points, with null where a cell has no block.
Blocks BoardCells::BlocksAt(const Points& points) const
{
    Blocks found(points.size());
    std::ranges::transform(points, found.begin(), [this](Point p) { return Block(p); });
    return found;
}

BlockHandler* BoardCells::GetRoot(const BlockHandler& part) const
{
    const auto [x, y] = part.point;
    if (!part.Kind().isPart) return Block(part.point);
    // A 2x1 piece keeps its direction in the colour field. For ROW the root is one cell to the
    // left, for COL one below.
    if (part.Kind().shape == PieceShape::Rect)
        return Block(RECT_DIRECTION(part.info.blockColor) == RECT_DIRECTION::ROW ? Point{x - 1, y} : Point{x, y - 1});
    // The root of a 2x2 piece is its lower left cell, so from another part it lies left,
    // diagonally below or below. Its detail is one less than the part's: a tray's part has 10 and
    // its root 9. Without such a block the result is null.
    for (const Point p : {Point{x - 1, y}, {x - 1, y - 1}, {x, y - 1}}) {
        BlockHandler* block = Block(p);
        if (block && block->Type() == part.Type() && block->info.detailType + 1 == part.info.detailType) return block;
    }
    return nullptr;
}

std::vector<Blocks> BoardCells::GetBillboards() const
{
    const auto isDoughnutBoard = [this](Point p) {
        const BlockHandler* block = Block(p);
        return block && *block == BlockBlocker::FIX_NOLIFE_POLYGON_AROUND;
    };
    std::vector<Blocks> groups;
    for (const BlockHandler* block : blocks) {
        const auto holdsIt = [&](const Blocks& group) { return std::ranges::count(group, block) > 0; };
        // A board that is already in a group is skipped, so each group comes once, at the first of
        // its blocks in the scan. BlocksAt copies the area before the next search can overwrite
        // it.
        if (block && isDoughnutBoard(block->point) && std::ranges::none_of(groups, holdsIt))
            groups.push_back(BlocksAt(FindArea(block->point, isDoughnutBoard)));
    }
    return groups;
}

int BoardCells::GetBlockTypeCount(BlockKind kind) const
{
    return int(std::ranges::count_if(blocks, [&](const BlockHandler* block) { return block && *block == kind; }));
}

Blocks BoardCells::GetBlockTypes(BlockKind kind) const
{
    return ListBlocks([&](const BlockHandler& block) { return block == kind; });
}

Blocks BoardCells::GetBlocksFromTop(BlockType type) const
{
    Blocks found;
    // The list of cells runs column by column, so this order by rows needs loops of its own.
    for (int y = height - 1; y >= 0; --y)
        for (int x = 0; x < width; ++x) {
            BlockHandler* block = ExtantBlock({x, y});
            if (block && block->Type() == type) found.push_back(block);
        }
    return found;
}

Points BoardCells::GetBlockTypePoints(BlockKind kind) const
{
    Points points;
    for (const BlockHandler* block : GetBlockTypes(kind)) points.push_back(block->point);
    return points;
}

Points BoardCells::GetLayerTypePoints(LayerType type) const
{
    Points points;
    for (const LayerHandler* layer : layers)
        if (layer && layer->Type() == type) points.push_back(layer->point);
    return points;
}

Layers BoardCells::FindNeighborLayers(const LayerHandler& layer) const
{
    Layers area;
    // The test checks for a layer first, since holes have none and the search may ask about them.
    for (const Point p : FindArea(layer.point, [&](Point p) { return Layer(p) && Layer(p)->Type() == layer.Type(); }))
        area.push_back(Layer(p));
    return area;
}

bool BoardCells::IsExistItemBlock() const
{
    // The cage is looked up by the block's cell, not by its place on the screen.
    return std::ranges::any_of(blocks, [this](const BlockHandler* block) {
        return block && block->IsExtant() && block->Type() == BlockType::ITEM && !IsInCage(*block);
    });
}

bool BoardCells::ExistRocketIce() const
{
    return !ListBlocks([](const BlockHandler& block) { return block.IsRocketIceRoot(); }).empty();
}

bool BoardCells::ExistRocketIce(BlockColor color) const
{
    return !ListBlocks([&](const BlockHandler& block) {
                return block.IsRocketIceRoot() && block.Color() == color;
            }).empty();
}

bool BoardCells::ExistFoodCover() const
{
    return !ListLayers([](const LayerHandler& layer) { return layer.IsFoodCover(); }).empty();
}

bool BoardCells::HasSinkerOnTop(const BlockHandler& block) const
{
    // Starts in the block's own cell, which is why the block itself has to be left out. It goes on
    // to the top of the board past gaps and holes, so a sinker counts however far above it is.
    for (Point p = block.point; Contains(p); ++p.y) {
        const BlockHandler* above = ExtantBlock(p);
        if (above && above != &block && above->Type() == BlockType::SINKER) return true;
    }
    return false;
}

Blocks BoardCells::GetNeighborSpecial(Point p) const
{
    Blocks found;
    for (const Point next : NeighborsOf(p)) {
        BlockHandler* block = ExtantBlock(next);
        if (block && block->Type() == BlockType::ITEM) found.push_back(block);
    }
    return found;
}

bool BoardCells::IsNeighborItem(Point p) const
{
    return std::ranges::any_of(NeighborsOf(p), [this](Point next) {
        const BlockHandler* block = Block(next);
        return block && block->Type() == BlockType::ITEM;
    });
}

Layers BoardCells::GetNeighborLayers(Point p) const
{
    // Its own layer comes first whatever its type, and is null for a hole. The square includes the
    // centre, so a plain layer is listed twice: amid plain cells the result has ten entries, not
    // nine.
    Layers found{Layer(p)};
    for (int x = -1; x <= 1; ++x)
        for (int y = -1; y <= 1; ++y) {
            LayerHandler* layer = Layer({p.x + x, p.y + y});
            if (layer && layer->Type() == LayerType::NONE) found.push_back(layer);
        }
    return found;
}

bool BoardCells::IsValidTouchLayer(Point p, UseItem tool) const
{
    const LayerHandler* layer = Layer(p);
    // A food cover stops taps and tools alike. A cage stops only a plain tap, so a tool still gets
    // through to it.
    return layer && layer->Type() != LayerType::FOODCOVER && (tool != UseItem::NONE || !layer->IsCage());
}

}  // namespace quillow
