/*
 * Runs callbacks when their period of local time has passed. Add groups them by a key made from
 * the period, and the routine behind Start calls Check before each wait. Check measures from a day
 * kept in the preferences, which is how it notices a period that ended while the game was closed.
 */
#include "analytics/PeriodicTimer.h"

#include <fmt/format.h>

#include <map>
#include <vector>

#include "engine/data/AtReset.h"
#include "engine/data/Preferences.h"
#include "foundation/TaskManager.h"
#include "platform/PrefUtil.h"
#include "platform/Profile.h"

namespace quillow {
namespace {

struct PeriodicCondition {
    TimeSpan period;
    std::vector<std::function<void()>> callbacks;
};
std::map<std::string, PeriodicCondition> conditions;
const AtReset atReset([] { conditions.clear(); });

Task<> Run()
{
    while (true) {
        PeriodicTimer::Check();
        co_await Seconds(10, realTime);
    }
}

}  // namespace

void PeriodicTimer::Add(TimeSpan period, std::function<void()> callback)
{
    PeriodicCondition& condition = conditions[PeriodToKey(period)];
    condition.period = period;
    condition.callbacks.push_back(std::move(callback));
}

void PeriodicTimer::Start()
{
    TaskManager::StartRoutine(Run());
}

void PeriodicTimer::Check()
{
    for (const auto& [key, condition] : conditions) {
        const std::string fromKey = key + "_From";
        const DateTime now = DeviceClock::LocalNow();
        // With nothing kept yet, the midnight before the installation counts as the beginning.
        const DateTime from = PrefUtil::GetDateTime(fromKey).value_or(DayOf(Profile::InstallTime()));
        if (now - from <= condition.period) continue;
        for (const auto& callback : condition.callbacks) callback();
        // Today is kept, not the old start plus the period: after three days away, a daily
        // callback runs once, not three times.
        PrefUtil::SetDateTime(fromKey, DayOf(now));
        Preferences::Flush();
    }
}

std::string PeriodicTimer::PeriodToKey(TimeSpan period)
{
    const auto minutes = std::chrono::duration_cast<std::chrono::minutes>(period).count();
    return fmt::format("PC_{}_{}_{}", minutes / (24 * 60), minutes / 60 % 24, minutes % 60);
}

}  // namespace quillow
