// How analytics hears of items, beside what the wallet itself tells. Rewards and sales: `meta/rewards/GiveRewards.h`.
#pragma once
#include <string>

#include "analytics/logs/CoinwickLogger.h"
#include "engine/data/Event.h"

namespace quillow {

// The places in the records of items and offers.
struct WHERE {
    static constexpr const char *PLAYSCENE = "playscene", *MAINSCENE = "mainscene", *LEVELSCENE = "levelscene";
    static constexpr const char *SHOP = "shop", *CLEAR = "clear", *FAIL = "fail", *LIFE = "life", *READY = "ready";
    static constexpr const char *DAILY_REWARD = "daily_reward", *DAILY_SPIN = "daily_spin",
                                *DAILY_MISSION = "daily_mission";
    static constexpr const char* CONTINUE[] = {"continue_0", "continue_1", "continue_2",
                                               "continue_3", "continue_4", "continue_5"};
    static constexpr const char *PACKAGE_REWARD = "package_reward", *FREEBOOSTER = "freebooster",
                                *ITEMSHOP = "itemshop";
    static constexpr const char *IAP_BEGINNER = "iap_beginner", *IAP_PIGGYBANK = "bank",
                                *IAP_DONTGIVEUP1 = "iap_dontgiveup1", *IAP_DONTGIVEUP2 = "iap_dontgiveup2",
                                *IAP_LUCKYBUNDLE = "iap_luckybundle";
    static constexpr const char *WELCOME = "welcome", *INITIAL = "initial";
};

// An exchange in which the player got the item for watching a film.
void AdExchangeLog(const std::string& where, const std::string& useItemId, int useCount, const std::string& earnItemId,
                   int earnCount);

// The player bought it with coins.
void LogBoughtItem(const std::string& itemId);

// Straight to the app services, from phones of players only.
class FirebaseEvent {
public:
    static bool IsEnable();
    static void EventEarn(const std::string& currencyName, int value, const std::string& placement,
                          const std::string& source);
    static void EventSpend(const std::string& currencyName, int value, const std::string& itemName);
};

// Keeps what the player ever gained and used of each item, and tells it with every change: "ItemState".
class LogItemState {
public:
    [[nodiscard]] static Subscription Start();  // When the wallet is loaded.

    // As long as one lives, it passes over what changes.
    struct Rest {
        explicit Rest(bool isOn);
        ~Rest();
    };
};

}  // namespace quillow
