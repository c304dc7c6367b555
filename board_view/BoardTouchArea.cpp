#include "board/BlockGrid.h"
#include "board/Puzzle.h"
#include "board_view/BlockPicture.h"
#include "engine/input/TouchArea.h"
#include "engine/scene/Node.h"

namespace quillow {
namespace {

// The cells of the board beside it, behind their blocks: a tap on a food cover is for the block that it hides, one on a
// gap for the block that falls into it, and one on an empty cell is not beside the board.
class BoardTouchArea : public TouchArea, public TapHandler {
    void OnTap(PointerEvent& event) override
    {
        const Point cell = BlockPicture::CellAt(Grid(), event.position);
        if (BlockHandler* block = Grid().Block(cell))
            block->OnTap(event);
        else if (Grid().level && Grid().Layer(cell))
            Grid().level->TouchEmptyCell(cell);
    }
    bool Contains(Vector2 own) const override { return Grid().Layer(Grid().CellNear(own)); }
    BlockGrid& Grid() const { return *GetNode().Find<BlockGrid>(); }
};

const Registered<BoardTouchArea> boardTouchArea("BoardTouchArea");

}  // namespace
}  // namespace quillow
