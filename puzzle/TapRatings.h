#pragma once
#include <optional>
#include <vector>

#include "board/BoardCells.h"
#include "board/LevelCheck.h"
#include "puzzle/HeuristicChoice.h"

namespace quillow {

class PuzzleCtrl;

// Says how much a tap on each cell would bring, one move ahead. Rating changes nothing.
class TapRatings {
public:
    // Taps one of the best cells, if a tap on any does something.
    static void TapBest(PuzzleCtrl& puzzle, const HeuristicChoice& choice = {});

    static constexpr int side = LevelCheck::fullSide;  // The list is that of a full board, whatever the level's size.

    TapRatings(PuzzleCtrl& puzzle, const HeuristicChoice& choice);

    // Row by row from the lowest, each from the left. Of equal ones the lower has more; a tap that does nothing has
    // only that.
    std::vector<int> GetRecommendRates() const;
    BlockItem GetItemType(const Blocks& group, Point tapped) const;  // NONE also where the items beside it do better.

    bool IsValidTouch(Point p) const;                                     // A tile or an item stands there.
    bool IsValidMLPoint(Point p) const { return GainOf(p).has_value(); }  // A tap would do something.

private:
    struct Gain {
        int crushed = 0, made = 0, collected = 0;
    };
    std::optional<int> RateOf(Point p) const;  // None: the tap would do nothing.
    std::optional<Gain> GainOf(Point p) const;
    Gain GainOf(const Blocks& group) const;
    Gain GainOf(BlockHandler& item) const;
    Blocks ReachOf(BlockHandler& item, BlockItem combined) const;

    int GetMissionCount(const Blocks& crushed) const;
    int CountFor(const BlockHandler& crushed) const;

    PuzzleCtrl& puzzle;
    const BoardCells& grid;
    const HeuristicChoice& choice;
    std::vector<BlockColor> bottleColors;  // Of the rockets that take crushed blocks in.
};

}  // namespace quillow
