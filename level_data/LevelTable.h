#pragma once
#include <string>
#include <vector>

#include "foundation/LevelData.h"

namespace quillow {

// An overview for level designers: a line for each level, with commas between the cells.
std::string WriteLevelTable(const std::vector<LevelData>& levels);

}  // namespace quillow
