#pragma once
#include <string>
#include <vector>

#include "foundation/LevelData.h"

namespace quillow {

// A level that two designers have changed at once, put together. A board is one thing: where both have painted, all is
// taken from here. So it is where theirs has another outline, as it may be another level that has come to this place.
struct LevelMerge {
    LevelMerge(LevelData before, LevelData mine, LevelData theirs);

    LevelData level;
    std::vector<std::string> replaced, kept;  // What they have changed, as designers call it.
    bool isOtherBoard;                        // Neither the one before nor that from here.
};

}  // namespace quillow
