#pragma once
#include "play_page/LevelParam.h"

namespace quillow {

// The popup "ClearPopup" celebrates a cleared level and leads through all that has come with it. It answers "next" when
// the player goes on, and nothing when he goes home. All that it shows is saved already.
struct ClearPopup {
    struct Param {
        LevelParam level{};
        int prevStarCount = 0;        // Before this play,
        int addStarCount = 0;         // and what it has added; below 0 when the player was better before.
        bool isAlreadyClear = false;  // So was the level.
    };
};

}  // namespace quillow
