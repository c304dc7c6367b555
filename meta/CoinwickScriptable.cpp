/*
 * Turns a catalogue entry into a stock record of its own, and names the keys under which items,
 * offers and rewards are described. Lookups by id go to the catalogue for definitions and to the
 * wallet for what the player holds.
 */
#include "meta/CoinwickScriptable.h"

#include "engine/data/Log.h"
#include "foundation/Debugger.h"
#include "meta/CoinwickInstance.h"
#include "meta/Wallet.h"

namespace quillow {

std::string CountText(int count)
{
    return IsInfinite(count) ? "∞" : std::to_string(count);
}

InventoryItem::InventoryItem(const std::string& id)
{
    const InventoryItem* definition = CoinwickInstance::GetInventoryItemByID(id);
    Debugger::Assert(definition != nullptr, "Inventory Item Not Found : " + id);
    // An unknown id still gives a usable record: count 0, not hidden, and the id set below.
    if (definition)
        *this = *definition;
    else
        hidden = false;
    this->id = id;
    // Folds negative counts into one value: -1 becomes unlimitedCount.
    if (count < 0) count = unlimitedCount;
}

void InventoryItem::Describe(Fields& fields)
{
    fields("id", id);
    fields("name", name);
    fields("count", count);
    fields("consumable", consumable);
    fields("hidden", hidden);
    fields("unitPrice", unitPrice);
}

const InventoryItem* ShopItem::Package::GetItem() const
{
    return Wallet::Get(itemId);
}

void ShopItem::Package::Describe(Fields& fields)
{
    fields("itemId", itemId);
    fields("count", count);
}

bool ShopItem::IsInfinite() const
{
    if (rewards.empty()) LogError("The rewards of " + id + " are not set");
    // Later rewards have no say; an offer without rewards counts as limited.
    return !rewards.empty() && rewards.front().IsInfinite();
}

void ShopItem::Describe(Fields& fields)
{
    fields("id", id);
    fields("name", name);
    fields("description", description);
    fields("enabled", enabled);
    fields("rewards", rewards);
}

void CoinwickScriptable::Describe(Fields& fields)
{
    fields("inventoryItems", inventoryItems);
    fields("shopItems", shopItems);
}

}  // namespace quillow
