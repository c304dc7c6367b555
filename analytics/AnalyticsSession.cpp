// What analytics hears of by itself: consent, the levels played, and the end of each session.
#include <fmt/format.h>

#include "analytics/ActionEventManager.h"
#include "analytics/AnalyticsHelper.h"
#include "analytics/BackupHandler.h"
#include "engine/data/AtReset.h"
#include "engine/scene/GameLoop.h"
#include "foundation/Debugger.h"
#include "foundation/Prefs.h"
#include "foundation/TextExtension.h"
#include "platform/ApplicationEventHelper.h"
#include "platform/Platform.h"
#include "platform/Profile.h"

namespace quillow {
namespace {

constexpr int sessionTypes = VELMOR | FACEBOOK | FIREBASE;
// Set at a pause within a level and deleted when the level ends, so one that StartStageEvent still
// finds belongs to a level that never got its end.
const FloatPref marker("AnalyticsManager.STAGE_EVENT_MARKER");  // How long the level had lasted at a pause.

// Shared by the stage methods and the listener for pause and quit. BindEvents and the reset both
// put it back to these defaults.
struct State {
    float startTime = 0;  // Of game time.
    bool loggingStageEvent = false;
    int lastPlayedLevel = AnalyticsHelper::noLevel;
    bool isApplicationPaused = false;
};
State state;
std::vector<Subscription> listening;
const AtReset atReset([] {
    state = {};
    listening.clear();
});

// Counts from the last StartStageEvent, in game time rather than by the clock of the device.
float StageSeconds()
{
    return float(gameTime.Now()) - state.startTime;
}

// Level 3 gives "enter_level3" or "cleared_level3". Levels above 5 give nothing, and neither does
// noLevel, which is the highest int.
void LogFirstLevel(const char* what, int level)
{
    constexpr int lastOfTheFirst = 5;
    if (level >= 1 && level <= lastOfTheFirst) AnalyticsHelper::LogEvent(fmt::format("{}{}", what, level), {1});
}

void LogLevelName(const char* eventName)
{
    AnalyticsHelper::LogEvent(eventName, FIREBASE, EventParameters().Add("level_name", Profile::lastStageName.Get()));
}

// The counts are raised before anything is logged, so "AEO_SESS" already includes the session that
// ends. It takes the day's count as a total and keeps the highest: after a day with 4 sessions, a
// day with 3 changes nothing.
void OnEndSession()
{
    Debugger::Verbose("AnalyticsManager.OnEndSession");
    Profile::SetAccumSessionTime(Profile::AccumSessionTime());  // With the session that ends.
    Profile::accumSessionCount.Save(Profile::accumSessionCount.Get() + 1);
    Profile::SetDailySessionCount(Profile::DailySessionCount() + 1);
    // The last value is the number of steps in a second, rounded because the division may miss the
    // whole number slightly: a step of 0.02 seconds gives 50.
    AnalyticsHelper::LogEvent("session", sessionTypes,
                              {Profile::ElapseTime(), Profile::DailySessionTime(), Profile::UsedMemory(),
                               Profile::FPS(), int(std::lround(1 / GameLoop::stepSeconds))});
    ActionEventManager::SetValue("AEO_SESS", Profile::DailySessionCount());
}

// A session ends with each pause. Quitting ends one only if the program isn't paused at that time,
// or else the same session would count twice.
class AnalyticsManager : public IApplicationEventListener {
    void OnAppPause(bool isPaused) override
    {
        state.isApplicationPaused = isPaused;
        if (!isPaused) return;
        // Saved while there is still time, as a paused program may be ended without a further
        // call. The level itself goes on, and EndStageEvent deletes the marker.
        if (state.loggingStageEvent) marker.Set(StageSeconds());
        OnEndSession();
    }
    void OnAppQuit() override
    {
        if (!state.isApplicationPaused) OnEndSession();
    }
};

// Runs at the start and again whenever a prefix is set, since both properties have a prefix as
// their ending.
void SetVersions()
{
    AnalyticsHelper::SetUserProperty("iv", Profile::InstallVersion() + Profile::InstallPrefix());
    AnalyticsHelper::SetUserProperty("v", Profile::CurrentVersion() + Profile::Prefix());
}

void InitUserProperty()
{
    AnalyticsHelper::SetUserProperty("vid", Profile::VID());
    SetVersions();
}

// Each consent other than TOS_Agreed is reported as the one for targeted ads. The property keeps
// the latest answer, while the event tells of each change.
void OnChangeConsentAgreeEvent(Platform::CONSENT type, bool isAgreed)
{
    const bool isTerms = type == Platform::CONSENT::TOS_Agreed;
    AnalyticsHelper::SetUserProperty(isTerms ? "agreed_tos" : "agreed_ad_targeting", BoolText(isAgreed));
    AnalyticsHelper::LogEvent(isTerms ? "TOS_Agreed" : "Targeting_Ads_Agreed", {int(isAgreed)});
}

Task<> OnCompleteInitializeEvent(Progress progress)
{
    const double start = DeviceClock::SinceStart();
    // Without an extension set there is nothing to start and nothing to report. A failed start is
    // only logged; progress reaches 1 in either case, so that the initialization can finish.
    if (AnalyticsHelper::initAndroidExtension && !AnalyticsHelper::initAndroidExtension())
        AnalyticsHelper::LogEvent("TS_AsycTaskNotExist", {"", ""});
    Debugger::Verbose("AnalyticsManager.OnCompleteInitializeEvent: END " + DeviceClock::ElapsedText(start));
    progress(1);
    co_return;
}

// Turns plain values into unnamed parameters in the same order.
template <class T>
EventParameters Listed(const std::vector<T>& values)
{
    return std::vector<EventValue>(values.begin(), values.end());
}

}  // namespace

void AnalyticsHelper::BindEvents()
{
    // Static because the listener is handed over by reference and has to live on after this method
    // returns.
    static AnalyticsManager manager;
    state = {};
    BackupHandler::BindEvents();
    ApplicationEventHelper::AddListener(manager);
    // The subscriptions last as long as they are kept here; a reset clears them.
    listening = {
        Platform::initBAAS.Subscribe(InitUserProperty),
        Platform::onChangeConsentAgree.Subscribe(
            Platform::ConsentListener("AnalyticsManager.OnChangeConsentAgreeEvent", OnChangeConsentAgreeEvent)),
        Platform::onCompleteInitialize.Subscribe(
            Platform::CompleteListener("AnalyticsManager.OnCompleteInitializeEvent", OnCompleteInitializeEvent)),
        Profile::onSetPrefix.Subscribe(SetVersions),
        PlatformAnalytics::onEvent.Subscribe(
            [](auto& name, int types, auto& values) { LogEvent(name, types, Listed(values)); }),
        PlatformAnalytics::onNamedEvent.Subscribe([](auto& name, int types, auto& values) {
            // These values come with their names, so they are added by key instead of going
            // through Listed.
            EventParameters parameters;
            for (const auto& [key, value] : values) parameters.Add(key, value);
            LogEvent(name, types, parameters);
        }),
        PlatformAnalytics::onUserProperty.Subscribe([](auto& key, auto& value) { SetUserProperty(key, value); }),
    };
}

// Begins a level, after reporting an earlier one that was cut off. A start within a running level
// returns false and sends no start events, but still takes over: if "0008" starts before "0007"
// has ended, the next EndStageEvent reports "0008" with its own time.
bool AnalyticsHelper::StartStageEvent(const std::string& stage, int level)
{
    Debugger::Verbose(fmt::format("AnalyticsManager.StartStageEvent: {} T: {}", stage, gameTime.Now()));
    if (marker.IsSet()) {  // The program died in a pause of that level.
        // Has to run before lastStageName is saved below, as it still names the level that was cut
        // off. The -1 in place of "1" or "0" marks it as neither cleared nor failed, for example
        // "clearinfo(-1, 42.5, 0007, -1)".
        LogEvent("clearinfo", sessionTypes, {-1, marker.Get(), Profile::lastStageName.Get(), -1});
        marker.Delete();
    }
    const bool isAccepted = !state.loggingStageEvent;
    if (!isAccepted)
        Debugger::Error(
            "AnalyticsManager.StartStageEvent: exception stageEvent can only one at a time! : Profile.LastStageName "
            ": " +
            Profile::lastStageName.Get() + ",  stage : " + stage);
    state.startTime = float(gameTime.Now());
    state.loggingStageEvent = true;
    state.lastPlayedLevel = level;
    Profile::lastStageName.Save(stage);
    if (isAccepted) {
        LogFirstLevel("enter_level", level);
        LogLevelName("level_start");
    }
    return isAccepted;
}

// Reports the level that StartStageEvent began and frees the way for the next. Without a running
// level it returns false and changes nothing.
bool AnalyticsHelper::EndStageEvent(bool isCleared, int starCount, float narrowness, int level)
{
    Debugger::Debug(fmt::format("AnalyticsManager.EndStageEvent: {} T: {} Elapsed: {}", Profile::lastStageName.Get(),
                                gameTime.Now(), StageSeconds()));
    if (!state.loggingStageEvent) {
        Debugger::Error(
            "AnalyticsManager.EndStageEvent: exception AnalyticsManager.EndStageEvent::First, call startStageEvent");
        return false;
    }
    // Stars count only for a cleared level; a failed one sends -1, so that it can't be mistaken
    // for a level cleared with 0 stars.
    LogEvent(
        "clearinfo", sessionTypes,
        {isCleared ? "1" : "0", StageSeconds(), Profile::lastStageName.Get(), isCleared ? starCount : -1, narrowness});
    marker.Delete();
    state.loggingStageEvent = false;
    // A different level is only reported. The one passed in here, not the one from the start,
    // decides about "cleared_level".
    Debugger::Assert(level == state.lastPlayedLevel,
                     fmt::format("level:{} Should be lastPlayedLevel:{}!!!", level, state.lastPlayedLevel));
    if (isCleared) LogFirstLevel("cleared_level", level);
    LogLevelName("level_end");
    return true;
}

}  // namespace quillow
