/*
 * Asks the player for consent: to the terms on a page chosen by country, to targeted ads, and to
 * tracking by way of the system's own alert. The pages run through ShowPages, which locks the
 * screen, waits for the answer and goes on with a replacement if there is one; Shown and Replace
 * reach it through two shared variables. The variants with a callback start the awaitable ones
 * through CallAfter, and BeginAllAsync finishes the terms before it turns to tracking.
 */
#include "ads/consent/ConsentHelper.h"

#include <fmt/format.h>

#include <cstdio>

#include "ads/consent/ConsentPage.h"
#include "ads/consent/ConsentSetting.h"
#include "analytics/AnalyticsHelper.h"
#include "engine/data/AtReset.h"
#include "engine/data/EnumName.h"
#include "engine/device/Device.h"
#include "engine/device/Screen.h"
#include "engine/scene/Node.h"
#include "foundation/Debugger.h"
#include "foundation/ScreenLock.h"
#include "foundation/TaskManager.h"
#include "foundation/TextExtension.h"
#include "platform/ApplicationUtil.h"
#include "platform/Platform.h"
#include "platform/Profile.h"
#include "platform/services/TrackingTransparency.h"

namespace quillow {
namespace {

using WindowType = ConsentHelper::WindowType;

struct Window {
    Handle<ConsentPage> page;
    WindowType type{};
} shown;
std::optional<WindowType> replacement;
const AtReset atReset([] { replacement.reset(); });

Task<> CallAfter(Task<> work, std::function<void()> callback)
{
    co_await std::move(work);
    if (callback) callback();
}

std::string TemplateOf(WindowType type)
{
    // A square screen counts as portrait.
    const char* orientation = Screen::size.x > Screen::size.y ? "_Landscape" : "_Portrait";
    switch (type) {
        case WindowType::ConsentKR:
            return std::string("ConsentKR") + orientation;
        case WindowType::ConsentEU:
            return std::string("ConsentEU") + orientation;
        case WindowType::ConsentWorld:
            return "ConsentWorld";
        case WindowType::TargetingAds:
            return "ConsentTargetingAds";
        case WindowType::ATT:
            return "ATTHelper";
    }
    return {};
}

WindowType TypeFor(const std::string& country)
{
    // Tested first, so KR gets its own page whatever IsNeedTargetingAdsAgree says.
    if (country == "KR") return WindowType::ConsentKR;
    return Platform::IsNeedTargetingAdsAgree(country) ? WindowType::ConsentEU : WindowType::ConsentWorld;
}

bool CanShowATT()
{
    constexpr std::pair firstVersion(14, 5);
    if (!ApplicationUtil::IsRuntimeIOS()) return false;
    TrackingTransparency& tracking = TrackingTransparency::Get();
    const std::string text = tracking.SystemVersion();
    Debugger::Info(fmt::format("ATT.Begin : CanShowATT:: currentiOSVersion: {}, ATTVersion: 14.5", text));
    // Stays at 0.0, and so too old, when the text cannot be read. The major number is compared
    // first: "14.4" is refused, "14.5.1" and "15" pass.
    std::pair version(0, 0);
    std::sscanf(text.c_str(), "%d.%d", &version.first, &version.second);
    if (version < firstVersion) return false;
    Debugger::Info("ATT.Begin : Current authorization status: " + EnumName(tracking.CurrentStatus()));
    return true;
}

void ShowATTAlert(std::function<void(TrackingTransparency::Status)> answer)
{
    Debugger::Info("ATT.ShowATTAlert : Requesting authorization...");
    TrackingTransparency::Get().RequestAuthorization(std::move(answer));
}

Task<> RequestTracking()
{
    const Answer<TrackingTransparency::Status> asked;
    ShowATTAlert([asked](TrackingTransparency::Status status) {
        // The reply may come on another thread, so it is handed over on the main one.
        TaskManager::ExecuteOnMainThread([=] { asked.Give(status); });
    });
    const TrackingTransparency::Status status = co_await asked.Wait();
    AnalyticsHelper::LogEvent("att_agree", {ToLower(EnumName(status))});
    // Anything but AUTHORIZED is stored as no agreement.
    Platform::SetATTAgree(status == TrackingTransparency::Status::AUTHORIZED);
}

// Returns the last one: developers may have replaced the first.
Task<WindowType> ShowPages(WindowType type)
{
    Debugger::Assert(ConsentSetting::Instance().DidFillEverything(), "ConsentWindow : Fill everything!");
    ScreenLock::Lock();
    // Taking the replacement also clears it, so it opens one page. If ConsentEU replaces ATT, the
    // result is ConsentEU.
    for (std::optional<WindowType> next = type; next; next = std::exchange(replacement, {})) {
        type = *next;
        const Handle<ConsentPage> page(ConsentPage::Open(TemplateOf(type)));
        shown = {page, type};
        co_await page->Answer();
        // Replace may have destroyed the page already.
        if (page) page->GetNode().DestroyNow();
    }
    ScreenLock::Unlock();
    co_return type;
}

}  // namespace

Task<> ConsentHelper::ShowWindow(WindowType type)
{
    // The alert follows if the last page was ATT, and its answer is not kept. BeginATTAsync calls
    // ShowPages directly instead, because it makes the request itself and would otherwise ask
    // twice.
    if (co_await ShowPages(type) == WindowType::ATT) ShowATTAlert([](TrackingTransparency::Status) {});
}

std::optional<WindowType> ConsentHelper::Shown()
{
    return shown.page ? std::optional(shown.type) : std::nullopt;
}

void ConsentHelper::Replace(WindowType type)
{
    // Without this a replacement would lie waiting and open after some later page.
    if (!shown.page) return;
    // Set before the page goes, so that ShowPages finds it when its wait ends.
    replacement = type;
    shown.page->GetNode().Destroy();
}

void ConsentHelper::Begin(std::function<void()> callback)
{
    TaskManager::StartRoutine(CallAfter(BeginAsync(), std::move(callback)));
}

Task<> ConsentHelper::BeginAsync()
{
    if (!Platform::IsTOSAgreed()) co_await ShowWindow(TypeFor(Device::Get().facts.country));
}

void ConsentHelper::ShowOptOutAdsSetting(std::function<void()> callback)
{
    TaskManager::StartRoutine(CallAfter(ShowOptOutAdsSettingAsync(), std::move(callback)));
}

Task<> ConsentHelper::ShowOptOutAdsSettingAsync()
{
    return ShowWindow(WindowType::TargetingAds);
}

void ConsentHelper::BeginATT(std::function<void()> callback)
{
    TaskManager::StartRoutine(CallAfter(BeginATTAsync(), std::move(callback)));
}

Task<> ConsentHelper::BeginATTAsync()
{
    if (!CanShowATT()) {
        Debugger::Info("ATT.BeginATT::Could not use ATT");
        co_return;
    }
    // While the installed version is still the current one, the alert comes without the page
    // before it.
    const bool isFirstRun = Profile::InstallVersion() == Profile::CurrentVersion();
    if (!isFirstRun) co_await ShowPages(WindowType::ATT);
    // ShowPages has unlocked the screen again, or was skipped, so the request needs a lock of its
    // own.
    ScreenLock::Lock();
    co_await RequestTracking();
    ScreenLock::Unlock();
}

Task<> ConsentHelper::BeginAllAsync()
{
    co_await BeginAsync();
    co_await BeginATTAsync();
}

}  // namespace quillow
