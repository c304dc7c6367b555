/*
 * Turns a mission into its name: the layer type with a suffix, the detail and type of a piece, or
 * "NONE" for other missions.
 */
#include "board/MissionName.h"

#include <fmt/format.h>

#include "board/BlockKinds.h"
#include "engine/data/EnumName.h"

namespace quillow {

std::string MissionName(const MissionInfo& mission)
{
    if (mission.missionType == MissionType::LAYER) return EnumName(LayerType(mission.type)) + "_LAYER";
    if (mission.missionType != MissionType::PIECE) return "NONE";
    const BlockKind kind(BlockType(mission.type), mission.detailType);
    // Returned before the detail is looked at, so all missions for normal pieces share one name.
    if (kind.type == BlockType::NORMAL) return "NORMAL_PIECE";
    const std::string detail = BlockKinds::DetailName(kind);
    return fmt::format("{}_{}_PIECE", detail.empty() ? "NONE" : detail, EnumName(kind.type));
}

}  // namespace quillow
