#pragma once
#include <string>
#include <string_view>

#include "engine/scene/Event.h"

namespace quillow {

// What the player owns, by the ids of items: "coin", "heart", "item_drill" and so on. `Save` makes changes safe.
class Wallet {
public:
    static int GetItemCount(std::string_view id);
    static void Gain(std::string_view id, int count, std::string_view where);
    static bool Use(std::string_view id, int count, std::string_view where);  // False: there is none.
    static bool Save();

    static inline Event<std::string_view, int> itemChangedCallback;  // With the change.
};

}  // namespace quillow
