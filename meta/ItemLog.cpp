#include "meta/ItemLog.h"

#include "analytics/AnalyticsHelper.h"
#include "engine/data/Preferences.h"
#include "foundation/Debugger.h"
#include "foundation/Define.h"
#include "foundation/Root.h"
#include "meta/Wallet.h"
#include "platform/Platform.h"
#include "platform/services/FirebaseInitializer.h"

namespace quillow {
namespace {

std::string TotalKey(const InventoryItem& item, const char* ending)
{
    return "Wallet_" + item.id + ending;
}
std::string GainKey(const InventoryItem& item)
{
    return TotalKey(item, "_Gain");
}
std::string UseKey(const InventoryItem& item)
{
    return TotalKey(item, "_Use");
}

void TellState(const InventoryItem& item)
{
    DataRoot* data = Root::Data();
    AnalyticsHelper::LogEvent("ItemState", {item.id, item.count, Preferences::GetInt(GainKey(item)),
                                            Preferences::GetInt(UseKey(item)), data ? data->LastLevel() + 1 : 0});
}

void Count(const InventoryItem& item, int change)
{
    if (!LogItemState::isFollowing || !item.consumable) return;
    const std::string key = change > 0 ? GainKey(item) : UseKey(item);
    Debugger::Assert(Preferences::Has(key), key + " key null");
    Preferences::SetInt(
        key, int(std::min<int64_t>(int64_t(Preferences::GetInt(key)) + std::abs(int64_t(change)), unlimitedCount)));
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
        const bool isNew = !Preferences::Has(GainKey(item)) || !Preferences::Has(UseKey(item));
        if (!Preferences::Has(GainKey(item))) Preferences::SetInt(GainKey(item), item.count);
        if (!Preferences::Has(UseKey(item))) Preferences::SetInt(UseKey(item), 0);
        if (isNew) TellState(item);
    }
    Preferences::Flush();
    return Wallet::itemChangedCallback.Subscribe(Count);
}

}  // namespace quillow
