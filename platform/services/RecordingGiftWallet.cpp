/*
 * Serves gifts without a real wallet: it knows one inventory item and no shop items, and writes
 * gains to ServiceRecord instead of adding them to a balance.
 */
#include <algorithm>

#include "engine/data/Preferences.h"
#include "foundation/Item.h"
#include "platform/services/GiftWallet.h"

namespace quillow {
namespace {

class RecordingGiftWallet : public GiftWallet {
    std::optional<Item> FindInventoryItem(const std::string& id) override
    {
        // in_place makes an Item that is found but has no name and no rewards, unlike nullopt.
        return id == ITEMNAME::COIN ? std::optional<Item>(std::in_place) : std::nullopt;
    }
    std::optional<Item> FindShopItem(const std::string&) override { return std::nullopt; }

    void Gain(const std::string& itemId, int count, const std::string& where) override
    {
        ServiceRecord::Add("Wallet.Gain " + itemId + " " + std::to_string(count) + " " + where);
    }
    // Preferences that `give` sets are really saved, and the result is that of the saving.
    bool Grant(const std::function<void()>& give) override { return Preferences::SaveTogether(give); }
};

}  // namespace

std::unique_ptr<GiftWallet> GiftWallet::MakeRecording()
{
    return std::make_unique<RecordingGiftWallet>();
}

}  // namespace quillow
