#pragma once
#include "board/BlockKinds.h"
#include "board/DudeDadovConstant.h"
#include "board/LayerKinds.h"

namespace quillow {

// The points for a block or a layer that leaves the board.
class BlockScore {
public:
    static int GetScore(const BlockInfo& block)
    {
        const KindRow& kind = BlockKinds::Get(block);
        return block.blockType == BlockType::NORMAL ? kind.points : Points().Of(kind);  // Tiles keep to their row.
    }
    static int GetLayerScore(const LayerInfo& layer) { return Points().Of(LayerKinds::Get(layer.layerType)); }

private:
    static const Score& Points() { return DudeDadovConstant::Instance().score; }
};

}  // namespace quillow
