#pragma once
#include "board/BlockKinds.h"
#include "board/LayerKinds.h"

namespace quillow {

// The points for a block or a layer that leaves the board.
class BlockScore {
public:
    static int GetScore(const BlockInfo& block) { return PointsOf(BlockKinds::Get(block).score); }
    static int GetLayerScore(const LayerInfo& layer) { return PointsOf(LayerKinds::Get(layer.layerType).score); }

private:
    static int PointsOf(int Score::*points) { return points ? DudeDadovConstant::Instance().score.*points : 0; }
};

}  // namespace quillow
