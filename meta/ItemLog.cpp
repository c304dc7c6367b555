#include "meta/ItemLog.h"

#include "analytics/AnalyticsHelper.h"
#include "engine/data/Preferences.h"
#include "foundation/Debugger.h"
#include "foundation/Define.h"
#include "foundation/Prefs.h"
#include "foundation/Root.h"
#include "meta/HeartSystem.h"
#include "meta/Wallet.h"
#include "platform/Platform.h"
#include "platform/services/FirebaseInitializer.h"

namespace quillow {
namespace {

bool isPassingOver = false;
struct PassingOver {
    explicit PassingOver(bool isOn) { isPassingOver = isOn; }
    ~PassingOver() { isPassingOver = false; }
};

IntPref Gained(const InventoryItem& item)
{
    return IntPref("Wallet_" + item.id + "_Gain");
}
IntPref Used(const InventoryItem& item)
{
    return IntPref("Wallet_" + item.id + "_Use");
}

void TellState(const InventoryItem& item)
{
    DataRoot* data = Root::Data();
    AnalyticsHelper::LogEvent(
        "ItemState", {item.id, item.count, Gained(item).Get(), Used(item).Get(), data ? data->LastLevel() + 1 : 0});
}

void Count(const InventoryItem& item, int change)
{
    if (isPassingOver || !item.consumable) return;
    for (const IntPref& each : {Gained(item), Used(item)}) Debugger::Assert(each.IsSet(), each.Name() + " key null");
    const IntPref total = change > 0 ? Gained(item) : Used(item);
    total.Set(int(std::min<int64_t>(int64_t(total.Get()) + std::abs(int64_t(change)), unlimitedCount)));
    TellState(item);
}

}  // namespace

void GiveRewards(const std::vector<Item>& rewards, const RewardOrigin& origin, const std::function<void()>& mark)
{
    Wallet::Grant([&] {
        const PassingOver passing(origin.isChest);
        if (origin.price > 0) Wallet::Use("coin", origin.price, origin.inWallet);
        for (const auto& [id, count] : rewards) {
            if (id == "infinity_heart")
                HeartSystem::AddInfinityHeart(count);  // Through the wallet they would also count as used.
            else
                Wallet::Gain(id, count, origin.inWallet);
        }
        if (!mark) return;
        const int before = Preferences::TimesChanged();
        mark();
        Debugger::Assert(Preferences::TimesChanged() != before,
                         std::string("Nothing tells that this was given, and it will be again: ") + origin.where);
    });
    if (origin.price > 0) CoinwickLogger::InventoryLog(CoinwickStatus::USE, origin.where, "coin", origin.price);
    for (const auto& [id, count] : rewards) {
        CoinwickLogger::InventoryLog(CoinwickStatus::EARN, origin.where, id, count);
        if (origin.isChest) FirebaseEvent::EventEarn(id, count, origin.where, "ingame_reward");
    }
}

void SellItem(const Item& item, const RewardOrigin& origin)
{
    const auto& [id, count] = item;
    Wallet::Grant([&] {
        Wallet::Gain(id, count, origin.inWallet);
        Wallet::Use("coin", origin.price, origin.inWallet);
    });
    FirebaseEvent::EventEarn(id, count, "store", "coin");
    FirebaseEvent::EventSpend("coin", origin.price, id);
    CoinwickLogger::ExchangeLog(origin.where, "coin", origin.price, id, count);
}

void LogBoughtItem(const std::string& itemId)
{
    DataRoot* data = Root::Data();
    AnalyticsHelper::LogEvent("Buy_Item", {itemId, data ? data->LastLevel() + 1 : 0});
}

void AdExchangeLog(const std::string& where, const std::string& useItemId, int useCount, const std::string& earnItemId,
                   int earnCount)
{
    const CoinwickTransactionLogger transaction;
    transaction.SendInventoryLog(CoinwickStatus::USE, where, useItemId, useCount);
    transaction.SendInventoryLog(CoinwickStatus::EARN_AD, where, earnItemId, earnCount);
}

bool FirebaseEvent::IsEnable()
{
    return !Define::isStandaloneDevice && !Define::IsEnableCheat() && FirebaseInitializer::CheckAndFixedFirebase() &&
           Platform::MayCollect() && Define::IsDeploy();
}

void FirebaseEvent::EventEarn(const std::string& currencyName, int value, const std::string& placement,
                              const std::string& source)
{
    if (!IsEnable()) return;
    AppServices::Get().LogEvent("earn_virtual_currency", {{"virtual_currency_name", currencyName},
                                                          {"value", double(value)},
                                                          {"placement", placement},
                                                          {"source", source}});
}

void FirebaseEvent::EventSpend(const std::string& currencyName, int value, const std::string& itemName)
{
    if (!IsEnable()) return;
    AppServices::Get().LogEvent(
        "spend_virtual_currency",
        {{"virtual_currency_name", currencyName}, {"value", double(value)}, {"item_name", itemName}});
}

Subscription LogItemState::Start()
{
    for (const InventoryItem& item : Wallet::Inventory()) {
        const bool isNew = !Gained(item).IsSet() || !Used(item).IsSet();
        if (!Gained(item).IsSet()) Gained(item).Set(item.count);
        if (!Used(item).IsSet()) Used(item).Set(0);
        if (isNew) TellState(item);
    }
    Preferences::Flush();
    return Wallet::itemChangedCallback.Subscribe(Count);
}

}  // namespace quillow
