#include "meta/rewards/UnseenRewards.h"

#include <algorithm>

#include "foundation/Prefs.h"
#include "meta/counters/PlayPopupOverlay.h"
#include "meta/rewards/RewardAnimPopup.h"
#include "meta/rewards/RewardFlight.h"
#include "ui/PopupManager.h"

namespace quillow {
namespace {

struct Unseen {
    std::vector<Item> rewards;
    void Describe(Fields& fields) { fields("rewards", rewards); }
};

JsonPref<Unseen> unseen("REWARDS_UNSEEN");

}  // namespace

void UnseenRewards::Note(const std::vector<Item>& rewards)
{
    unseen.Set({rewards});
}

void UnseenRewards::Forget()
{
    if (unseen.Get({}).rewards.empty()) return;
    unseen.Set({});
    Preferences::Flush();
}

void UnseenRewards::QueueAll()
{
    std::vector<Item> rewards = unseen.Get({}).rewards;
    if (rewards.empty()) return;
    std::ranges::stable_partition(rewards, [](const Item& reward) { return reward.itemName == "coin"; });
    OverlayManager::Show("PlayPopupOverlay", PlayPopupOverlay::Param());  // It goes with the first popup.
    for (const Item& reward : rewards) {
        RewardAnimPopup::Params param(RewardFlight::CounterOf(reward), reward);
        param.waitsForPlayer = true;
        PopupManager::Queue("RewardAnimPopup", std::move(param));
    }
}

}  // namespace quillow
