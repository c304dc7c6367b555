#include "shell/MainPage.h"

#include "engine/scene/GameLoop.h"
#include "engine/ui/Layout.h"
#include "foundation/Debugger.h"
#include "ui/GameSound.h"
#include "ui/OverlayManager.h"
#include "ui/PopupManager.h"

namespace quillow {
namespace {

const Registered<MainPage> registered("MainPage");

constexpr const char* counters = "MainSceneOverlay";

}  // namespace

void MainPage::Describe(Fields& fields)
{
    fields("tabSwiper", tabSwiper);
    fields.Action("OnClickCoinPlus", [this] { tabSwiper->GoToTab(MainPageTabType::Shop, true); });
}

void MainPage::OnWillEnter(const ScreenValue&)
{
    Debugger::Log("MainPage.OnWillEnter");
    Layout::Resolve(GetNode());
    tabSwiper->Initialize(MainPageTabType::Home);
    OverlayManager::Show(counters);
    GameLoop::SetTimeScale(1);
    GameSound::ChangeBgmAsMainTheme();
}

void MainPage::OnDidLeave()
{
    tabSwiper->UnInitialize();
    OverlayManager::Close(counters);
}

void MainPage::OnEscape()
{
    PopupManager::Queue("ExitPopup", {}, [](const ScreenValue& answer) {
        if (answer.Or(false)) GameLoop::RequestQuit();
    });
}

}  // namespace quillow
