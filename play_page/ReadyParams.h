// What the popups around a level are opened with, and what they answer.
#pragma once
#include <vector>

#include "puzzle/PuzzleCtrl.h"

namespace quillow {

// "ReadyPopup"
struct ReadyParams {
    const LevelData* level = nullptr;
    bool isNext = false;  // Opened for the next level in a row.
};

// "FailPopup"
struct FailParams : ReadyParams {
    bool isTryAgain = false;        // The level was just lost.
    std::vector<int> missionsLeft;  // See PuzzleMission::CountsOf.
};

// The answer of both. The page "PlayPage" is opened with the boosters.
struct ReadyResult {
    bool isPlay = false;
    StartBoosters boosters{};
};

}  // namespace quillow
