/*
 * Reports item movements to analytics and keeps lifetime totals of them in preferences. Start
 * fills in missing totals and then subscribes to the wallet, whose later changes are added up and
 * reported with the new state. The events for the app services go another way, behind a check of
 * their own.
 */
#include "meta/ItemLog.h"

#include "analytics/AnalyticsHelper.h"
#include "engine/data/Preferences.h"
#include "foundation/Debugger.h"
#include "foundation/Define.h"
#include "foundation/Prefs.h"
#include "foundation/Root.h"
#include "meta/Wallet.h"
#include "platform/Platform.h"
#include "platform/services/FirebaseInitializer.h"

namespace quillow {
namespace {

// Shared by Rest and Count; it silences the totals as well as the reports.
bool isResting = false;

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
    // The level sent is the one after the last, or 0 while there is no data.
    AnalyticsHelper::LogEvent(
        "ItemState", {item.id, item.count, Gained(item).Get(), Used(item).Get(), data ? data->LastLevel() + 1 : 0});
}

void Count(const InventoryItem& item, int change)
{
    if (isResting || !item.consumable) return;
    // Both totals must have been set by Start before a change arrives.
    for (const IntPref& each : {Gained(item), Used(item)}) Debugger::Assert(each.IsSet(), each.Name() + " key null");
    const IntPref total = change > 0 ? Gained(item) : Used(item);
    // Added in 64 bits and capped: 2147483640 plus 10 stays at 2147483647 instead of overflowing.
    // The absolute value is taken in 64 bits too, as the lowest int has no positive counterpart.
    total.Set(int(std::min<int64_t>(int64_t(total.Get()) + std::abs(int64_t(change)), unlimitedCount)));
    TellState(item);
}

}  // namespace

void LogBoughtItem(const std::string& itemId)
{
    DataRoot* data = Root::Data();
    AnalyticsHelper::LogEvent("Buy_Item", {itemId, data ? data->LastLevel() + 1 : 0});
}

void AdExchangeLog(const std::string& where, const std::string& useItemId, int useCount, const std::string& earnItemId,
                   int earnCount)
{
    // One logger sends both sides, so that payment and gain belong to one transaction.
    const CoinwickTransactionLogger transaction;
    transaction.SendInventoryLog(CoinwickStatus::USE, where, useItemId, useCount);
    transaction.SendInventoryLog(CoinwickStatus::EARN_AD, where, earnItemId, earnCount);
}

bool FirebaseEvent::IsEnable()
{
    // The order counts: on standalone devices and with cheats enabled, Firebase is not even
    // checked.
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

LogItemState::Rest::Rest(bool isOn)
{
    // With false, changes go on being counted.
    isResting = isOn;
}

LogItemState::Rest::~Rest()
{
    isResting = false;
}

Subscription LogItemState::Start()
{
    for (const InventoryItem& item : Wallet::Inventory()) {
        const bool isNew = !Gained(item).IsSet() || !Used(item).IsSet();
        // The present stock counts as gained, so a player with 3 begins at 3 gained and 0 used.
        // Totals that exist are kept.
        if (!Gained(item).IsSet()) Gained(item).Set(item.count);
        if (!Used(item).IsSet()) Used(item).Set(0);
        if (isNew) TellState(item);
    }
    Preferences::Flush();
    // Subscribes last, because Count relies on the totals set above. The caller has to keep the
    // subscription.
    return Wallet::itemChangedCallback.Subscribe(Count);
}

}  // namespace quillow
