/*
 * Shows heart and coin counters above popups. Entering with a parameter picks which of the two
 * appear and detaches them from live wallet changes; the main scene's store is blocked meanwhile.
 * Leaving ends the delay, then has the counters read the wallet again and lifts the block. The
 * static `shown` handle is set while the overlay is enabled, so that static calls can find it.
 */
#include "meta/counters/PlayPopupOverlay.h"

#include "meta/counters/CoinStatus.h"
#include "meta/counters/HeartStatus.h"
#include "meta/counters/MainSceneOverlay.h"
#include "ui/PopupManager.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {

static const Registered<PlayPopupOverlay> registered("PlayPopupOverlay");

void PlayPopupOverlay::Describe(Fields& fields)
{
    fields("heartStatus", heartStatus);
    fields("coinStatus", coinStatus);
    fields.Action("OnClickMoreCoins", [] {
        SoundHelper::Play("button_click");
        PopupManager::Show("ShopPopup");
    });
}

void PlayPopupOverlay::OnWillEnter(const ScreenValue& given)
{
    if (const auto* param = given.As<Param>()) {
        myParam = *param;
        heartStatus->GetNode().SetActive(param->IsHeartInfoActive);
        coinStatus->GetNode().SetActive(param->IsCoinInfoActive);
        heartStatus->SetIsLinkedOnWalletCallbackFromNow(false);
        coinStatus->SetIsLinkedOnWalletCallbackFromNow(false);
    }
    if (auto* main = MainSceneOverlay::Instance()) main->ToggleStatusStoreBlock(true);
}

void PlayPopupOverlay::OnDidLeave()
{
    // The flags are shared by all counters of an item, so they are cleared even without a main
    // scene, and before the wallet is read again.
    Delay(false);
    auto* main = MainSceneOverlay::Instance();
    if (!main) return;
    OverlayStatusInfo::GetWalletItemCountAndUpdateAllStatusTextUI();
    main->ToggleStatusStoreBlock(false);
}

void PlayPopupOverlay::Enabled()
{
    shown = *this;
    leaving = PopupEvent::onDidLeave.Subscribe([] { CloseWhenPopupDidLeave(OtherPopups::Keep); });
}

// Also with its scene, amid a flight: the counters of the next one wait for nothing.
void PlayPopupOverlay::Disabled()
{
    shown = nullptr;
    leaving.reset();
    Delay(false);
}

void PlayPopupOverlay::Delay(bool on)
{
    heartStatus->IsDelayCountOnEnable = coinStatus->IsDelayCountOnEnable = on;
}

void PlayPopupOverlay::SetIsAllStatusOn(bool on)
{
    // Comes before the counters are switched, because the flag has to be in place when one
    // appears.
    Delay(!on);
    heartStatus->GetNode().SetActive(on && myParam.IsHeartInfoActive);
    coinStatus->GetNode().SetActive(on && myParam.IsCoinInfoActive);
    if (on) OverlayStatusInfo::GetWalletItemCountAndUpdateAllStatusTextUI();  // What came while they were delayed.
}

bool PlayPopupOverlay::IsAllStatusOn() const
{
    // A counter that the parameter leaves out has to be hidden here: with hearts only, active
    // hearts and inactive coins give true.
    return heartStatus->GetNode().IsActiveSelf() == myParam.IsHeartInfoActive &&
           coinStatus->GetNode().IsActiveSelf() == myParam.IsCoinInfoActive;
}

void PlayPopupOverlay::CloseWhenPopupDidLeave(OtherPopups others)
{
    // `Ignore` skips this test, so the counters go even while a popup is open.
    if (others == OtherPopups::Keep && PopupManager::CurrentPopup()) return;
    if (shown) OverlayManager::Close("PlayPopupOverlay");
}

}  // namespace quillow
