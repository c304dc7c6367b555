/*
 * Builds picture names from a block's colour and the item its group would make, and gives an empty
 * name where it has none.
 */
#include "board/BlockSpriteName.h"

#include <array>

namespace quillow {
namespace {

// BlockColor is the index and nothing checks it, so the order must match: PINK is 3 and gives
// "purple", RANDOM gives "gray".
constexpr std::array colorNames{"gray", "blue", "red", "purple", "yellow", "green", "orange"};

}  // namespace

std::string BlockSpriteName::GetBlockName(const BlockInfo& block)
{
    return block.blockType == int(BlockType::NORMAL) ? GetStateName(BlockItem::NONE, block) : std::string();
}

std::string BlockSpriteName::GetStateName(BlockItem hint, const BlockInfo& block)
{
    const std::string name = std::string("block_") + colorNames[size_t(block.blockColor)];
    switch (hint) {
        case BlockItem::NONE:
            return name + "_d";
        case BlockItem::ROW:
            return name + "_line_d";
        case BlockItem::BOMB:
            return name + "_bomb";
        case BlockItem::POP:
            return name + "_cube";
        // COL ends here too, so a rocket hint has to come as ROW.
        default:
            return {};
    }
}

std::string BlockSpriteName::GetLayerName(const LayerInfo& layer)
{
    if (layer.layerType == int(LayerType::FIX_MATCH_COVER)) return "FIX_MATCH_COVER";
    return layer.layerType == int(LayerType::FIX_AROUND_COVER) ? "FIX_AROUND_COVER" : "";
}

}  // namespace quillow
