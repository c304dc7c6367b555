/*
 * Sets up the main page on entering and undoes it on leaving. The tabs, the overlay with the
 * counters and the coin subscription are opened in OnWillEnter and closed in OnDidLeave, so an
 * addition to one needs its counterpart in the other.
 */
#include "shell/MainPage.h"

#include "engine/data/AtReset.h"
#include "engine/scene/GameLoop.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Layout.h"
#include "foundation/Cheat.h"
#include "foundation/Debugger.h"
#include "meta/HeartSystem.h"
#include "meta/Wallet.h"
#include "meta/counters/CoinStatus.h"
#include "ui/OverlayManager.h"
#include "ui/PopupManager.h"
#include "ui/sound/GameSound.h"

namespace quillow {
namespace {

const Registered<MainPage> registered("MainPage");

constexpr const char* counters = "MainSceneOverlay";
const AtReset atReset([] { MainPage::keepsTimeScale = nullptr; });

}  // namespace

void MainPage::Describe(Fields& fields)
{
    fields("tabSwiper", tabSwiper);
    const auto addInfiniteHeart = [](int minutes) {
        // Negative minutes are passed on as they are, which is how the second button takes time
        // off.
        return [minutes] { Wallet::Grant([&] { HeartSystem::AddInfinityHeart(minutes); }); };
    };
    Cheat::Describe(fields, "<color=red>Add30MinInfiniteHeart</color>", addInfiniteHeart(30));
    Cheat::Describe(fields, "<color=red>Minus30MinInfiniteHeart</color>", addInfiniteHeart(-30));
}

void MainPage::OnWillEnter(const ScreenValue&)
{
    Debugger::Log("MainPage.OnWillEnter");
    Layout::Resolve(GetNode());
    tabSwiper->Initialize(MainPageTabType::Home);
    OverlayManager::Show(counters);
    // The subscription holds `this`; resetting it in OnDidLeave keeps a page that was left from
    // answering the click.
    wantingCoins = CoinStatus::onClickStore.Subscribe([this] { tabSwiper->GoToTab(MainPageTabType::Shop, true); });
    // Puts the speed back to normal unless a hook is set and claims it.
    if (!keepsTimeScale || !keepsTimeScale()) GameLoop::SetTimeScale(1);
    GameSound::ChangeBgmAsMainTheme();
}

void MainPage::OnDidLeave()
{
    wantingCoins.reset();
    tabSwiper->UnInitialize();
    OverlayManager::Close(counters);
    Sound::ReleaseUnused();
}

void MainPage::OnEscape()
{
    PopupManager::Queue("ExitPopup", {}, [](const ScreenValue& answer) {
        // A popup closed without an answer counts as no.
        if (answer.Or(false)) GameLoop::RequestQuit();
    });
}

}  // namespace quillow
