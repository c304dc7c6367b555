#pragma once

namespace quillow {

// The popup "ItemStorePopup" sells three of a tool or booster for coins. It is opened with that, as a `UseItem`.
struct ItemStorePopup {
    static constexpr int boosterLevel = 7;  // From which boosters can be used, as players count.
};

}  // namespace quillow
