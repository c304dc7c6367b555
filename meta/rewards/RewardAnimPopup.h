#pragma once
#include <string>

#include "engine/data/Handle.h"

namespace quillow {

class OverlayStatusInfo;
struct Item;

// The popup "RewardAnimPopup" shows what the player got and flies it into its counter. It closes by itself. The wallet
// has the reward already, so open it after `Wallet::Grant`:
//
//  PopupManager::Queue("RewardAnimPopup", RewardAnimPopup::Params(PlayPopupOverlay::Instance()->coinStatus, 100));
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
        int itemCount = 0;
        std::string itemSpriteName;
    };
};

}  // namespace quillow
