// Building a board from level data, and taking it apart.
#include <algorithm>

#include "board/BlockGrid.h"
#include "board/InteractionInfo.h"
#include "engine/scene/Node.h"

namespace quillow {
namespace {

const Registered<BlockGrid> registered("BlockGrid");

template <class Handler>
Handler& AddObject(BlockGrid& grid, const char* kind)
{
    Node& object = grid.view->AddObject(kind, grid.GetNode());
    auto* handler = object.Find<Handler>();
    return handler ? *handler : object.Add<Handler>();
}

}  // namespace

// Needs width and height set beforehand. Old blocks and layers give up their looks before the
// arrays are cleared, since afterwards the arrays no longer lead to them.
void BlockGrid::Init(Items itemsOfGroups, Use boardUse)
{
    StopAllRoutines();
    view->Clear();
    items = itemsOfGroups;
    use = boardUse;
    for (BlockHandler* block : blocks)
        if (block) leaving.push_back(block);
    ReturnLeaving();
    for (LayerHandler* layer : layers)
        if (layer) layer->Look().Leave(*layer);
    const size_t count = size_t(width * height);
    blocks.assign(count, nullptr);
    layers.assign(count, nullptr);
    visits.assign(count, 0);
    search = 0;
    columns.clear();
    lastCreatedBlocks.clear();
    prevRocketList.clear();
}

// A layer that already stands there is kept and given the new data. Type EMPTY and cells off the
// board are ignored, so EMPTY does not remove a layer.
void BlockGrid::CreateLayer(Point p, const LayerInfo& info)
{
    if (info.layerType == LayerType::EMPTY || !Contains(p)) return;
    LayerHandler*& layer = layers[size_t(Index(p))];
    if (!layer) {
        layer = &AddObject<LayerHandler>(*this, "Layer");
        layer->Initialize(*this);
    }
    Node& node = layer->GetNode();
    const Vector3 place = PositionByOrder(p);
    node.SetLocalPosition({place.x, place.y, place.z + 0.001f});  // Right behind its block.
    node.SetLocalScale({sizeX, sizeX, 1});
    layer->SetData(p, info);
}

void BlockGrid::LayerDestroy(Point p)
{
    if (LayerHandler* layer = Layer(p)) layer->Look().Leave(*layer);
    if (Contains(p)) layers[size_t(Index(p))] = nullptr;
}

// Returns null where there is no layer, so layers have to come first. A block that stands there
// keeps its object and gets the new record, and pointers to it stay valid.
BlockHandler* BlockGrid::CreateBlock(Point p, const BlockInfo& info)
{
    if (!Layer(p) || info.blockType == BlockType::NONE) return nullptr;
    if (BlockHandler* block = Block(p)) {
        // Marks the shapes when the block starts or stops being one that grows together.
        areShapesStale |= block->Kind().growsTogether != BlockKinds::Get(info).growsTogether;
        block->SetData(p, info);
        return block;
    }
    auto& block = AddObject<BlockHandler>(*this, "Block");
    block.Initialize(*this);
    block.GetNode().SetLocalPosition(PositionByOrder(p));
    block.GetNode().SetLocalScale({sizeX, sizeX, 1});
    block.SetData(p, info);  // A colour is drawn while the cell is still free.
    areShapesStale |= block.Kind().growsTogether;
    return blocks[size_t(Index(p))] = &block;
}

void BlockGrid::Recreate(BlockHandler& block)
{
    if (BlockKinds::Get(block.info).changesColor && !IsEdit()) block.info.blockColor = NextColor(block.Color());
    // CreateBlock finds this block at its point, and its info argument refers to the block's own
    // record.
    CreateBlock(block.point, block.info);
}

void BlockGrid::BlockDestroy(Point p)
{
    BlockHandler* block = Block(p);
    if (!block) return;
    // Callers may go on using the object until the next FixedUpdate, but not in the editor, where
    // it goes back at once.
    blocks[size_t(Index(p))] = nullptr;
    leaving.push_back(block);
    areShapesStale |= block->Kind().growsTogether;
    if (IsEdit()) ReturnLeaving();
}

void BlockGrid::ReturnLeaving()
{
    for (BlockHandler* block : leaving) block->Look().Leave(*block);
    leaving.clear();
}

void BlockGrid::FixedUpdate()
{
    ReturnLeaving();
    // However many blocks have changed since the last step, the shapes are joined once.
    if (areShapesStale) JoinBlocks();
    for (BlockHandler* block : blocks)
        if (block && block->MoveType() == MoveDirectionType::DOWN) block->StepFall();
}

void BlockGrid::RefreshLayer()
{
    for (LayerHandler* layer : layers)
        if (layer) layer->Look().SetData(*layer);
}

// Covers, shapes and columns are ready before onBuilt is raised, so listeners find a complete
// board.
void BlockGrid::Join()
{
    JoinCovers();
    JoinBlocks();
    FindColumns();
    onBuilt.Raise();
}

// Touching food covers are one; the first cell counts for all. Blocks below them are out of play.
void BlockGrid::JoinCovers()
{
    // Holds every cover already in an area, so each area is searched once. Of four that touch, the
    // first in array order becomes the root, and the other three are skipped.
    Layers covered;
    for (LayerHandler* layer : layers) {
        if (layer) layer->isRootCover = false;
        if (!layer || layer->Type() != LayerType::FOODCOVER || std::ranges::count(covered, layer)) continue;
        const Layers area = FindNeighborLayers(*layer);
        covered.insert(covered.end(), area.begin(), area.end());
        for (const LayerHandler* part : area)
            if (BlockHandler* block = Block(part->point); block && !IsEdit()) block->SetStatus(BlockStatus::DISABLE);
        layer->isRootCover = true;
        layer->Look().ShowCover(area);
    }
}

// Tells the looks of blocks that grow together which of their neighbours belong to the same shape.
void BlockGrid::JoinBlocks()
{
    areShapesStale = false;
    for (BlockHandler* block : blocks) {
        if (!block || !block->Kind().growsTogether) continue;
        const auto isSame = [&](int x, int y) {
            const BlockHandler* other = Block({block->point.x + x, block->point.y + y});
            return other && *other == BlockKind(block->info);
        };
        // Clockwise from the upper left, as y grows upwards. An empty cell counts as not joined.
        block->Look().SetJoined({isSame(-1, 1), isSame(0, 1), isSame(1, 1), isSame(1, 0), isSame(1, -1), isSame(0, -1),
                                 isSame(-1, -1), isSame(-1, 0)});
    }
}

void BlockGrid::FindColumns()
{
    columns.clear();
    for (int x = 0; x < width; ++x) {
        // Searches down for the highest layer. If it is at y = 6, the column has the seven cells
        // from 6 to 0, holes included.
        int top = height - 1;
        while (top >= 0 && !Layer({x, top})) --top;
        // An x without layers gets no column, so an index into columns need not be the x.
        if (top < 0) continue;
        Points& column = columns.emplace_back();
        for (int y = top; y >= 0; --y) column.push_back({x, y});
    }
    lastCreatedBlocks.assign(columns.size(), {});
}

}  // namespace quillow
