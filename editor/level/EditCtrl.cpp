/*
 * Turns pointer and wheel input into changes of the level shown on a BlockGrid. Init sets the
 * board up, LevelLoad fills it from a level, and GetCells writes it back out. SetLayer or SetBlock
 * chooses what is painted; a press or drag then goes through Use to Paint or Erase, cell by cell.
 * Changes end in Place, PlaceLayer or the grid's destroy calls, and those to layers raise
 * areLayersStale, so that LateUpdate joins the layers anew.
 */
#include "editor/level/EditCtrl.h"

#include <algorithm>

#include "editor/inspector/MobileInput.h"
#include "engine/draw/Camera.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/input/Input.h"
#include "engine/scene/Node.h"
#include "engine/ui/Label.h"

namespace quillow {
namespace {

const Registered<EditCtrl> registered("EditCtrl");

constexpr float forwardDepth = 10;  // World units.
constexpr float lineWidth = 0.03f;  // Cells.
constexpr float labelSize = 0.2f;
constexpr float zoomStep = 0.1f, leastZoom = 0.5f;
constexpr int neighborLife = 99;  // Of a piece's other cells; nothing counts it.
constexpr int greatestLife = 100;

const BlockInfo anyBlock = MakeBlock(BlockType::NORMAL);

}  // namespace

void EditCtrl::Describe(Fields& fields)
{
    fields("grid", grid);
    fields("lines", lines);
    fields("labels", labels);
}

void EditCtrl::LevelLoad(const LevelCheck& level)
{
    // Init comes first, because AllCells depends on the size it sets. The level's layers and
    // blocks have to be in the order of AllCells, as one index serves them all.
    Init(level.width, level.height);
    grid->GetNode().SetLocalScale({1, 1, 1});
    const Points cells = grid->AllCells();
    for (size_t i = 0; i < cells.size(); ++i) {
        PlaceLayer(cells[i], level.layers[i]);
        Place(cells[i], level.blocks[i]);
    }
}

void EditCtrl::Init(int width, int height)
{
    grid->GetNode().SetLocalPosition({});
    // The size has to be in place before the grid's own Init and before the lines, which are drawn
    // from it. Old address labels go, since they belonged to the former board.
    grid->width = width;
    grid->height = height;
    grid->Init(BlockGrid::Items::None, BlockGrid::Use::Edit);
    areLayersStale = true;
    CreateEditLine();
    ReturnPoints();
}

void EditCtrl::InitFull()
{
    for (const Point p : grid->AllCells()) {
        // A cell that has a layer is no hole and keeps what it has.
        if (grid->Layer(p)) continue;
        PlaceLayer(p, {});
        Place(p, anyBlock);
    }
}

bool EditCtrl::IsNewLevel() const
{
    return std::ranges::none_of(grid->AllCells(), [this](Point p) { return grid->Block(p); });
}

void EditCtrl::GetCells(LevelData& level, Point shift) const
{
    // The caller sets level.width and level.height beforehand. Cells go out column by column: on a
    // board 9 high, cell (2, 3) gets index 2 * 9 + 3 = 21.
    level.layerInfo.clear();
    level.blockInfo.clear();
    for (int x = 0; x < level.width; ++x)
        for (int y = 0; y < level.height; ++y) {
            // With a shift of (1, 0), entry (3, y) is read from cell (2, y) of the board.
            const Point p{x - shift.x, y - shift.y};
            const LayerHandler* layer = grid->Layer(p);
            const BlockHandler* block = grid->Block(p);
            // A hole is written as an EMPTY layer with a default block, so both lists keep one
            // entry per cell.
            level.layerInfo.push_back(layer ? layer->info : LayerInfo{.layerType = LayerType::EMPTY});
            level.blockInfo.push_back(block ? block->info : BlockInfo());
        }
}

void EditCtrl::SetLayer(const LayerInfo& layerInfo)
{
    currentLayerInfo = layerInfo;
    editType = EditType::LAYER;
}

void EditCtrl::SetBlock(const BlockInfo& blockInfo)
{
    currentBlockInfo = blockInfo;
    editType = EditType::BLOCK;
}

void EditCtrl::Paint(Point p)
{
    if (!grid->Contains(p)) return;
    if (editType == EditType::BLOCK) return PlacePiece(p);
    // An equal layer is not made again, so holding the pointer on a cell costs nothing.
    if (!grid->Layer(p) || grid->Layer(p)->info != currentLayerInfo) PlaceLayer(p, currentLayerInfo);
    // Needs the layer placed just above, since the search for neighbours starts from it.
    if (currentLayerInfo.layerType == LayerType::FOODCOVER) JoinCloth(p);
    // A covered cell must not stay without a block; one already there is kept.
    if (!grid->Block(p)) Place(p, anyBlock);
}

void EditCtrl::Erase(Point p)
{
    if (!grid->Contains(p)) return;
    // The block goes along with its whole piece in both modes. Only when layers are being edited
    // does the cell's layer go too, which makes it a hole.
    Remove(p);
    if (editType != EditType::LAYER || !grid->Layer(p)) return;
    grid->LayerDestroy(p);
    areLayersStale = true;
}

void EditCtrl::Place(Point p, const BlockInfo& info)
{
    BlockHandler* block = grid->CreateBlock(p, info);
    if (!block) return;
    Vector3 place = grid->PositionByOrder(p);
    // Applied at each placing, so blocks painted after InitChangeDepth stand as far forward as the
    // rest.
    if (isForwardBlock) place.z -= forwardDepth;
    block->GetNode().SetLocalPosition(place);
}

void EditCtrl::PlaceLayer(Point p, const LayerInfo& info)
{
    grid->CreateLayer(p, info);
    areLayersStale = true;
}

// Cloths that touch are one: it takes the colour of the new cell, and keeps its count.
void EditCtrl::JoinCloth(Point p)
{
    const Layers cloth = grid->FindNeighborLayers(*grid->Layer(p));
    // Relies on the new cell being listed first: the second part then holds the count of the cloth
    // that was already there. A new cell with 5 beside a cloth with 3 makes 3 for the whole; a
    // lone cell keeps its own 5.
    const int life = cloth[cloth.size() > 1 ? 1 : 0]->info.layerLife;
    for (const LayerHandler* part : cloth) {
        LayerInfo info = part->info;
        info.layerColor = currentLayerInfo.layerColor;
        info.layerLife = life;
        if (part->info != info) PlaceLayer(part->point, info);
    }
}

// Only where there is room for all of it: pieces are never painted over.
void EditCtrl::PlacePiece(Point root)
{
    if (currentBlockInfo.blockType == BlockType::NONE) return;
    const KindRow& kind = BlockKinds::Get(currentBlockInfo);
    Points cells{root};
    for (const Point offset : BlockKinds::OtherCells(currentBlockInfo))
        cells.push_back({root.x + offset.x, root.y + offset.y});
    // The whole footprint is checked before anything is placed, so a piece is never left half
    // painted. Each cell needs a layer, and may hold only a block of a single cell.
    for (const Point p : cells) {
        const BlockHandler* block = grid->Block(p);
        if (!grid->Layer(p) || (block && block->Kind().shape != PieceShape::Single)) return;
    }
    for (const Point p : cells) {
        BlockInfo info = currentBlockInfo;
        // Cells other than the root get the kind's neighbor type, with a life that does not count
        // but keeps their infos alike.
        if (p != root) info = MakeBlock(kind.neighbor, neighborLife, info.blockColor);
        if (!grid->Block(p) || grid->Block(p)->info != info) Place(p, info);
    }
}

Points EditCtrl::PieceAt(Point p) const
{
    const BlockHandler* block = grid->Block(p);
    if (!block) return {};
    // Looks for a root in the 3 by 3 cells around p, which is enough while a piece reaches no
    // further than one cell from its root. For p (4, 5), a root at (3, 5) with the offset (1, 0)
    // covers it, and both cells are returned.
    for (int x = p.x - 1; x <= p.x + 1; ++x)
        for (int y = p.y - 1; y <= p.y + 1; ++y) {
            const BlockHandler* root = grid->Block({x, y});
            if (!root || root->Kind().isPart || root->Kind().shape == PieceShape::Single) continue;
            Points cells{root->point};
            for (const Point offset : BlockKinds::OtherCells(root->info)) cells.push_back({x + offset.x, y + offset.y});
            if (std::ranges::count(cells, p)) return cells;
        }
    // No larger piece covers the cell, so its block stands alone.
    return {p};
}

void EditCtrl::Remove(Point p)
{
    // The list of cells is complete before the first block goes; a search after the root was
    // destroyed would no longer find the piece.
    for (const Point cell : PieceAt(p)) grid->BlockDestroy(cell);
}

void EditCtrl::ChangeLife(Point p, int difference)
{
    // Stays within 0 and 100: another step up at 100 changes nothing.
    const auto change = [=](int life) { return std::clamp(life + difference, 0, greatestLife); };
    const Points piece = PieceAt(p);
    if (piece.empty()) return;
    if (const BlockHandler* root = grid->Block(piece.front()); root->IsRocketIceRoot()) {
        // PieceAt puts the root first, so the wheel works over any cell of the bottle. The info is
        // copied because Place puts a new block in the place of the one it comes from.
        BlockInfo info = root->info;
        info.blockLife = change(info.blockLife);
        Place(root->point, info);
    }
    const LayerHandler* layer = grid->Layer(p);
    if (!layer || layer->Type() != LayerType::FOODCOVER) return;
    for (const LayerHandler* part : grid->FindNeighborLayers(*layer)) {
        LayerInfo info = part->info;
        info.layerLife = change(info.layerLife);
        PlaceLayer(part->point, info);
    }
}

void EditCtrl::InitChangeDepth()
{
    isForwardBlock = !isForwardBlock;
    // Blocks are placed anew to take up the new depth. The info is copied first, since the block
    // that holds it is being replaced.
    for (const Point p : grid->AllCells())
        if (const BlockHandler* block = grid->Block(p)) Place(p, BlockInfo(block->info));
}

void EditCtrl::ShowPoint()
{
    // A second call takes the labels away, so one button can switch them on and off.
    if (!labels->Children().empty()) return ReturnPoints();
    for (const Point p : grid->AllCells()) {
        Node& node = labels->AddChild(p.ToString());
        node.SetLocalPosition(grid->PuzzleToWorld(p));
        auto& label = node.Add<Label>();
        label.text = p.ToString();
        label.size = labelSize;
    }
}

// Ends only because DestroyNow takes the child out of the list at once.
void EditCtrl::ReturnPoints()
{
    while (!labels->Children().empty()) labels->Children().back()->DestroyNow();
}

void EditCtrl::Move(Vector2 distance)
{
    Node& board = grid->GetNode();
    board.SetLocalPosition(board.LocalPosition() + Vector3(distance.x, distance.y, 0));
}

void EditCtrl::Zoom(float notches)
{
    // Only the sign of notches counts: 3 notches at 0.7 give 0.8. The limits of 0.5 and 1 are
    // tested before the step.
    float scale = grid->GetNode().LocalScale().x;
    if (notches > 0 && scale < 1) scale += zoomStep;
    if (notches < 0 && scale > leastZoom) scale -= zoomStep;
    grid->GetNode().SetLocalScale({scale, scale, 1});
}

void EditCtrl::CreateEditLine()
{
    lines->mesh = {};
    const auto add = [this](Vector3 from, Vector3 to) {
        // Ends reach half a line's width beyond the corners, so crossing lines meet without a
        // notch.
        const float half = lineWidth / 2;
        lines->mesh.AddQuad({{{from.x - half, from.y - half},
                              {to.x + half, from.y - half},
                              {to.x + half, to.y + half},
                              {from.x - half, to.y + half}}});
    };
    // Cells have their centres at whole coordinates, so the corner of cell (0, 0) lies at (-0.5,
    // -0.5). A board 9 wide needs 10 upright lines, hence the <= below.
    const auto corner = [this](int x, int y) { return grid->PuzzleToWorld(float(x) - 0.5f, float(y) - 0.5f); };
    for (int x = 0; x <= grid->width; ++x) add(corner(x, 0), corner(x, grid->height));
    for (int y = 0; y <= grid->height; ++y) add(corner(0, y), corner(grid->width, y));
}

Point EditCtrl::PointAt(Vector2 pixel) const
{
    const Vector2 world = Camera::PixelToWorld(pixel);
    // Going through the node's own space takes the board's position and zoom into account.
    return grid->WorldToPuzzle(grid->GetNode().ToLocal({world.x, world.y, 0}));
}

void EditCtrl::OnPress(PointerEvent& event)
{
    // OnDrag starts from this point, so it must be set on each press; otherwise a stroke would
    // begin where the last one ended.
    lastPoint = PointAt(event.position);
    Use(event, lastPoint);
}

// A quick stroke leaves no cell out, and passes over what is in its way.
void EditCtrl::OnDrag(PointerEvent& event)
{
    const Point to = PointAt(event.position), way = to - lastPoint;
    // The longer side sets the number of steps. From (2, 3) to (5, 4) there are 3, through (3, 3),
    // (4, 4) and (5, 4). Within one cell there are none, so nothing is divided by zero.
    const int steps = std::max(std::abs(way.x), std::abs(way.y));
    for (int i = 1; i <= steps; ++i)
        Use(event, {lastPoint.x + int(std::lround(float(way.x * i) / float(steps))),
                    lastPoint.y + int(std::lround(float(way.y * i) / float(steps)))});
    lastPoint = to;
}

void EditCtrl::Use(const PointerEvent& event, Point p)
{
    const int pointer = MobileVirtualMouseSwitcher::PointerOf(event);
    // Further fingers and the middle button neither paint nor erase.
    if (pointer > 0 || pointer == PointerEvent::middleButton) return;
    if (pointer != PointerEvent::rightButton && isDraw) return Paint(p);
    Erase(p);
}

void EditCtrl::OnWheel(PointerEvent& event)
{
    if (!Input::StateOf(Key::LeftControl).isHeld && !Input::StateOf(Key::RightControl).isHeld)
        return Zoom(event.wheel.y);
    // Without this test a purely sideways wheel would count as a step down.
    if (event.wheel.y == 0) return;
    ChangeLife(PointAt(event.position), event.wheel.y > 0 ? 1 : -1);
}

void EditCtrl::LateUpdate()
{
    // The flag is cleared as it is read, so many cells painted in one frame lead to a single Join.
    if (std::exchange(areLayersStale, false)) grid->Join();
}

}  // namespace quillow
