#include "foundation/Timer.h"

#include <fmt/format.h>

#include <array>
#include <cstdlib>

#include "engine/data/Preferences.h"

namespace quillow {
namespace {

constexpr std::string_view storedForm = "yyyy/MM/dd HH:mm:ss";

std::string TwoDigits(int64_t number)
{
    return fmt::format("{}{:02}", number < 0 ? "-" : "", std::abs(number));
}

std::array<int64_t, 3> Parts(const Timer& timer)
{
    const int64_t seconds = std::chrono::duration_cast<std::chrono::seconds>(timer.Span()).count();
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
    Preferences::SetText(key, Timer{destTime}.DestTimeString());
    Preferences::Flush();
}

std::optional<Timer> TimerManager::GetTimer(const std::string& key)
{
    const auto stored = ReadDate(Preferences::GetText(key), storedForm);
    if (!stored) return std::nullopt;
    return Timer{*stored};
}

}  // namespace quillow
