/*
 * Writes and reads dates by a form, converts between local and universal time, and answers for the
 * device's clock. Both text directions walk the form from the left with the same table of fields.
 * The clock follows the game's time when told to, else gives a stopped date, else the system's;
 * three optional values in this file decide which, and a reset clears them all.
 */
#include "foundation/DateTime.h"

#include <fmt/format.h>

#include <array>
#include <charconv>
#include <ctime>

#include "engine/data/AtReset.h"
#include "engine/scene/Routine.h"

namespace quillow {
namespace {

using namespace std::chrono;

std::optional<DateTime> stopped;
std::optional<double> stoppedUptime;
// Stored as the given date less the game time that had already passed, so adding the present game
// time gives the present date.
std::optional<DateTime> followed;  // The moment at which the game's own time began.
const AtReset atReset([] {
    stopped.reset();
    stoppedUptime.reset();
    followed.reset();
});

struct Field {
    std::string_view name;
    int value = 0;
};
// Year, month and day start at 1, so a form without them still gives a valid date: "07:30" read by
// "HH:mm" is 07:30 on the first day of year 1.
struct DateFields {
    std::array<Field, 6> all{{{"yyyy", 1}, {"MM", 1}, {"dd", 1}, {"HH"}, {"mm"}, {"ss"}}};

    // The field that the form begins with, or null when its first character stands for itself.
    // Case matters: MM is the month, mm the minute.
    Field* At(std::string_view form)
    {
        for (Field& field : all)
            if (form.starts_with(field.name)) return &field;
        return nullptr;
    }
};

std::optional<DateTime> ToDate(const DateFields& fields)
{
    // The names are bound by position, so they must keep the order of the table.
    const auto& [year, month, day, hour, minute, second] = fields.all;
    const year_month_day date(std::chrono::year(year.value), std::chrono::month(unsigned(month.value)),
                              std::chrono::day(unsigned(day.value)));
    // The calendar check refuses days such as 30 February but accepts year 0, hence the separate
    // test. Nothing tests for negative times, because ReadDate refuses a minus sign.
    if (!date.ok() || year.value < 1 || hour.value > 23 || minute.value > 59 || second.value > 59) return std::nullopt;
    return local_days(date) + hours(hour.value) + minutes(minute.value) + seconds(second.value);
}

}  // namespace

std::string ToText(DateTime date, std::string_view form)
{
    // Rounding down, not towards zero, keeps dates before 1970 on their own day with a time of day
    // that isn't negative. Fractions of a second are dropped.
    const year_month_day day(floor<days>(date));
    const hh_mm_ss time(floor<seconds>(date - floor<days>(date)));
    DateFields fields;
    // In the order of the table, too, since the loop below copies by index.
    const int values[] = {int(day.year()),           int(unsigned(day.month())),  int(unsigned(day.day())),
                          int(time.hours().count()), int(time.minutes().count()), int(time.seconds().count())};
    for (size_t i = 0; i < fields.all.size(); ++i) fields.all[i].value = values[i];

    std::string text;
    while (!form.empty()) {
        const Field* field = fields.At(form);
        // The length of the field's name is the least width: month 3 becomes "03" for MM, year 25
        // becomes "0025" for yyyy.
        if (field)
            text += fmt::format("{:0{}}", field->value, field->name.size());
        else
            text += form[0];
        form.remove_prefix(field ? field->name.size() : 1);
    }
    return text;
}

std::optional<DateTime> ReadDate(std::string_view text, std::string_view form)
{
    DateFields fields;
    while (!form.empty()) {
        Field* field = fields.At(form);
        const size_t length = field ? field->name.size() : 1;
        if (text.size() < length) return std::nullopt;
        if (field) {
            const auto end = text.data() + length;
            // The number must fill the whole width, so "7:" fails for HH. A minus sign would
            // otherwise pass as part of the number.
            if (text[0] == '-' || std::from_chars(text.data(), end, field->value).ptr != end) return std::nullopt;
        } else if (text[0] != form[0]) {
            return std::nullopt;
        }
        text.remove_prefix(length);
        form.remove_prefix(length);
    }
    // Text left over after the form is a failure as well.
    return text.empty() ? ToDate(fields) : std::nullopt;
}

// Adds the zone's offset at that very moment, daylight saving included. The milliseconds stay, as
// only the offset is looked up by whole seconds.
DateTime ToLocalTime(DateTime universal)
{
    const std::time_t seconds = floor<std::chrono::seconds>(universal).time_since_epoch().count();
    std::tm local{};
    localtime_r(&seconds, &local);
    return universal + std::chrono::seconds(local.tm_gmtoff);
}

// gmtime_r merely splits the date into fields without shifting it; mktime then takes those fields
// as local time. The fraction of a second is added back at the end.
DateTime ToUniversalTime(DateTime local)
{
    const std::time_t seconds = floor<std::chrono::seconds>(local).time_since_epoch().count();
    std::tm fields{};
    gmtime_r(&seconds, &fields);
    // Lets mktime find out whether daylight saving applied on that date.
    fields.tm_isdst = -1;
    return DateTime(std::chrono::seconds(std::mktime(&fields))) + (local - floor<std::chrono::seconds>(local));
}

std::string ToPrettyString(TimeSpan span)
{
    // Exactly one day still prints as "24:00:00"; 49 hours print as "2 days".
    if (span > days(1)) return fmt::format("{} days", duration_cast<days>(span).count());
    const hh_mm_ss time(duration_cast<seconds>(span));
    return fmt::format("{:02}:{:02}:{:02}", time.hours().count(), time.minutes().count(), time.seconds().count());
}

DateTime DeviceClock::UniversalNow()
{
    // Comes first because FollowGame leaves a stopped date in place.
    if (followed) return *followed + SpanOfSeconds(realTime.Now());
    return stopped.value_or(DateTime(floor<TimeSpan>(system_clock::now()).time_since_epoch()));
}

void DeviceClock::Stop(std::optional<DateTime> universal)
{
    stopped = universal;
    followed.reset();
}

void DeviceClock::FollowGame(DateTime universal)
{
    // At 100 s of game time, 12:00:00 is stored as 11:58:20; at 160 s the clock then reads
    // 12:01:00.
    followed = universal - SpanOfSeconds(realTime.Now());
}

double DeviceClock::Uptime()
{
    if (stoppedUptime) return *stoppedUptime;
    // Taken from the followed clock, so that both advance by the same amount between two readings.
    if (followed) return duration<double>(UniversalNow().time_since_epoch()).count();
#ifdef CLOCK_BOOTTIME
    constexpr clockid_t clock = CLOCK_BOOTTIME;
#else
    constexpr clockid_t clock = CLOCK_MONOTONIC;
#endif
    std::timespec now{};
    clock_gettime(clock, &now);
    return double(now.tv_sec) + double(now.tv_nsec) * 1e-9;
}

// A steady clock, so setting the device's date doesn't change what is measured from here.
static const steady_clock::time_point programStart = steady_clock::now();

double DeviceClock::SinceStart()
{
    return duration<double>(steady_clock::now() - programStart).count();
}

std::string DeviceClock::ElapsedText(double start)
{
    using Ticks = duration<int64_t, std::ratio<1, 10'000'000>>;
    const hh_mm_ss time(duration_cast<Ticks>(duration<double>(SinceStart() - start)));
    return fmt::format("{:02}:{:02}:{:02}.{:07}", time.hours().count(), time.minutes().count(), time.seconds().count(),
                       time.subseconds().count());
}

void DeviceClock::StopUptime(std::optional<double> seconds)
{
    stoppedUptime = seconds;
}

}  // namespace quillow
