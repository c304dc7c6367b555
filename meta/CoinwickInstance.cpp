/*
 * Starts the item economy and connects it with the game's life. Initialize loads the item lists,
 * opens the wallet, and sets up the gift receiver and the item log; after that, a pause or the end
 * of the app saves the wallet. GiftReceiver looks up items through the same two lookups that other
 * code uses and passes gains on to Wallet.
 */
#include "meta/CoinwickInstance.h"

#include <algorithm>

#include "foundation/Debugger.h"
#include "meta/ItemLog.h"
#include "meta/Wallet.h"
#include "platform/services/GiftWallet.h"

namespace quillow {
namespace {

// Gives a pointer into the vector, good only until that vector changes, or null for an unknown id.
// Of equal ids the first wins.
template <class T>
const T* Find(const std::vector<T>& items, std::string_view id)
{
    const auto found = std::ranges::find(items, id, &T::id);
    return found != items.end() ? &*found : nullptr;
}

// Takes what the control center gives.
class GiftReceiver : public GiftWallet {
    std::optional<Item> FindInventoryItem(const std::string& id) override
    {
        const InventoryItem* item = CoinwickInstance::GetInventoryItemByID(id);
        // A single item has no rewards; FindShopItem fills them from the bundle.
        return item ? std::optional(Item{item->name, {}}) : std::nullopt;
    }
    std::optional<Item> FindShopItem(const std::string& id) override
    {
        const ShopItem* bundle = CoinwickInstance::GetShopItemByID(id);
        if (!bundle) return std::nullopt;
        Item item{bundle->name, {}};
        for (const ShopItem::Package& reward : bundle->rewards) item.rewards.push_back({reward.itemId, reward.count});
        return item;
    }
    void Gain(const std::string& itemId, int count, const std::string& where) override
    {
        ShopItem gift;  // A bundle may hold an unlimited item.
        gift.id = itemId;
        // 5 of an item become a bundle with that item's id and one reward of 5.
        gift.rewards = {{itemId, count}};
        Wallet::Gain(gift, where);
    }
    bool Grant(const std::function<void()>& give) override { return Wallet::Grant(give); }
};

void SaveWallet()
{
    if (Wallet::IsValid()) Wallet::Save();
}

}  // namespace

const InventoryItem* CoinwickInstance::GetInventoryItemByID(std::string_view id)
{
    return Find(CoinwickScriptable::Instance().inventoryItems, id);
}

const ShopItem* CoinwickInstance::GetShopItemByID(std::string_view id)
{
    return Find(CoinwickScriptable::Instance().shopItems, id);
}

void CoinwickInstance::Initialize()
{
    Debugger::Verbose("CoinwickInstance.Initialize START");
    // Comes first, since the check and the prices below read the lists it loads.
    CoinwickScriptable::Reload();
    Debugger::Assert(
        !CoinwickScriptable::Instance().inventoryItems.empty(),
        "CoinwickScriptable리소스를 로드할 수 없습니다. Platform 가이드에 따라 생성되었는지 확인해주세요.");
    Wallet::Open();
    GiftWallet::Use<GiftReceiver>();
    for (const InventoryItem& item : CoinwickScriptable::Instance().inventoryItems)
        CoinwickLogger::SetValue(item.id, item.unitPrice);
    // The function itself is handed over, not a number, so the logger can ask for the count of the
    // moment.
    CoinwickLogger::getItemCount = Wallet::GetItemCount;
    itemLog = LogItemState::Start();
    // After Wallet::Open, so that no pause or quit reaches this object before the wallet is open.
    ApplicationEventHelper::AddListener(*this);
    Debugger::Verbose("CoinwickInstance.Initialize END");
}

void CoinwickInstance::OnAppPause(bool isPaused)
{
    // A paused app may be ended by the system without OnAppQuit, so this can be the last chance to
    // save.
    if (isPaused) SaveWallet();
}

void CoinwickInstance::OnAppQuit()
{
    SaveWallet();
}

}  // namespace quillow
