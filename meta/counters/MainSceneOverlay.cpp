/*
 * Slides the top bar in and out and closes the stores of its two counters while others stand
 * above. The earlier state of each counter is remembered when the block begins and given back when
 * it ends.
 */
#include "meta/counters/MainSceneOverlay.h"

#include "engine/draw/UiCanvas.h"
#include "engine/motion/Tween.h"
#include "meta/counters/CoinStatus.h"
#include "meta/counters/HeartStatus.h"
#include "ui/PopupManager.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

const Registered<MainSceneOverlay> registered("MainSceneOverlay");

constexpr float hiddenY = 150;  // Above the screen.
constexpr double seconds = 0.25;

}  // namespace

void MainSceneOverlay::Describe(Fields& fields)
{
    fields("heartStatus", heartStatus);
    fields("coinStatus", coinStatus);
    fields("topUI", topUI);
    fields.Action("OnClickSetting", [] {
        SoundHelper::Play("button_click");
        PopupManager::Show("SettingPopup");
    });
}

void MainSceneOverlay::Created()
{
    created = *this;
    canvas = GetNode().Find<UiCanvas>();
}

void MainSceneOverlay::OnWillEnter(const ScreenValue&)
{
    wasHeartBlocked = wasCoinBlocked = false;
}

void MainSceneOverlay::ToggleStatusStoreBlock(bool willBlock)
{
    if (willBlock) {
        // If only coins were blocked before, the call with false opens hearts again and leaves
        // coins blocked. Calls must alternate: a second true would record the block itself as the
        // earlier state.
        wasHeartBlocked = heartStatus->WillBlockStoreButton();
        wasCoinBlocked = coinStatus->WillBlockStoreButton();
    }
    heartStatus->SetWillBlockStoreButton(willBlock || wasHeartBlocked);
    coinStatus->SetWillBlockStoreButton(willBlock || wasCoinBlocked);
}

void MainSceneOverlay::ShowTopUI(Motion motion)
{
    // Must come before the canvas is enabled: completing a running `HideTopUI` disables it.
    Tweens::Complete(*topUI);
    canvas->SetEnabled(true);
    const Tween slide = AnchoredMoveTo(*topUI, Axes::Y, 0, seconds);
    if (motion == Motion::None) slide.Complete();
}

void MainSceneOverlay::HideTopUI(Motion motion)
{
    Tweens::Complete(*topUI);
    const Tween slide =
        AnchoredMoveTo(*topUI, Axes::Y, hiddenY, seconds).OnComplete([this] { canvas->SetEnabled(false); });
    // Completing at once also runs the callback, so the canvas is disabled without a slide.
    if (motion == Motion::None) slide.Complete();
}

}  // namespace quillow
