#include "meta/counters/PlayPopupOverlay.h"

#include "meta/counters/CoinStatus.h"
#include "meta/counters/HeartStatus.h"
#include "meta/counters/MainSceneOverlay.h"
#include "ui/PopupManager.h"

namespace quillow {

static const Registered<PlayPopupOverlay> registered("PlayPopupOverlay");

void PlayPopupOverlay::Describe(Fields& fields)
{
    fields("heartStatus", heartStatus);
    fields("coinStatus", coinStatus);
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
    auto* main = MainSceneOverlay::Instance();
    if (!main) return;
    OverlayStatusInfo::GetWalletItemCountAndUpdateAllStatusTextUI();
    main->ToggleStatusStoreBlock(false);
    main->OutshineDark();
}

void PlayPopupOverlay::Enabled()
{
    shown = *this;
    leaving = PopupEvent::onDidLeave.Subscribe([] { CloseWhenPopupDidLeave(OtherPopups::Keep); });
}

void PlayPopupOverlay::Disabled()
{
    shown = nullptr;
    leaving.reset();
    holds.clear();
}

void PlayPopupOverlay::SetIsAllStatusOn(bool on)
{
    if (!on) holds = {heartStatus->KeepNumber(), coinStatus->KeepNumber()};
    heartStatus->GetNode().SetActive(on && myParam.IsHeartInfoActive);
    coinStatus->GetNode().SetActive(on && myParam.IsCoinInfoActive);
    if (on) holds.clear();
}

bool PlayPopupOverlay::IsAllStatusOn() const
{
    return heartStatus->GetNode().IsActiveSelf() == myParam.IsHeartInfoActive &&
           coinStatus->GetNode().IsActiveSelf() == myParam.IsCoinInfoActive;
}

void PlayPopupOverlay::CloseWhenPopupDidLeave(OtherPopups others)
{
    if (others == OtherPopups::Keep && PopupManager::CurrentPopup()) return;
    if (shown) OverlayManager::Close("PlayPopupOverlay");
}

}  // namespace quillow
