#pragma once
#include <string>
#include <vector>

#include "foundation/LevelData.h"

namespace quillow {

// A level that two designers have changed at once, put together. A board is one thing: where both have painted, it is
// taken from here.
struct LevelMerge {
    LevelMerge(LevelData before, LevelData mine, LevelData theirs);

    LevelData level;
    std::vector<std::string> replaced, kept;  // What they have changed, as designers call it.
};

}  // namespace quillow
