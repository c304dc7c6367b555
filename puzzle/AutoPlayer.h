#pragma once
#include "puzzle/HeuristicChoice.h"

namespace quillow {

class PuzzleCtrl;

// A plain player: always taps the cell with the best rating, and looks no further.
class AutoPlayer {
public:
    static void Tap(PuzzleCtrl& puzzle, const HeuristicChoice& choice = {});
    static void PlayToEnd(PuzzleCtrl& puzzle);  // Steps the game until the level is cleared or failed.
};

}  // namespace quillow
