#pragma once
#include <memory>
#include <string>

#include "engine/data/Handle.h"

namespace quillow {

class OverlayStatusInfo;
struct Item;

// The popup "RewardAnimPopup" shows what the player got and flies it into its counter. It closes by itself. From its
// parameter on, the counter keeps its number until then, so make that before the wallet gets the reward:
//
//  const RewardAnimPopup::Params reward(PlayPopupOverlay::Instance()->coinStatus, 100);
//  Wallet::Grant(...);
//  PopupManager::Queue("RewardAnimPopup", reward);
struct RewardAnimPopup {
    enum class RewardAnimType { NONE, HEART, COIN, ONEITEM };

    struct Params {
        Params() = default;
        // Without a counter, a single item flies to the home tab's button.
        Params(OverlayStatusInfo* status, int count, std::string spriteName = {},
               RewardAnimType type = RewardAnimType::NONE);
        Params(OverlayStatusInfo* status, const Item& reward);
        static RewardAnimType GetAnimType(const OverlayStatusInfo* status);

        RewardAnimType type = RewardAnimType::NONE;
        Handle<OverlayStatusInfo> statusInfo;
        std::shared_ptr<const void> hold;  // On its number.
        std::string itemName;              // In the wallet.
        int itemCount = 0;
        std::string itemSpriteName;
        bool waitsForPlayer = false;  // Until he claims it, nothing flies.
    };
};

}  // namespace quillow
