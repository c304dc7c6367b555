#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "platform/services/OutsideService.h"

namespace quillow {

// What gifts need of the wallet and its catalogue, which are built further up: they put themselves here.
class GiftWallet : public OutsideService<GiftWallet> {
public:
    static std::unique_ptr<GiftWallet> MakeRecording();

    struct Package {
        std::string itemId;
        int count;
    };
    struct Item {
        std::string name;  // May be empty.
        std::vector<Package> rewards;
    };
    virtual std::optional<Item> FindInventoryItem(const std::string& id) = 0;
    virtual std::optional<Item> FindShopItem(const std::string& id) = 0;  // With its rewards.

    virtual void Gain(const std::string& itemId, int count, const std::string& where) = 0;
    // Gains inside `give`, and the preferences that it sets, are saved in the same flush.
    virtual bool Grant(const std::function<void()>& give) = 0;
};

}  // namespace quillow
