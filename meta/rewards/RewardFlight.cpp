/*
 * Sends claimed rewards to their place on the screen and keeps the counters from changing too
 * early. BorrowCounter or HideCounters prepares the overlay before rewards are given; Fly then
 * moves one card to its counter, or to the claim button if it has none, and refreshes the counter
 * on landing. They share the one PlayPopupOverlay instance and cope with its absence.
 */
#include "meta/rewards/RewardFlight.h"

#include "engine/draw/Particles.h"
#include "foundation/CommonFunc.h"
#include "foundation/Item.h"
#include "meta/counters/CoinStatus.h"
#include "meta/counters/HeartStatus.h"
#include "meta/counters/PlayPopupOverlay.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

// The counter of a reward. Null: it has none.
OverlayStatusInfo* CounterOf(const Item& reward)
{
    PlayPopupOverlay* counters = PlayPopupOverlay::Instance();
    if (!counters) return nullptr;
    if (reward.itemName == ITEMNAME::COIN) return counters->coinStatus;
    // Plain hearts get no counter here, so they fly to the button like game items.
    return reward.itemName == ITEMNAME::INFINITY_HEART ? static_cast<OverlayStatusInfo*>(counters->heartStatus)
                                                       : nullptr;
}

}  // namespace

OverlayStatusInfo* RewardFlight::BorrowCounter(const Item& reward)
{
    const bool isCoin = reward.itemName == ITEMNAME::COIN, isHeart = reward.itemName == ITEMNAME::INFINITY_HEART;
    // Decided before Show, so that a reward without a counter does not bring up the overlay.
    if (!isCoin && !isHeart) return nullptr;
    OverlayManager::Show("PlayPopupOverlay", PlayPopupOverlay::Param{isHeart, isCoin});
    OverlayStatusInfo* counter = CounterOf(reward);
    if (!counter) return nullptr;
    counter->SetWillBlockStoreButton(true);
    // Stays raised until the reward lands, when Fly or RewardAnimPopup lowers it.
    counter->IsDelayCountOnEnable = true;
    return counter;
}

void RewardFlight::HideCounters()
{
    // Comes first, as there may be no instance to ask before.
    OverlayManager::Show("PlayPopupOverlay", PlayPopupOverlay::Param());
    if (auto* counters = PlayPopupOverlay::Instance()) counters->SetIsAllStatusOn(false);
}

void RewardFlight::ShowCounters()
{
    PlayPopupOverlay* counters = PlayPopupOverlay::Instance();
    if (!counters) return;
    // The casts give both entries one type, which a braced list in a loop needs.
    for (OverlayStatusInfo* counter : {static_cast<OverlayStatusInfo*>(counters->heartStatus),
                                       static_cast<OverlayStatusInfo*>(counters->coinStatus)}) {
        counter->GetNode().SetActive(true);
        counter->SetWillBlockStoreButton(true);
    }
}

void RewardFlight::Fly(Node& card, const Item& reward) const
{
    // Held by a handle, as the overlay may go while the card is in the air. Then the sound is all
    // that remains of the landing.
    if (Handle<OverlayStatusInfo> counter = CounterOf(reward)) {
        CommonFunc::GainMove(card, counter->AnimEndPosition(), [counter, isCoin = reward.itemName == ITEMNAME::COIN] {
            SoundHelper::Play(isCoin ? "coin_get" : "all_collect");
            if (!counter) return;
            counter->IsDelayCountOnEnable = false;
            counter->GainEffect();
            if (isCoin) return CoinStatus::ChangeCountTextByWallet();
            OverlayStatusInfo::OnChangedValueWhenAnimFinished.Raise(counter->StatusStoreKey());
        });
        return;
    }
    // With neither counter nor button the card is not moved.
    if (!claimButton) return;
    // Takes a copy, because this object may be gone when the card lands. The handles in it are
    // tested only then.
    CommonFunc::GainMove(card, claimButton->Position(), [flight = *this] {
        SoundHelper::Play("all_collect");
        if (flight.claimButton) CommonFunc::GainEffect(*flight.claimButton.Get());
        if (flight.sparkles) flight.sparkles->Play();
    });
}

}  // namespace quillow
