#pragma once
#include <algorithm>
#include <vector>

#include "board/BlockTypes.h"
#include "engine/data/Fields.h"

namespace quillow {

// What it is worth to make an item, or to merge others into it.
struct HeuristicSpecialType {
    void Describe(Fields& fields)
    {
        fields("item", item);
        fields("rate", rate);
    }

    BlockItem item = BlockItem::NONE;
    int rate = 1;
};

// How much the solver cares for what a tap brings.
struct HeuristicChoice {
    HeuristicChoice()
    {
        for (int i = 0; i <= int(BlockItem::BIGPOP); ++i) heuristicSpecialTypes.push_back({BlockItem(i), i + 1});
    }
    void Describe(Fields& fields)
    {
        fields("crushNormalMul", crushNormalMul);
        fields("crushItemMul", crushItemMul);
        fields("createItemMul", createItemMul);
        fields("missionMul", missionMul);
        fields("heuristicSpecialTypes", heuristicSpecialTypes);
    }
    int RateOf(BlockItem item) const  // 0 when it has none.
    {
        const auto found = std::ranges::find(heuristicSpecialTypes, item, &HeuristicSpecialType::item);
        return found == heuristicSpecialTypes.end() ? 0 : found->rate;
    }

    int crushNormalMul = 1;  // Part of the format; no rating reads it.
    int crushItemMul = 1;    // The cells that an item reaches.
    int createItemMul = 1;   // The item that a group makes, by its rate.
    int missionMul = 1;      // What counts for the missions.
    std::vector<HeuristicSpecialType> heuristicSpecialTypes;
};

}  // namespace quillow
