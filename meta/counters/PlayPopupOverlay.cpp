#include "meta/counters/PlayPopupOverlay.h"

#include "engine/draw/CanvasGroup.h"
#include "engine/input/TouchArea.h"
#include "meta/counters/CoinStatus.h"
#include "meta/counters/HeartStatus.h"
#include "meta/counters/MainSceneOverlay.h"
#include "ui/CurtainManager.h"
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
    holds.clear();
    auto* main = MainSceneOverlay::Instance();
    if (!main) return;
    OverlayStatusInfo::GetWalletItemCountAndUpdateAllStatusTextUI();
    main->ToggleStatusStoreBlock(false);
}

void PlayPopupOverlay::Show()
{
    OverlayHandler::Hide();  // They may still fade.
    SetFading(false);
    OverlayHandler::Show();
}

void PlayPopupOverlay::Hide()
{
    SetFading(true);
    LateUpdate();
}

void PlayPopupOverlay::SetFading(bool on)
{
    isFading = on;
    GetNode().Find<CanvasGroup>()->alpha = 1;
    GetNode().Find<TouchDetector>()->SetEnabled(!on);
}

// After all popups of this step: one that follows brings its own dark, and the counters that it wants.
void PlayPopupOverlay::LateUpdate()
{
    if (!isFading) return;
    const float dark = PopupManager::IsChanging() ? 1 : CurtainManager::DarkLeft();
    if (dark == 0 || PopupManager::CurrentPopup()) return OverlayHandler::Hide();
    const auto* main = MainSceneOverlay::Instance();
    const bool hasSameBelow = main && main->GetNode().IsActive();  // Then nobody sees them go.
    const float light = 1 - dark;
    GetNode().Find<CanvasGroup>()->alpha = hasSameBelow ? 1 : 1 - light * light * light;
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
