// The rules of what crushes never reach: it leaves at the bottom of the board, or when it goes off.
#pragma once
#include "board/BlockGrid.h"
#include "board/BlockHandler.h"

namespace quillow {

// The board collects it when it stands on the lowest cell of its column.
class ArriveSinkerCtrl : public BlockCtrl {
public:
    void OnDestroy(BlockHandler& block, BlockColor) const override
    {
        AddScore(block);
        CountMissions(block);
        Remove(block);
    }
};

// A bottle shoots, and is gone with both of its cells.
class ColorFixNolifeRectCollectRocketCtrl : public BlockCtrl {
public:
    void OnDestroy(BlockHandler& block, BlockColor) const override
    {
        block.Grid().view->Shake(BoardShake::RocketIce);
        PlayEffect("ColorFixNolifeRectCollectRocket", block);
        Remove(block);
    }
};

}  // namespace quillow
