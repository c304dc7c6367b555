#include "board/BlockGrid.h"
#include "board/Puzzle.h"
#include "engine/draw/Camera.h"
#include "engine/input/TouchArea.h"
#include "engine/scene/Node.h"

namespace quillow {
namespace {

// The cells of the board beside it, behind their blocks: a tap on a food cover is for the block that it hides, one on a
// gap for the block that falls into it, and one on an empty cell is not beside the board.
class BoardTouchArea : public TouchArea, public TapHandler {
    void OnTap(PointerEvent& event) override
    {
        const Point cell =
            CellNear(GetNode().ToLocal(Camera::PixelToWorld(event.position, Camera::Of(GetNode()))).XY());
        if (BlockHandler* block = Grid().Block(cell))
            block->OnTap(event);
        else if (Grid().level && Grid().Layer(cell))
            Grid().level->TouchEmptyCell(cell);
    }
    bool Contains(Vector2 own) const override { return Grid().Layer(CellNear(own)); }
    // The rim belongs to the cell beside it: a finger is no pen.
    Point CellNear(Vector2 own) const
    {
        const float rim = Grid().sizeX * rimWidth;
        for (const Vector2 way : {Vector2{0, 0}, {-rim, 0}, {rim, 0}, {0, -rim}, {0, rim}})
            if (const Point cell = Grid().WorldToPuzzle(own + way); Grid().Layer(cell)) return cell;
        return Grid().WorldToPuzzle(own);
    }
    BlockGrid& Grid() const { return *GetNode().Find<BlockGrid>(); }

    static constexpr float rimWidth = 0.2f;  // In cells.
};

const Registered<BoardTouchArea> boardTouchArea("BoardTouchArea");

}  // namespace
}  // namespace quillow
