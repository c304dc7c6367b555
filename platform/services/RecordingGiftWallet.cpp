#include <algorithm>
#include <map>
#include <nlohmann/json.hpp>

#include "engine/data/Preferences.h"
#include "platform/services/GiftWallet.h"

namespace quillow {
namespace {

using Json = nlohmann::ordered_json;

constexpr const char* inventoryKey = "wallet_inventory";

// Keeps gifts in the form in which the wallet itself is saved, so that none is lost until there is one.
class RecordingGiftWallet : public GiftWallet {
    std::optional<Item> FindInventoryItem(const std::string& id) override
    {
        static constexpr std::string_view known[] = {"coin",         "heart",      "infinity_heart", "item_drill",
                                                     "item_row",     "item_col",   "item_shuffle",   "booster_colrow",
                                                     "booster_bomb", "booster_pop"};
        const bool isKnown = std::find(std::begin(known), std::end(known), id) != std::end(known);
        return isKnown ? std::optional<Item>(std::in_place) : std::nullopt;
    }
    std::optional<Item> FindShopItem(const std::string&) override { return std::nullopt; }

    void Gain(const std::string& itemId, int count, const std::string& where) override
    {
        ServiceRecord::Add("Wallet.Gain " + itemId + " " + std::to_string(count) + " " + where);
        gained.emplace_back(itemId, count);
    }

    bool Save() override
    {
        Json inventory = Json::parse(Preferences::GetText(inventoryKey), nullptr, false);
        if (!inventory.is_array()) inventory = Json::array();
        for (const auto& [itemId, count] : std::exchange(gained, {})) {
            const auto found = std::find(inventory.begin(), inventory.end(), itemId);
            if (inventory.end() - found < 2)
                inventory.insert(inventory.end(), {itemId, count});
            else if (found[1].is_number_integer())
                found[1] = found[1].get<int64_t>() + count;
        }
        std::string text;
        for (const Json& value : inventory) text += (text.empty() ? "" : ", ") + value.dump();
        Preferences::SetText(inventoryKey, "[" + text + "]");
        return Preferences::Flush();
    }

    std::vector<std::pair<std::string, int>> gained;
};

}  // namespace

std::unique_ptr<GiftWallet> GiftWallet::MakeRecording()
{
    return std::make_unique<RecordingGiftWallet>();
}

}  // namespace quillow
