// The catalogue: which items there are, and which bundles of them the offers give.
#pragma once
#include <limits>
#include <string>
#include <vector>

#include "foundation/SingletonScriptable.h"

namespace quillow {

// Unlimited counts are this one and all below 0.
inline constexpr int unlimitedCount = std::numeric_limits<int>::max();
constexpr bool IsInfinite(int count)
{
    return count < 0 || count == unlimitedCount;
}
std::string CountText(int count);  // As players read it.

// A kind of item, and the player's stock of it.
struct InventoryItem {
    InventoryItem() = default;
    explicit InventoryItem(const std::string& id);  // As the catalogue has it.

    bool IsInfinite() const { return quillow::IsInfinite(count); }
    void Describe(Fields& fields);

    std::string id, name;
    int count = 0;            // In the catalogue: what a new player has.
    bool consumable = false;  // Stands in every wallet from the start.
    bool hidden = true;
    float unitPrice = 0;  // What one is worth, for analytics.
};

struct ShopItem {
    struct Package {
        bool IsInfinite() const { return quillow::IsInfinite(count); }
        const InventoryItem* GetItem() const;  // What the player has of it; null: never had any.
        void Describe(Fields& fields);

        std::string itemId;
        int count = 0;
    };

    bool IsInfinite() const;  // Its first reward.
    void Describe(Fields& fields);

    std::string id, name, description;
    bool enabled = true;
    std::vector<Package> rewards;
};

struct CoinwickScriptable : SingletonScriptable<CoinwickScriptable> {
    static constexpr auto path = "CoinwickScriptable";
    void Describe(Fields& fields);

    std::vector<InventoryItem> inventoryItems;
    std::vector<ShopItem> shopItems;
};

}  // namespace quillow
