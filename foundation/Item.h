#pragma once
#include <string>

#include "engine/data/Fields.h"

namespace quillow {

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
