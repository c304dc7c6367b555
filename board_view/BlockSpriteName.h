#pragma once
#include <string>
#include <string_view>

#include "board/BlockTypes.h"

namespace quillow {

// The names of the pictures that show blocks, layers, missions and rewards. The tables of kinds hold them as patterns:
//
//  {letter} {color}      by the block's colour: "b", "blue"
//  {theme}               by the number of the level: normal blocks have five looks, in turn
//  {0..2}                by the block's life; more lives look like the last
//  one|other             the second name is that of a block without a colour
class BlockSpriteName {
public:
    static std::string GetBlockName(const BlockInfo& block, int stage = 0);
    // A normal block with its hint.
    static std::string GetStateName(BlockItem hint, const BlockInfo& block, int stage);
    static std::string GetStateName(const BlockInfo& block);                     // The symbol of its colour.
    static std::string GetCollectedName(const BlockInfo& block);                 // A normal block on its way to a goal.
    static std::string GetMultiFixLife5SquareAroundPartsName(BlockColor color);  // A bottle out of a crate.
    static std::string GetLayerName(const LayerInfo& layer);
    static std::string GetMissionName(const MissionInfo& mission, int stage);
    static std::string GetBlockMissionName(const MissionInfo& mission, int stage);
    static std::string GetLayerMissionName(const MissionInfo& mission);
    static std::string GetItemName(std::string_view itemId);  // An item of the wallet, as a reward.
};

}  // namespace quillow
