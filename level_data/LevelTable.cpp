/*
 * Writes levels as comma-separated text, a heading and then a row for each level in the order
 * given. Line makes the row and MissionCells its mission cells. Heading and rows agree by position
 * alone, so a new column has to be added to both.
 */
#include "level_data/LevelTable.h"

#include <fmt/format.h>

#include <algorithm>

#include "board/BlockTypes.h"
#include "board/MissionName.h"
#include "foundation/TextExtension.h"

namespace quillow {
namespace {

// The heading in WriteLevelTable names as many missions by hand.
constexpr size_t shownMissions = 4;

// What to collect, and how many of it.
std::string MissionCells(const MissionInfo& mission)
{
    const MissionType type = mission.missionType;
    // Each case gives two cells with one comma between them, or the columns after it would shift.
    // Types other than PIECE and LAYER leave both empty.
    if (type == MissionType::NONE) return "NONE,NONE";
    const bool isKnown = type == MissionType::PIECE || type == MissionType::LAYER;
    return isKnown ? fmt::format("{},{}", MissionName(mission), mission.missionCount) : ",";
}

std::string Line(const LevelData& level)
{
    // Colors with a rate of 0 don't come up: rates 20, 0, 30 count as 2.
    const auto colors = std::ranges::count_if(level.rate, [](int rate) { return rate > 0; });
    const auto cages = std::ranges::count(level.layerInfo, LayerType::FIX_AROUND_COVER, &LayerInfo::layerType);
    std::string line = fmt::format("{},{},{},{},{},{},{}", level.stage, level.touchLimit, colors, level.width,
                                   level.height, BoolText(level.isHardLevel), cages);
    // 7 cells and 4 pairs make the 15 columns. Missing missions are filled with a default
    // MissionInfo; a fifth is left out.
    for (size_t i = 0; i < shownMissions; ++i)
        line += "," + MissionCells(i < level.missionInfo.size() ? level.missionInfo[i] : MissionInfo());
    return line + "\n";
}

}  // namespace

std::string WriteLevelTable(const std::vector<LevelData>& levels)
{
    std::string text =
        "level,move,color,width,height,hardlevel,cagearound,missionInfo1,missionInfo1.count,missionInfo2,"
        "missionInfo2.count,missionInfo3,missionInfo3.count,missionInfo4,missionInfo4.count\n";
    for (const LevelData& level : levels) text += Line(level);
    return text + "\n";
}

}  // namespace quillow
