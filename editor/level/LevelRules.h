// What designers are asked of a level, and what can be told from its board.
#pragma once
#include <string>
#include <vector>

#include "foundation/LevelData.h"

namespace quillow {

class LevelRules {
public:
    // A mission for each kind of target that stands on the board: bubbles first, then blocks. A level has room for
    // four.
    static std::vector<MissionInfo> AutoMission(const LevelData& level);

    // For its missions and moves.
    static std::vector<int> AutoStarCount(const LevelData& level);

    // --- Faults, a line each. None: the level is sound.
    static std::vector<std::string> CheckVaild(const LevelData& level);  // Colours without a rate, missing stars.
    // Missions for more than the board holds, where nothing brings more.
    static std::vector<std::string> LevelCheckMission(const LevelData& level);
    // The same, and what counts for the levels of a set: too many moves, half sinkers.
    static std::vector<std::string> CheckFinished(const LevelData& level);

    static bool IsBeyondStandard(const LevelData& level);  // Larger than the boards that phones show well.
};

}  // namespace quillow
