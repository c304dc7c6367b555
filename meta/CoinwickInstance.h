#pragma once
#include <string_view>

#include "engine/data/Event.h"
#include "meta/CoinwickScriptable.h"
#include "platform/ApplicationEventHelper.h"
#include "platform/Module.h"

namespace quillow {

// The module that reads the catalogue, loads the wallet, and saves it when the player leaves.
class CoinwickInstance : public IModuleContext, public IApplicationEventListener {
public:
    // Null when the catalogue has none.
    static const InventoryItem* GetInventoryItemByID(std::string_view id);
    static const ShopItem* GetShopItemByID(std::string_view id);

    void Initialize() override;
    void OnAppPause(bool isPaused) override;
    void OnAppQuit() override;

private:
    Subscription itemLog;
};

}  // namespace quillow
