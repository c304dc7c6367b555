/*
 * Writes a record for items that were used or earned. Both log calls of CoinwickLogger make a
 * CoinwickTransactionLogger, whose id ties its records together, and that one adds the stage name,
 * the worth and what is left. The stage name is kept in the preferences, while the session, the
 * values and the wallet's function live in memory and are emptied at a reset.
 */
#include "analytics/logs/CoinwickLogger.h"

#include <fmt/format.h>

#include <map>

#include "analytics/logs/LogHelper.h"
#include "engine/data/AtReset.h"
#include "foundation/Prefs.h"
#include "foundation/TextExtension.h"

namespace quillow {

static const StringPref storedStageName("COIN_WICK_STAGE_NAME_KEY");
static std::map<std::string, float> inventoryValues;
static const AtReset atReset([] {
    inventoryValues.clear();
    CoinwickStage::session.clear();
    CoinwickLogger::getItemCount = nullptr;
});

void CoinwickStage::SetStageName(const std::string& stageName)
{
    storedStageName.Save(stageName);
}

std::string CoinwickStage::StageName()
{
    return storedStageName.Get() + (session.empty() ? "" : "&" + session);
}

void CoinwickLogger::SetValue(const std::string& itemId, float value)
{
    inventoryValues[itemId] = value;
}

float CoinwickLogger::GetTotalPrice(const std::string& itemId, int count)
{
    const auto found = inventoryValues.find(itemId);
    // An item without a value is worth 0. One of 0.99 taken three times gives 2.97.
    return found == inventoryValues.end() ? 0 : found->second * float(count);
}

void CoinwickLogger::InventoryLog(CoinwickStatus status, const std::string& where, const std::string& itemId, int count)
{
    // The transaction is made for this call alone, so the record shares its id with no other.
    CoinwickTransactionLogger().SendInventoryLog(status, where, itemId, count);
}

void CoinwickLogger::ExchangeLog(const std::string& where, const std::string& useItemId, int useCount,
                                 const std::string& earnItemId, int earnCount)
{
    // One transaction for both records: their common id shows that what was used paid for what was
    // earned.
    const CoinwickTransactionLogger transaction;
    transaction.SendInventoryLog(CoinwickStatus::USE, where, useItemId, useCount);
    transaction.SendInventoryLog(CoinwickStatus::EARN, where, earnItemId, earnCount);
}

CoinwickTransactionLogger::CoinwickTransactionLogger() : transactionId(NewGuid()) {}

void CoinwickTransactionLogger::SendInventoryLog(CoinwickStatus status, const std::string& where,
                                                 const std::string& itemId, int count) const
{
    // Indexed by status, which begins at 1; the empty text fills place 0.
    static constexpr const char* statusTexts[] = {"", "Use", "Earn", "Earn_ad"};
    // Asked at the moment of sending, so it depends on the caller's order whether the change is
    // already counted in. A count below zero is sent as 0.
    const int left = CoinwickLogger::getItemCount ? CoinwickLogger::getItemCount(itemId) : 0;
    LogHelper::Log("Coinwick",
                   {transactionId, statusTexts[int(status)], ToLower(where), CoinwickStage::StageName(), itemId,
                    std::to_string(count), fmt::format("{:.2f}", CoinwickLogger::GetTotalPrice(itemId, count)),
                    std::to_string(std::max(left, 0)), "0"});
}

}  // namespace quillow
