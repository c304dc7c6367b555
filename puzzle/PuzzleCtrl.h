#pragma once
#include "board/Puzzle.h"

namespace quillow {

// A level played turn by turn.
class PuzzleCtrl : public Puzzle {
protected:
    void TouchDownBlock(BlockHandler& block) override;
    void FireItem(BlockHandler& item) override;

private:
    void CrushGroup(const Blocks& group);
};

}  // namespace quillow
