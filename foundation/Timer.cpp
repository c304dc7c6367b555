#include "foundation/Timer.h"

#include <fmt/format.h>

#include <cstdlib>

#include "engine/data/Preferences.h"

namespace quillow {
namespace {

constexpr std::string_view storedForm = "yyyy/MM/dd HH:mm:ss";

std::string TwoDigits(int64_t number)
{
    return fmt::format("{}{:02}", number < 0 ? "-" : "", std::abs(number));
}

}  // namespace

std::string Timer::Display() const
{
    const int64_t seconds = std::chrono::duration_cast<std::chrono::seconds>(Span()).count();
    return TwoDigits(seconds / 3600 % 24) + ":" + TwoDigits(seconds / 60 % 60) + ":" + TwoDigits(seconds % 60);
}

void TimerManager::SetTimer(const std::string& key, DateTime destTime)
{
    Preferences::SetText(key, ToText(destTime, storedForm));
    Preferences::Flush();
}

std::optional<Timer> TimerManager::GetTimer(const std::string& key)
{
    const auto stored = ReadDate(Preferences::GetText(key), storedForm);
    if (!stored) return std::nullopt;
    return Timer{*stored};
}

}  // namespace quillow
