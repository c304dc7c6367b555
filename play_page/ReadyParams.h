// What the popups around a level are opened with, and what they answer.
#pragma once
#include <vector>

#include "play_page/LevelParam.h"
#include "puzzle/PuzzleCtrl.h"

namespace quillow {

// "ReadyPopup" and "ReadyRibbonPopup"
struct ReadyParams {
    LevelParam level{};
    bool isNext = false;  // Opened for the next level in a row.
};

// "FailPopup"
struct FailParams : ReadyParams {
    bool isTryAgain = false;        // The level was just lost,
    bool hasCostLife = false;       // and a life with it.
    std::vector<int> missionsLeft;  // See PuzzleMission::CountsOf.
};

// The answer of both. The page "PlayPage" is opened with the boosters.
struct ReadyResult {
    bool isPlay = false;
    StartBoosters boosters{};
};

}  // namespace quillow
