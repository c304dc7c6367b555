/*
 * Pays out rewards and sales through the wallet, then tells analytics. What changes the player's
 * belongings happens inside `Wallet::Grant`, together with the caller's `mark`; the logs follow
 * once that is done. `TellRewards` is the reporting half alone, and `SellItem` trades one item for
 * coins.
 */
#include "meta/rewards/GiveRewards.h"

#include "engine/data/Preferences.h"
#include "foundation/Debugger.h"
#include "meta/HeartSystem.h"
#include "meta/ItemLog.h"
#include "meta/Wallet.h"

namespace quillow {

void GiveRewards(const std::vector<Item>& rewards, const RewardOrigin& origin, const std::function<void()>& mark)
{
    Wallet::Grant([&] {
        // Lives until the end of the block, so it spans the price, the rewards and the mark.
        const LogItemState::Rest rest(origin.isChest);
        if (origin.price > 0) Wallet::Use(ITEMNAME::COIN, origin.price, origin.inWallet);
        for (const auto& [id, count] : rewards) {
            if (id == ITEMNAME::INFINITY_HEART)
                HeartSystem::AddInfinityHeart(count);  // Through the wallet they would also count as used.
            else
                Wallet::Gain(id, count, origin.inWallet);
        }
        if (!mark) return;
        // A mark that changes no preference would leave the reward open to be given again, so the
        // count of changes must differ after it.
        const int before = Preferences::TimesChanged();
        mark();
        Debugger::Assert(Preferences::TimesChanged() != before,
                         std::string("Nothing tells that this was given, and it will be again: ") + origin.where);
    });
    if (origin.price > 0) CoinwickLogger::InventoryLog(CoinwickStatus::USE, origin.where, ITEMNAME::COIN, origin.price);
    TellRewards(rewards, origin);
}

void TellRewards(const std::vector<Item>& rewards, const RewardOrigin& origin)
{
    for (const auto& [id, count] : rewards) {
        CoinwickLogger::InventoryLog(origin.status, origin.where, id, count);
        // Without a placement only the economy's record hears of it.
        if (origin.placement) FirebaseEvent::EventEarn(id, count, origin.placement, origin.source);
    }
}

void SellItem(const Item& item, const RewardOrigin& origin)
{
    const auto& [id, count] = item;
    Wallet::Grant([&] {
        Wallet::Gain(id, count, origin.inWallet);
        Wallet::Use(ITEMNAME::COIN, origin.price, origin.inWallet);
    });
    FirebaseEvent::EventEarn(id, count, "store", ITEMNAME::COIN);
    FirebaseEvent::EventSpend(ITEMNAME::COIN, origin.price, id);
    // One entry holds both sides of the trade, the coins paid and the item gained.
    CoinwickLogger::ExchangeLog(origin.where, ITEMNAME::COIN, origin.price, id, count);
}

}  // namespace quillow
