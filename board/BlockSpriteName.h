#pragma once
#include <string>

#include "board/BlockTypes.h"

namespace quillow {

// The names of the pictures that show blocks and cells.
class BlockSpriteName {
public:
    static std::string GetBlockName(const BlockInfo& block);
    static std::string GetStateName(BlockItem hint, const BlockInfo& block);  // A normal block with its hint.
    static std::string GetLayerName(const LayerInfo& layer);
};

}  // namespace quillow
