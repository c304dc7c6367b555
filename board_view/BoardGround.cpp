#include <vector>

#include "board/BlockGrid.h"
#include "board_view/OutlineBuilder.h"
#include "engine/data/Event.h"
#include "engine/device/Screen.h"
#include "engine/draw/Mask.h"
#include "engine/scene/Component.h"
#include "engine/scene/Node.h"

namespace quillow {
namespace {

// What the blocks of the board above it stand on: a floor for each cell, a ground below them, and a rim around it and
// around its holes. Blocks on their way are seen only within the rim.
class BoardGround : public Component {
public:
    void Describe(Fields& fields) override;

private:
    void Created() override;
    void LateUpdate() override;  // When new blocks have been made.
    void Build();

    MeshRenderer* ground = nullptr;     // Where no floor hides it.
    MeshRenderer* window = nullptr;     // The shape of the mask around all blocks.
    std::vector<MeshRenderer*> edges;   // Along the rim, as wide as their pictures.
    std::vector<MeshRenderer*> floors;  // Of the cells, in turn.
    BlockGrid* grid = nullptr;
    Mask* mask = nullptr;
    Subscription onBuilt;
};

const Registered<BoardGround> registered("BoardGround");

constexpr float rimDistance = 0.12f;  // From the cells to the middle of the rim, in cells.
constexpr float rimRadius = 0.31f;
constexpr int edgeSteps = 8, areaSteps = 2;  // The end of an area is hidden below the rim.
constexpr float hiddenGround = 0.43f;        // How far a floor hides it, from the middle of the cell.

std::vector<OutlineBuilder::Line> MakeRound(std::vector<OutlineBuilder::Line> lines, int steps)
{
    for (OutlineBuilder::Line& line : lines) line = OutlineBuilder::MakeRound(line, rimRadius, steps);
    return lines;
}

OutlineBuilder::Line HiddenGround(Point p)
{
    OutlineBuilder::Line line{{-1, -1}, {1, -1}, {1, 1}, {-1, 1}, {-1, -1}};
    for (Vector2& corner : line) corner = Vector2{float(p.x), float(p.y)} + corner * hiddenGround;
    return line;
}

void AddFloor(Mesh& mesh, Point p)
{
    const Vector2 middle{float(p.x), float(p.y)};
    mesh.AddQuad({{middle + Vector2{-0.5f, -0.5f}, middle + Vector2{0.5f, -0.5f}, middle + Vector2{0.5f, 0.5f},
                   middle + Vector2{-0.5f, 0.5f}}});
    mesh.uv.insert(mesh.uv.end(), {{0, 0}, {1, 0}, {1, 1}, {0, 1}});
}

void BoardGround::Describe(Fields& fields)
{
    fields("ground", ground);
    fields("window", window);
    fields("edges", edges);
    fields("floors", floors);
}

void BoardGround::Created()
{
    grid = GetNode().FindInParents<BlockGrid>();
    mask = GetNode().FindInParents<Mask>();
    if (grid && Screen::isWatched) onBuilt = grid->onBuilt.Subscribe([this] { Build(); });
}

void BoardGround::LateUpdate()
{
    if (mask) mask->SetEnabled(grid->IsDroppingBlocks());
}

void BoardGround::Build()
{
    GetNode().SetLocalPosition(grid->PuzzleToWorld(Point{0, 0}));
    GetNode().SetLocalScale({grid->sizeX, grid->sizeY, 1});
    Points cells;
    for (const Point p : grid->AllCells())
        if (grid->Layer(p)) cells.push_back(p);

    const auto outlines = OutlineBuilder::Surround(cells, rimDistance);
    auto areas = MakeRound(outlines, areaSteps);
    window->mesh = OutlineBuilder::Fill(areas);
    for (const Point p : cells) areas.push_back(HiddenGround(p));
    ground->mesh = OutlineBuilder::Fill(areas);
    const auto lines = MakeRound(outlines, edgeSteps);
    for (MeshRenderer* renderer : edges) {
        const float width = renderer->GetSprite()->size.y / Sprite::unitsPerCell;
        renderer->mesh = {};
        for (const auto& line : lines) renderer->mesh.Append(OutlineBuilder::CreateLineMesh(line, width, 0));
    }
    for (MeshRenderer* renderer : floors) renderer->mesh = {};
    for (const Point p : cells) AddFloor(floors[size_t(p.x + p.y) % floors.size()]->mesh, p);
}

}  // namespace
}  // namespace quillow
