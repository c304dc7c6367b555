// Rewards and sales, and how analytics hears of items beside what the wallet itself tells.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "analytics/logs/CoinwickLogger.h"
#include "engine/data/Event.h"
#include "foundation/Item.h"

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

// Where a reward comes from.
struct RewardOrigin {
    const char* where;             // One of WHERE.
    const char* inWallet = where;  // Where the wallet has always known it by another name.
    int price = 0;                 // In coins, taken with it.
    bool isChest = false;          // The app services hear of it, and "ItemState" passes over it.
};

// All that giving a reward takes: it pays the player, and tells the economy's record. `mark` must write down that it
// was given. Both are saved in the same flush: a program that dies keeps both or neither.
// Without a `mark`, nothing must be able to bring it again.
//
//     GiveRewards({{"coin", 100}, {"infinity_heart", 30}}, {WHERE::DAILY_REWARD}, [&] { nextDay.Set(tomorrow); });
void GiveRewards(const std::vector<Item>& rewards, const RewardOrigin& origin, const std::function<void()>& mark);

// The same for what a store sells for coins, which the player must have.
void SellItem(const Item& item, const RewardOrigin& origin);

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
};

}  // namespace quillow
