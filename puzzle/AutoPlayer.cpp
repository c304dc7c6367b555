/*
 * Rates the cells afresh for every tap and steps the game loop between taps until the outcome is
 * settled.
 */
#include "puzzle/AutoPlayer.h"

#include <algorithm>

#include "engine/data/Random.h"
#include "engine/scene/GameLoop.h"
#include "foundation/Sequences.h"
#include "puzzle/PuzzleCtrl.h"
#include "puzzle/TapRatings.h"

namespace quillow {

void AutoPlayer::Tap(PuzzleCtrl& puzzle, const HeuristicChoice& choice)
{
    const std::vector<int> rates = TapRatings(puzzle, choice).GetRecommendRates();
    const int best = std::ranges::max(rates);
    std::vector<int> cells;
    for (int i = 0; i < int(rates.size()); ++i)
        if (rates[size_t(i)] == best) cells.push_back(i);
    // Equal ratings are settled by gameRandom, so its seed also decides the taps.
    const int cell = PickRandom(cells, gameRandom);
    puzzle.MLTouch({cell % TapRatings::side, cell / TapRatings::side});
}

void AutoPlayer::PlayToEnd(PuzzleCtrl& puzzle)
{
    while (puzzle.GetOutcome() == PuzzleCtrl::Outcome::Playing) {
        // Steps go on while no tap is awaited, or the board would never become ready for one.
        if (puzzle.IsWaitingForTap()) Tap(puzzle);
        GameLoop::Step();
    }
}

}  // namespace quillow
