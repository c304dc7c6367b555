/*
 * Compares the installed version, the store's version and a server's suggestions to decide whether
 * an update should be offered. Initialize starts a routine that waits for a network and then runs
 * Check, which asks both sources side by side, lets Choose pick one suggestion, runs the waiting
 * callbacks and logs the outcome. The result lives in one static state that the queries read. If
 * the check fails or runs out of time before it has chosen, isProgressing stays true: no update is
 * reported and queued callbacks are not run.
 */
#include "ads/update/StoreUpdateChecker.h"

#include <fmt/format.h>

#include <algorithm>

#include "ads/update/AppUpdateHelper.h"
#include "ads/update/VersionSources.h"
#include "analytics/AnalyticsHelper.h"
#include "engine/data/AtReset.h"
#include "engine/data/EnumName.h"
#include "engine/device/Device.h"
#include "foundation/Configuration.h"
#include "foundation/Debugger.h"
#include "foundation/Prefs.h"
#include "foundation/TaskManager.h"
#include "foundation/TextExtension.h"
#include "platform/Profile.h"

namespace quillow {
namespace {

using Suggestion = StoreUpdateChecker::Suggestion;

const StringPref lastVersion("storeupdate_lastversion");  // Installed when an update could not wait.

struct State {
    // True from the beginning, so a question before Initialize is told of no update and a callback
    // is queued.
    bool isProgressing = true;  // For good when the check has failed.
    bool isDisabled = false;
    Suggestion suggestion;
    std::vector<std::function<void(const Suggestion&)>> callbacks;
};
State state;
const AtReset atReset([] { state = {}; });

Suggestion Choose(std::vector<VersionSuggestion> all, const TovVersion& local, const TovVersion& store)
{
    const bool isStoreIgnored = Profile::IsEnableCheat();
    if (isStoreIgnored) Debugger::Verbose("StoreUpdateChecker IsCheat!! Store version ignored.");
    // Keeps what is newer than the installed version and already in the store. With 100 installed
    // and 120 in the store, suggestions for 100 and 130 go, while 110 and 120 stay. In cheat mode
    // 130 stays, too.
    std::erase_if(all, [&](const VersionSuggestion& each) {
        // Throws when the version text is malformed. That leaves Check as well, so one such
        // suggestion ends the check for the whole list.
        const TovVersion target = each.TargetVersion();
        return target <= local || (!isStoreIgnored && target > store);
    });
    // Priority counts before version: a Recommended 110 beats a Minor 120, and the higher version
    // decides only between equals.
    const auto best = std::max_element(all.begin(), all.end(), [](auto& a, auto& b) {
        if (a.GetPriority() != b.GetPriority()) return a.GetPriority() < b.GetPriority();
        return a.TargetVersion() < b.TargetVersion();
    });
    return best != all.end() ? Suggestion(*best) : std::nullopt;
}

}  // namespace

void StoreUpdateChecker::Initialize()
{
    state.isProgressing = true;
    // With the automatic start turned off, the check does not begin here and isProgressing stays
    // true.
    if (Configuration::Get("storeupdatechecker_autoinit", true)) TaskManager::StartRoutine(InitializeAsync());
}

Task<> StoreUpdateChecker::InitializeAsync()
{
    constexpr float defaultTimeout = 5;  // Seconds.
    while (!Device::Get().facts.hasNetwork) co_await NextFrame();
    // Read once there is a network, so waiting for one takes nothing from the time allowed. Unset,
    // zero or negative values give the default of 5 seconds.
    const float timeout = Configuration::Get("StoreupdateTimeoutSeconds", -1.0f);
    try {
        co_await Check(timeout > 0 ? timeout : defaultTimeout);
    } catch (const std::exception& error) {
        // Ends the error here, as nobody awaits this routine when Initialize starts it.
        Debugger::Error(std::string("StoreUpdateChecker Exception: ") + error.what());
    }
}

Task<> StoreUpdateChecker::Check(double timeout)
{
    const double end = gameTime.Now() + timeout;
    const TovVersion local = VersionSources::Local();
    Task<TovVersion> asking = VersionSources::InStore();
    Task<std::vector<VersionSuggestion>> fetching = VersionSources::Suggestions();
    // Both are started before either is waited for, so they share one deadline. Polling them,
    // instead of awaiting one after the other, is what lets the loop give up in time.
    asking.Start();
    fetching.Start();
    while (!asking.IsDone() || !fetching.IsDone()) {
        if (gameTime.Now() >= end) co_return Debugger::Verbose("StoreUpdateChecker Exception: out of time");
        co_await NextFrame();
    }
    const TovVersion store = asking.Result();
    const std::vector<VersionSuggestion> offered = fetching.Result();
    std::string texts;
    for (const VersionSuggestion& each : offered) texts += (texts.empty() ? "" : " | ") + each.ToString();
    Debugger::Verbose("StoreUpdateChecker.Initialize After: request: " + texts);
    state.suggestion = Choose(offered, local, store);
    Debugger::Verbose(
        fmt::format("StoreUpdateChecker.Initialize After: localVersion: {}, storeVersion: {}, "
                    "VersionSuggestion: {}",
                    local.ToString(), store.ToString(), state.suggestion ? state.suggestion->ToString() : ""));
    // Cleared before the callbacks run, so that one which asks IsNeedUpdate gets the real answer
    // and one which calls AddCallback is served at once. The list is emptied first, too, so
    // nothing changes it during the loop.
    state.isProgressing = false;
    for (const auto& callback : std::exchange(state.callbacks, {})) callback(state.suggestion);
    SendLog(local, store);
}

void StoreUpdateChecker::SendLog(const TovVersion& local, const TovVersion& store)
{
    // Without a suggestion a default one fills the log, with priority 0 and no message.
    const VersionSuggestion suggestion = state.suggestion.value_or(VersionSuggestion());
    const std::string& version = Device::Get().facts.appVersion;
    AnalyticsHelper::LogEvent(
        "storeupdate_custom",
        {std::string("isNeeded : ") + BoolText(IsNeedUpdate()),
         std::string("isTimeOut : ") + BoolText(state.isProgressing), "localVer : " + local.ToString(),
         "storeVer : " + store.ToString(), "suggestVer : " + suggestion.TargetVersion().ToString(),
         "suggestPriority : " + EnumName(suggestion.GetPriority()), "suggestMsg : " + suggestion.message.value_or("")});
    // Looks at the mark of an earlier start before a new one is set below; the other way round it
    // would compare the version with itself. If 1.0 was marked and 1.1 runs now, this logs true;
    // if 1.0 still runs, it logs false, and the mark is set again while the update is still
    // urgent.
    if (lastVersion.IsSet()) {
        const bool isUpdated = lastVersion.Get() != version;
        AnalyticsHelper::LogEvent("storeupdate_didupdated", {BoolText(isUpdated), version});
        lastVersion.Delete();
    }
    if (suggestion.GetPriority() == UpdatePriority::MustImmediately) lastVersion.Set(version);
}

bool StoreUpdateChecker::IsNeedUpdate()
{
    return !state.isProgressing && state.suggestion && !state.isDisabled;
}

bool StoreUpdateChecker::IsNeedUpdateOnce()
{
    // Read before the switch is thrown, or the answer would be false each time. The switch is
    // thrown even when the check is still running, and a later success does not undo it.
    const bool isNeeded = IsNeedUpdate();
    DisableStoreUpdate();
    return isNeeded;
}

Task<bool> StoreUpdateChecker::IsNeedUpdateAsync(float timeOutSeconds)
{
    // If the time runs out first, isProgressing is still true and the answer is therefore false.
    const double end = gameTime.Now() + timeOutSeconds;
    while (state.isProgressing && gameTime.Now() < end) co_await NextFrame();
    co_return IsNeedUpdate();
}

Task<bool> StoreUpdateChecker::IsStoreUpdated(std::function<void(bool)> callback)
{
    const bool isNeeded = co_await IsNeedUpdateAsync();
    if (callback) callback(isNeeded);
    co_return isNeeded;
}

void StoreUpdateChecker::DisableStoreUpdate()
{
    state.isDisabled = true;
}

const Suggestion& StoreUpdateChecker::GetVersionSuggestion()
{
    return state.suggestion;
}

void StoreUpdateChecker::AddCallback(std::function<void(const Suggestion&)> callback)
{
    // The callback must be ready for an empty suggestion, which it gets when there is nothing to
    // update to.
    if (!state.isProgressing) return callback(state.suggestion);
    state.callbacks.push_back(std::move(callback));
}

// For testers, a suggestion whose message is "AndroidAPILevel:21" stands for a phone of that level.
bool StoreUpdateChecker::IsAvailableSystemUpdatePopup()
{
    constexpr int leastLevel = 21;
    if (!Profile::IsEnableCheat()) return Device::Get().facts.systemVersion >= leastLevel;
    const std::string message = state.suggestion ? state.suggestion->message.value_or("") : "";
    // For "AndroidAPILevel:21" the last colon is at 15, so "21" is read and the answer is true; 19
    // would give false. Without a colon, npos + 1 wraps to 0 and the whole message is read.
    const int level = ReadInt(message.substr(message.rfind(':') + 1)).value_or(0);
    return message.starts_with("AndroidAPILevel") && level >= leastLevel;
}

void StoreUpdateChecker::ShowSystemUpdatePopup()
{
    // IsNeedUpdate is true only when there is a suggestion, which is what allows the access to it
    // here.
    if (IsNeedUpdate()) TaskManager::StartRoutine(ShowManually(state.suggestion->GetPriority()));
}

Task<> StoreUpdateChecker::ShowManually(UpdatePriority priority)
{
    if (!IsNeedUpdate()) co_return;
    Debugger::Verbose("GoogleSystemUpdatePopupHandler.ShowManually : " + EnumName(priority));
    co_await AppUpdateHelper::StartUpdate(priority);
}

}  // namespace quillow
