#pragma once
#include <vector>

#include "foundation/Item.h"

namespace quillow {

// A gift for each of the first seven days on which the player comes back. Days in between do no harm.
class DailyReward {
public:
    static constexpr int OpenLevel = 20;  // Levels to clear before.
    static constexpr int dayCount = 7;

    static bool IsDailyRewardChance();                    // One waits.
    static int Index();                                   // Days that were given.
    static bool HasRewarded(int dayIndex);                // As older versions marked it. From 0.
    static std::vector<Item> GetCurrItem(int dayNumber);  // From 1.
    static void GetDailyReward();  // One more. To be called inside `Wallet::Grant`, with the items.

    static void Start();  // With the program.
};

}  // namespace quillow
