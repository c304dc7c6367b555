#pragma once
#include <string>

#include "engine/data/Fields.h"

namespace quillow {

// The items of the wallet, by which everybody asks for them.
struct ITEMNAME {
    static constexpr const char *COIN = "coin", *COLROW = "booster_colrow", *BOMB = "booster_bomb",
                                *POP = "booster_pop";
    static constexpr const char *DRILL = "item_drill", *ROLLER = "item_row", *TOOLBOX = "item_col",
                                *PAINT = "item_shuffle";
    static constexpr const char *HEART = "heart", *INFINITY_HEART = "infinity_heart";  // Minutes of unlimited lives.
};

// A reward: so many of an item of the wallet. Of "infinity_heart" the count is minutes.
struct Item {
    std::string itemName;
    int itemCount = 0;

    bool operator==(const Item&) const = default;
    void Describe(Fields& fields)
    {
        fields("itemName", itemName);
        fields("itemCount", itemCount);
    }
};

}  // namespace quillow
