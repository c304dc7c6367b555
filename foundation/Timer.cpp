/*
 * Keeps the end of each countdown in two places: as a shared object in memory for this run, and as
 * text in the preferences for later ones. Setting writes both, while getting asks memory first and
 * parses the text only if nothing is there. What is displayed is worked out anew from the clock at
 * each call.
 */
#include "foundation/Timer.h"

#include <fmt/format.h>

#include <array>
#include <cstdlib>
#include <map>

#include "engine/data/AtReset.h"
#include "engine/data/Preferences.h"

namespace quillow {
namespace {

constexpr std::string_view storedForm = "yyyy/MM/dd HH:mm:ss";

std::map<std::string, std::shared_ptr<Timer>> cachedTimers;  // Those set since the start.
const AtReset atReset([] { cachedTimers.clear(); });

std::string TwoDigits(int64_t number)
{
    // The sign is written apart from the digits, so that -5 becomes "-05" and not "-5".
    return fmt::format("{}{:02}", number < 0 ? "-" : "", std::abs(number));
}

std::array<int64_t, 3> Parts(const Timer& timer)
{
    const int64_t seconds = std::chrono::duration_cast<std::chrono::seconds>(timer.Span()).count();
    // 93784 seconds, a day and 02:03:04, give 2, 3 and 4. Past the end each part has its own sign:
    // -65 seconds give 0, -1 and -5.
    return {seconds / 3600 % 24, seconds / 60 % 60, seconds % 60};
}

}  // namespace

std::string Timer::Display() const
{
    const auto [hours, minutes, seconds] = Parts(*this);
    return TwoDigits(hours) + ":" + TwoDigits(minutes) + ":" + TwoDigits(seconds);
}

std::string Timer::DisplayByFormat(const std::string& format) const
{
    const auto [hours, minutes, seconds] = Parts(*this);
    return fmt::format(fmt::runtime(format), hours, minutes, seconds);
}

std::string Timer::DestTimeString() const
{
    return ToText(destTime, storedForm);
}

void TimerManager::SetTimer(const std::string& key, DateTime destTime)
{
    std::shared_ptr<Timer>& timer = cachedTimers[key];
    if (!timer) timer = std::make_shared<Timer>();
    timer->destTime = destTime;
    Preferences::SetText(key, timer->DestTimeString());
    Preferences::Flush();
}

std::shared_ptr<const Timer> TimerManager::GetTimer(const std::string& key)
{
    if (const auto found = cachedTimers.find(key); found != cachedTimers.end()) return found->second;
    const auto stored = ReadDate(Preferences::GetText(key), storedForm);
    // A timer read from text does not enter the map, so two calls return two objects, and a later
    // SetTimer changes neither.
    return stored ? std::make_shared<Timer>(Timer{*stored}) : nullptr;
}

}  // namespace quillow
