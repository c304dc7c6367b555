/*
 * Builds the floor sprites and the window shape from the cells that have a layer in the grid.
 * Build starts from nothing each time, so it can be called again for another board.
 */
#include "play_page/BoardFloor.h"

#include "board/BlockGrid.h"
#include "engine/Image.h"
#include "engine/Node.h"
#include "engine/SpriteRenderer.h"

namespace quillow {
namespace {

const Registered<BoardFloor> registered("BoardFloor");

// Each cell brings a square of every ring; where cells touch, the squares grow together. From the outside inwards.
constexpr const char* rings[] = {"board_ring_shadow", "board_ring_edge", "board_ring_rim", "board_ring_inside"};

constexpr float rimWidth = 0.1f;  // Cells.
constexpr float outside = 30;     // Beyond all that is seen.

// Ends only because DestroyNow takes the child out of Children at once.
void Clear(Node& node)
{
    while (!node.Children().empty()) node.Children().back()->DestroyNow();
}

}  // namespace

void BoardFloor::Build(const BlockGrid& grid)
{
    // The window must not hang below this node, as it would be destroyed here before BuildWindow
    // uses it.
    Clear(GetNode());
    // Follows the grid in x and y but keeps its own z.
    GetNode().SetLocalPosition({grid.GetNode().LocalPosition().XY(), GetNode().LocalPosition().z});
    for (const Point p : AllCells()) {
        if (!grid.Layer(p)) continue;
        const Vector2 position = Coordinate::PuzzleToWorld(p).XY();
        float depth = 0;
        // Rings lie at -0.01 to -0.04 and the cell at -0.05, the same for every cell. So the outer
        // ring of one cell can't cover the inner ring of its neighbour.
        for (const char* ring : rings) Add(ring, {position, depth -= 0.01f});
        // A chequered pattern: cell (2, 4) gets board_cell_0, cell (2, 3) gets board_cell_1.
        Add((p.x + p.y) % 2 == 0 ? "board_cell_0" : "board_cell_1", {position, depth - 0.01f});
    }
    BuildWindow(grid);
}

// Everything up to the highest cell of each column, with the room beside the board.
void BoardFloor::BuildWindow(const BlockGrid& grid)
{
    Clear(*window);
    window->SetLocalPosition(grid.GetNode().LocalPosition());
    for (int x = 0; x < Coordinate::width; ++x) {
        // Searches down from the top and stops at row 0, so a column without cells still gets a
        // window up to there. Gaps below the highest cell stay inside the window.
        int y = Coordinate::height - 1;
        while (y > 0 && !grid.Layer({x, y})) --y;
        // Cells are centred on whole numbers. With a width of 9, column 0 reaches from -30 to 0.5
        // and column 8 from 7.5 to 30.
        const float left = x == 0 ? -outside : float(x) - 0.5f;
        const float right = x + 1 == Coordinate::width ? outside : float(x) + 0.5f;
        const Vector2 least = Coordinate::PuzzleToWorld(left, -outside).XY();
        const Vector2 greatest = Coordinate::PuzzleToWorld(right, float(y) + 0.5f + rimWidth).XY();
        Node& column = window->AddChild("Column");
        column.AddRect().SetSize(greatest - least);
        column.Rect()->SetAnchoredPosition((least + greatest) * 0.5f);
        column.Add<Image>().maskUse = MaskUse::Shape;
    }
}

void BoardFloor::Add(const char* sprite, Vector3 position)
{
    Node& node = GetNode().AddChild(sprite);
    node.SetLocalPosition(position);
    // sizeX for both axes keeps the sprites square.
    node.SetLocalScale({Coordinate::sizeX, Coordinate::sizeX, 1});
    node.Add<SpriteRenderer>().SetSprite(sprite);
}

}  // namespace quillow
