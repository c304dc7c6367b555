#pragma once
#include <string>

namespace quillow {

struct MissionInfo;

// What a mission collects, as tables and logs name it: "NORMAL_PIECE", "ARRIVE_SINKER_PIECE", "FIX_AROUND_COVER_LAYER".
// "NONE" without one.
std::string MissionName(const MissionInfo& mission);

}  // namespace quillow
