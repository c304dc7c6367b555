// Dates with a time of day. A date does not know whether it is local or universal time; its user does.
#pragma once
#include <chrono>
#include <optional>
#include <string>
#include <string_view>

namespace quillow {

using TimeSpan = std::chrono::milliseconds;
using DateTime = std::chrono::local_time<TimeSpan>;

inline constexpr DateTime smallestDate = std::chrono::local_days(std::chrono::year(1) / 1 / 1);

// Forms are made of yyyy, MM, dd, HH, mm and ss; all else stands for itself. They are the same in every country.
inline constexpr std::string_view generalDateForm = "MM/dd/yyyy HH:mm:ss";
inline constexpr std::string_view exactDateForm = "yyyy-MM-dd HH:mm:ss";

std::string ToText(DateTime date, std::string_view form = generalDateForm);
std::optional<DateTime> ReadDate(std::string_view text, std::string_view form = generalDateForm);

DateTime ToLocalTime(DateTime universal);
DateTime ToUniversalTime(DateTime local);
inline DateTime DayOf(DateTime date)  // Its midnight.
{
    return std::chrono::floor<std::chrono::days>(date);
}
inline TimeSpan SpanOfSeconds(double seconds)
{
    return std::chrono::round<TimeSpan>(std::chrono::duration<double>(seconds));
}

std::string ToPrettyString(TimeSpan span);  // "01:05:03", or "2 days" above one.

// The device's clock, which players can set as they like.
class DeviceClock {
public:
    static DateTime UniversalNow();
    static DateTime LocalNow() { return ToLocalTime(UniversalNow()); }
    static void Stop(std::optional<DateTime> universal);  // For tests; without a date it goes again.
    // For scripts: from that moment on, the clock and the uptime go on with the steps of the game. Set anew, both jump.
    static void FollowGame(DateTime universal);

    // Seconds that nobody can set. They also pass while the phone sleeps.
    static double Uptime();
    static void StopUptime(std::optional<double> seconds);
    static double SinceStart();                    // Of the program. No script or test sets it.
    static std::string ElapsedText(double start);  // From such a moment until now, for the log: "00:00:01.5000000".
};

}  // namespace quillow
