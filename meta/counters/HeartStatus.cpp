/*
 * Shows the lives and their countdown, drawn again each second by a routine that starts when the
 * counter is enabled. A change of hearts in `Wallet` restarts that routine, so the new state
 * needn't wait for the next second. While `IsDelayCountOnEnable` holds, the number is left to the
 * icons that fly in, though the time goes on.
 */
#include "meta/counters/HeartStatus.h"

#include "engine/ui/Label.h"
#include "foundation/Item.h"
#include "meta/HeartStorePopup.h"
#include "meta/HeartSystem.h"
#include "meta/Wallet.h"
#include "ui/PopupManager.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

const Registered<HeartStatus> registered("HeartStatus");

// A text like 29:59 has five letters and sits at `shortTimeX`; 1:29:59 has seven and needs
// `longTimeX`.
constexpr size_t minutesAndSeconds = 5;              // Letters.
constexpr float shortTimeX = 28.5f, longTimeX = 39;  // Clear of the heart.

}  // namespace

void HeartStatus::Describe(Fields& fields)
{
    OverlayStatusInfo::Describe(fields);
    fields("heartTime", heartTime);
    fields("infinityTime", infinityTime);
    fields("infinityHeart", infinityHeart);
    fields.Action("OnClickHeartPlus", [this] { OnClickHeartPlus(); });
}

void HeartStatus::Enabled()
{
    OverlayStatusInfo::Enabled();
    // This `changing` belongs to `HeartStatus`; the base keeps another of the same name for
    // `PlayerState::onGranted`.
    changing = Wallet::itemChangedCallback.Subscribe([this](const InventoryItem& item, int) {
        if (!IsDelayCountOnEnable && (item.id == ITEMNAME::HEART || item.id == ITEMNAME::INFINITY_HEART))
            RestartToCountHeartTime();
    });
    RestartToCountHeartTime();
}

void HeartStatus::Disabled()
{
    changing.reset();
    OverlayStatusInfo::Disabled();
}

void HeartStatus::ReadWallet()
{
    // The base writes the plain count first; `ShowLives` then decides whether the number or the
    // unlimited heart is seen.
    OverlayStatusInfo::ReadWallet();
    ShowLives();
}

void HeartStatus::RestartToCountHeartTime()
{
    // Without the stop, each restart would leave one more endless loop running.
    showing.Stop();
    showing = StartRoutine(CoShowLives());
}

Task<> HeartStatus::CoShowLives()
{
    while (!Wallet::IsValid()) co_await NextFrame(endOfFrame);
    while (true) {
        ShowLives();
        co_await Seconds(1);
    }
}

void HeartStatus::ShowLives()
{
    const bool isInfinity = HeartSystem::IsInfinityHeart();
    // Returning here leaves the old picture whole. Once the unlimited heart is shown, its time is
    // kept up to date even during a delay.
    if (isInfinity && IsDelayCountOnEnable && !infinityHeart->IsActiveSelf()) return;  // They are on their way here.
    const std::string time = HeartSystem::GetHeartTime();
    txtCount->GetNode().SetActive(!isInfinity);
    infinityHeart->SetActive(isInfinity);
    heartTime->GetNode().SetActive(!isInfinity);
    infinityTime->GetNode().SetActive(isInfinity);
    (isInfinity ? infinityTime : heartTime)->text = time;
    infinityTime->GetNode().Rect()->SetAnchoredPosition({time.size() > minutesAndSeconds ? longTimeX : shortTimeX, 0});
    if (!isInfinity && !IsDelayCountOnEnable) SetTextCount(HeartSystem::GetHeartCount());
    plusIcon->SetActive(!HeartSystem::IsMax() && !isInfinity);
    // Comes last because the place of the text depends on whether `plusIcon` is active.
    CentreText();
}

void HeartStatus::OnClickHeartPlus()
{
    if (WillBlockStoreButton()) return;
    SoundHelper::Play("button_click");
    PopupManager::Show("HeartStorePopup", HeartStorePopup::Param{HeartStorePopup::FREE_HEART_TYPE::VIDEO});
}

Vector3 HeartStatus::AnimEndPosition() const
{
    // The base treats `txtCount` as optional, but here the template must have it.
    return txtCount->GetNode().Position();
}

Task<> HeartStatus::Move1HeartIntoStatus(Vector3 startPos, Vector3 startScale)
{
    return MoveToStatusAsync({.startSoundClipName = "coin",
                              .endSoundClipName = "coin_get",
                              .startPos = startPos,
                              .startScale = startScale == Vector3() ? Vector3{1, 1, 1} : startScale});
}

}  // namespace quillow
