#pragma once
#include "puzzle/PuzzleCtrl.h"

namespace quillow {

// What the ready popup is opened with.
struct ReadyParams {
    LevelData* level = nullptr;
    bool isNext = false;  // It follows the one that was just cleared.
};

// What it answers. The page "PlayPage" is opened with the boosters.
struct ReadyResult {
    bool isPlay = false;
    StartBoosters boosters{};
};

}  // namespace quillow
