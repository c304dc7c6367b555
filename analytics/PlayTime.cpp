/*
 * Counts how long the game is in front and reports it as action events. Two routines look every
 * second and read their totals through SecondsWithNow, which adds the stretch since
 * foregroundStart to what was saved. PauseWatch moves that stretch into both saved totals when the
 * player leaves and begins a new one on return. Start sets the first stretch going before it
 * launches the routines.
 */
#include "analytics/PlayTime.h"

#include <fmt/format.h>

#include <cmath>

#include "analytics/ActionEventManager.h"
#include "engine/data/AtReset.h"
#include "engine/scene/Routine.h"
#include "foundation/DateTime.h"
#include "foundation/Debugger.h"
#include "foundation/Prefs.h"
#include "foundation/TaskManager.h"
#include "platform/ApplicationEventHelper.h"
#include "platform/Profile.h"

namespace quillow {
namespace {

// Without the time that the game runs now, since its start or the player's last return.
const FloatPref accumulatedPlayTime("AEO_PTIME_Accumultated"), firstDayPlayTime("24SessionTime");
std::optional<double> foregroundStart;  // None while the player is away.
const AtReset atReset([] { foregroundStart.reset(); });

float SecondsWithNow(const FloatPref& finished)
{
    return finished.Get() + (foregroundStart ? float(realTime.Now() - *foregroundStart) : 0);
}

class PauseWatch : public IApplicationEventListener {
    void OnAppPause(bool isPaused) override
    {
        if (!isPaused) {
            foregroundStart = realTime.Now();
            return;
        }
        // Both totals must be saved before foregroundStart is reset, as SecondsWithNow reads it. A
        // second pause in a row finds none and adds nothing.
        for (const auto* finished : {&accumulatedPlayTime, &firstDayPlayTime})
            finished->Save(SecondsWithNow(*finished));
        foregroundStart.reset();
    }
};

Task<> CountPlayTime()
{
    constexpr int step = 10;  // Minutes.
    while (true) {
        // Moves in steps of ten minutes: 1500 seconds / 600 is 2.5, cut to 2, which gives 20.
        ActionEventManager::SetValue("AEO_PTIME", int(SecondsWithNow(accumulatedPlayTime) / (60 * step)) * step);
        co_await Seconds(1, realTime);
    }
}

// Each value up to the present one is an event.
Task<> CountFirstDay()
{
    ActionEvent& event = *ActionEventManager::GetActionEvent("AEO_SKAN");
    while (event.Value() < PlayTime::highestConversionValue) {
        const TimeSpan sinceInstall = DeviceClock::LocalNow() - Profile::InstallTime();
        if (sinceInstall > std::chrono::days(1))
            co_return Debugger::Verbose(fmt::format(
                "ConversionValue: {} : 24", std::chrono::duration<double, std::ratio<3600>>(sinceInstall).count()));
        const float seconds = SecondsWithNow(firstDayPlayTime);
        const int value = std::min(PlayTime::GetPlayConversionValue(seconds), PlayTime::highestConversionValue);
        // Values passed over are made up for one by one: with the event at 3 and a present value
        // of 6 it is set to 4, 5 and 6.
        for (int i = event.Value() + 1; i <= value; ++i) {
            Debugger::Verbose(fmt::format("SendConversionValue: {}, {}, {}", i, value, seconds));
            event.SetValue(i);
        }
        co_await Seconds(1, realTime);
    }
}

}  // namespace

void PlayTime::Start()
{
    // Static, because the listener has to outlive this call.
    static PauseWatch pauseWatch;
    ApplicationEventHelper::AddListener(pauseWatch);
    foregroundStart = realTime.Now();
    TaskManager::StartRoutine(CountPlayTime());
    TaskManager::StartRoutine(CountFirstDay());
}

int PlayTime::GetPlayConversionValue(float totalSeconds)
{
    // Up to 10 minutes the value is the minutes themselves. From 11 on it is a logarithm to base
    // 1.1, shifted by 14 so that the two parts meet: 11 minutes give 25.1 - 14, so 11, and 30 give
    // 35.6 - 14, so 21. Each further value then takes about a tenth more time.
    const float minutes = std::floor(totalSeconds / 60);
    return int(minutes < 11 ? minutes : std::floor(std::log(minutes) / std::log(1.1f) - 14));
}

}  // namespace quillow
