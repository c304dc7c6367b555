/*
 * Keeps a saved list of rewards that the player has not seen yet and queues a popup for each. The
 * methods work on the preference itself, with no second list in memory to keep in step. Order
 * counts: ForgetFirst drops the front entry, so the popups have to be ticked off as QueueAll
 * queued them.
 */
#include "meta/rewards/UnseenRewards.h"

#include <algorithm>

#include "foundation/Prefs.h"
#include "meta/counters/OverlayStatusInfo.h"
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

// Replaces what was noted before. A bomb, coins and a drill become coins, bomb, drill. There is no
// flush here, unlike in the methods that forget.
void UnseenRewards::Note(std::vector<Item> rewards)
{
    // Their counter stands above only for the first.
    std::ranges::stable_partition(rewards, [](const Item& reward) { return reward.itemName == "coin"; });
    unseen.Set({std::move(rewards)});
}

void UnseenRewards::Forget()
{
    // An empty list costs neither a write nor a flush.
    if (unseen.Get({}).rewards.empty()) return;
    unseen.Set({});
    Preferences::Flush();
}

void UnseenRewards::HideFromCounters()
{
    for (const Item& reward : unseen.Get({}).rewards) OverlayStatusInfo::ShowWithout(reward);
}

void UnseenRewards::QueueAll()
{
    // Queueing leaves the saved list as it is.
    const std::vector<Item> rewards = unseen.Get({}).rewards;
    if (rewards.empty()) return;
    OverlayManager::Show("PlayPopupOverlay", PlayPopupOverlay::Param());  // It goes with the first popup.
    for (const Item& reward : rewards) {
        RewardAnimPopup::Params param(RewardFlight::CounterOf(reward), reward);
        param.waitsForPlayer = true;
        PopupManager::Queue("RewardAnimPopup", std::move(param));
    }
}

void UnseenRewards::ForgetFirst()
{
    std::vector<Item> rewards = unseen.Get({}).rewards;
    // Erasing from an empty vector is undefined, so a call too many has to end here.
    if (rewards.empty()) return;
    rewards.erase(rewards.begin());
    unseen.Set({std::move(rewards)});
    Preferences::Flush();
}

}  // namespace quillow
