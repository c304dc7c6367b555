/*
 * Turns a pattern for a picture into the name of that picture. The pattern comes from the row of a
 * block kind or is fixed here for normal blocks, and Filled first picks its side of the bar and
 * then puts a Value in place of each pair of braces. Names of layers and rewards are handed out as
 * they stand in their tables. Nothing is kept between calls, so they may come in any order, and an
 * empty name means that there is no picture.
 */
#include "board_view/BlockSpriteName.h"

#include <algorithm>
#include <array>

#include "board/BlockKinds.h"
#include "board/LayerKinds.h"
#include "foundation/Item.h"

namespace quillow {
namespace {

// By BlockColor. Without a colour, a picture is gray or white.
constexpr std::array colorNames{"gray", "blue", "red", "purple", "yellow", "green", "orange"};
// In the same order as colorNames, since both are indexed by the number of the colour; a new
// colour needs an entry in each.
constexpr std::array colorLetters{"w", "b", "r", "p", "y", "g", "o"};
constexpr std::array themes{"d", "j", "t", "f", "b"};

constexpr std::pair<std::string_view, const char*> rewards[] = {
    {ITEMNAME::INFINITY_HEART, "reward_heart_unlimited"},
    {ITEMNAME::HEART, "reward_heart"},
    {ITEMNAME::COIN, "coin_s"},
    {ITEMNAME::COLROW, "reward_rocket"},
    {ITEMNAME::BOMB, "reward_bomb"},
    {ITEMNAME::POP, "reward_rainbow"},
    {ITEMNAME::DRILL, "reward_hammer"},
    {ITEMNAME::TOOLBOX, "reward_cast"},
    {ITEMNAME::ROLLER, "reward_dart"},
    {ITEMNAME::PAINT, "reward_magicwand"},
};

// What stands for the part of a pattern between two braces.
std::string Value(std::string_view part, const BlockInfo& block, int stage)
{
    // The colour is used as an index without a check, so it must be one of the seven that the
    // tables hold.
    if (part == "letter") return colorLetters[size_t(block.blockColor)];
    if (part == "color") return colorNames[size_t(block.blockColor)];
    // The looks repeat after five levels: stage 7 gives 7 % 5 = 2, which is "t".
    if (part == "theme") return themes[size_t(stage) % themes.size()];
    // Any other part is taken as a range such as "0..2", of which only the last character counts,
    // so the last picture must be a single digit. There a life of 1 gives "1", a life of 5 gives
    // "2" and a negative one gives "0".
    const int lastPicture = part.back() - '0';
    return std::to_string(std::clamp(block.blockLife, 0, lastPicture));
}

std::string Filled(std::string_view pattern, const BlockInfo& block, int stage)
{
    // The side is chosen before any braces are filled, so each side may have its own. A pattern
    // without a bar serves blocks with and without a colour.
    if (const size_t bar = pattern.find('|'); bar != pattern.npos)
        pattern = block.blockColor == BlockColor::RANDOM ? pattern.substr(bar + 1) : pattern.substr(0, bar);
    std::string name;
    while (true) {
        const size_t open = pattern.find('{');
        name += pattern.substr(0, open);
        // Without a further brace, the line above has already added the whole rest of the pattern.
        if (open == pattern.npos) return name;
        // Each opening brace needs a closing one, because the next start is reckoned from it.
        const size_t close = pattern.find('}', open);
        name += Value(pattern.substr(open + 1, close - open - 1), block, stage);
        pattern.remove_prefix(close + 1);
    }
}

}  // namespace

std::string BlockSpriteName::GetBlockName(const BlockInfo& block, int stage)
{
    return Filled(BlockKinds::Get(block).sprite, block, stage);
}

std::string BlockSpriteName::GetStateName(BlockItem hint, const BlockInfo& block, int stage)
{
    // For a blue block in stage 6, ROW gives "block_blue_line_j". A hint without a case of its own
    // gives an empty name.
    switch (hint) {
        case BlockItem::NONE:
            return Filled("block_{color}_{theme}", block, stage);
        case BlockItem::ROW:
            return Filled("block_{color}_line_{theme}", block, stage);
        case BlockItem::BOMB:
            return Filled("block_{color}_bomb_{theme}", block, stage);
        case BlockItem::POP:
            return Filled("block_{color}_cube_{theme}", block, stage);
        default:
            return {};
    }
}

std::string BlockSpriteName::GetStateName(const BlockInfo& block)
{
    return Filled("block_state_{letter}", block, 0);
}

std::string BlockSpriteName::GetCollectedName(const BlockInfo& block)
{
    return Filled("collected_{letter}", block, 0);
}

std::string BlockSpriteName::GetMultiFixLife5SquareAroundPartsName(BlockColor color)
{
    // Borrows the picture of the crate's own kind, so a new pattern in that row changes the parts
    // too.
    return GetBlockName(MakeBlock(BlockBlocker::COLOR_FIX_LIFE4_SQUARE_AROUND, 0, color));
}

std::string BlockSpriteName::GetLayerName(const LayerInfo& layer)
{
    // This does not go through Filled, so braces in a layer's row would stay in the name.
    return LayerKinds::Get(layer.layerType).sprite;
}

std::string BlockSpriteName::GetMissionName(const MissionInfo& mission, int stage)
{
    if (mission.missionType == MissionType::LAYER) return GetLayerMissionName(mission);
    return mission.missionType == MissionType::PIECE ? GetBlockMissionName(mission, stage) : "";
}

std::string BlockSpriteName::GetBlockMissionName(const MissionInfo& mission, int stage)
{
    // The mission's type is a bare number that counts as a BlockType here and as a LayerType for
    // layers, so the missionType must have been checked before.
    const BlockInfo piece(BlockType(mission.type), mission.detailType, mission.blockLife, mission.blockColor);
    const KindRow& kind = BlockKinds::Get(piece);
    // A kind without a picture for missions shows the one it has on the board.
    return Filled(kind.missionSprite ? kind.missionSprite : kind.sprite, piece, stage);
}

std::string BlockSpriteName::GetLayerMissionName(const MissionInfo& mission)
{
    return LayerKinds::Get(LayerType(mission.type)).missionSprite;
}

std::string BlockSpriteName::GetItemName(std::string_view itemId)
{
    const auto found = std::ranges::find(rewards, itemId, &std::pair<std::string_view, const char*>::first);
    return found == std::end(rewards) ? "" : found->second;
}

}  // namespace quillow
