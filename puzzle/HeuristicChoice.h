#pragma once
#include <array>

#include "board/BlockTypes.h"

namespace quillow {

// How much the solver cares for what a tap brings.
struct HeuristicChoice {
    int crushItemMul = 1;   // The cells that an item reaches.
    int createItemMul = 1;  // The item that a group makes, by its rate.
    int missionMul = 1;     // What counts for the missions.

    // By BlockItem, from NONE on.
    std::array<int, size_t(BlockItem::BIGPOP) + 1> itemRates{1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11};
    int RateOf(BlockItem item) const { return itemRates[size_t(item)]; }
};

}  // namespace quillow
