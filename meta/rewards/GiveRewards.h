// The one way to give what players earn or buy: pays them, and tells analytics.
#pragma once
#include <functional>
#include <vector>

#include "analytics/logs/CoinwickLogger.h"
#include "foundation/Item.h"

namespace quillow {

// Where a reward comes from, and who hears of it.
struct RewardOrigin {
    const char* where;             // One of WHERE (meta/ItemLog.h), for the economy's record.
    const char* inWallet = where;  // Where the wallet has always known it by another name.
    int price = 0;                 // In coins, taken with it.
    CoinwickStatus status = CoinwickStatus::EARN;
    const char* placement = nullptr;       // For the app services, which hear of it when there is one.
    const char* source = "ingame_reward";  // For them, too.
    bool isChest = false;                  // "ItemState" passes over it.
};

// `mark` must write down that it was given. Both are saved in the same flush: a program that dies keeps both or
// neither. Without a `mark`, nothing must be able to bring it again.
//
//     GiveRewards({{"coin", 100}, {"infinity_heart", 30}}, {WHERE::DAILY_REWARD}, [&] { nextDay.Set(tomorrow); });
void GiveRewards(const std::vector<Item>& rewards, const RewardOrigin& origin, const std::function<void()>& mark = {});
void TellRewards(const std::vector<Item>& rewards, const RewardOrigin& origin);  // Of what was given another way.

// What a store sells for coins, which the player must have.
void SellItem(const Item& item, const RewardOrigin& origin);

}  // namespace quillow
