/*
 * Keeps a stored list of the dates that the device's clock gave, and corrects those dates later.
 * The On methods keep the list in step as dates are set, copied, mended or extended. FollowDevice
 * shifts the dates when the device's clock has been set in the meantime; Move shifts them to the
 * trusted clock and empties the list. Each method loads the list anew and, if it changes it,
 * stores it whole.
 */
#include "foundation/DeviceTimes.h"

#include <algorithm>
#include <limits>

#include "engine/data/AtReset.h"
#include "foundation/CommonFunc.h"

namespace quillow {
namespace {

struct Number {
    std::string key;
    int before = 0;
    void Describe(Fields& fields)
    {
        fields("key", key);
        fields("before", before);
    }
};
// The clock and the uptime at one moment. Between two such moments, whatever the clock gained
// beyond the uptime is how far it was set.
struct Moment {
    std::string set{};          // By the device's clock,
    std::string deviceStart{};  // and by what nobody can set.
    double uptime = 0;
    static Moment Now()
    {
        return {ToText(CommonFunc::getServerTime()), DeviceClock::DeviceStart(), DeviceClock::Uptime()};
    }
    void Describe(Fields& fields)
    {
        fields("set", set);
        fields("deviceStart", deviceStart);
        fields("uptime", uptime);
    }
};
struct Dated {
    std::string key;
    // Empty when no earlier date is known; Move then only shifts the stored one.
    std::string before{};           // The date of the trusted clock that it stands for,
    std::vector<Number> numbers{};  // and what was counted by then.
    int days = 1;                   // How long what they count lasts.
    int left = all;                 // Seconds of the present date that come from that one.
    Moment at = Moment::Now();      // When it was set.
    // Stands for no limit: taking this many seconds off a date goes back some 68 years, so in Move
    // an ordinary earlier date wins.
    static constexpr int all = std::numeric_limits<int>::max();
    void Describe(Fields& fields)
    {
        fields("key", key);
        fields("before", before);
        fields("numbers", numbers);
        fields("days", days);
        fields("left", left);
        at.Describe(fields);
    }
};
struct AllDated {
    std::vector<Dated> list;
    void Describe(Fields& fields) { fields("list", list); }
    // A new entry takes the text stored now as its earlier date, so this must run before the
    // preference is overwritten. A known entry keeps its earlier date and only renews its moment.
    // The reference holds until the list changes.
    Dated& Find(const std::string& key)
    {
        const auto found = std::ranges::find(list, key, &Dated::key);
        if (found == list.end()) return list.emplace_back(Dated{key, Preferences::GetText(key)});
        found->at = Moment::Now();
        return *found;
    }
};
JsonPref<AllDated> dated("DEVICE_TIMES");
constexpr std::chrono::minutes leastJump(1);
const AtReset atReset([] { DeviceTimes::isCounting = false; });

}  // namespace

void DeviceTimes::OnSet(const std::string& key)
{
    AllDated all = dated.Get({});
    // The old entry goes even when the device's clock isn't standing in: the new date then needs
    // no correction.
    std::erase_if(all.list, [&](const Dated& date) { return date.key == key; });
    if (isCounting) all.list.push_back({key});
    dated.Set(all);
}

void DeviceTimes::OnCopy(const std::string& from, const std::string& to)
{
    AllDated all = dated.Get({});
    // Also when the source has no entry, as the target's old one no longer fits its date. Erasing
    // moves elements, so the search comes after it.
    std::erase_if(all.list, [&](const Dated& date) { return date.key == to; });
    const auto date = std::ranges::find(all.list, from, &Dated::key);
    if (date != all.list.end()) {
        Dated copy = *date;
        copy.key = to;
        all.list.push_back(copy);
    }
    dated.Set(all);
}

void DeviceTimes::OnMend(const std::string& key, TimeSpan length, const std::vector<IntPref>& numbers)
{
    if (!isCounting) return;
    AllDated all = dated.Get({});
    Dated& date = all.Find(key);
    date.days = int(std::chrono::round<std::chrono::days>(length).count());
    // Only the first mending records the numbers; at a second one they would already have begun
    // anew.
    if (!date.before.empty() && date.numbers.empty())
        for (const IntPref& number : numbers) date.numbers.push_back({number.Name(), number.Get()});
    dated.Set(all);
}

void DeviceTimes::OnExtend(const std::string& key, TimeSpan left, TimeSpan more)
{
    if (!isCounting) return;
    AllDated all = dated.Get({});
    Dated& date = all.Find(key);
    if (const auto before = ReadDate(date.before)) {
        date.before = ToText(*before + more);
        // The smallest remainder of several extensions counts, rounded up to whole seconds.
        date.left = std::min(date.left, int(std::chrono::ceil<std::chrono::seconds>(left).count()));
    }
    dated.Set(all);
}

void DeviceTimes::FollowDevice()
{
    AllDated all = dated.Get({});
    const Moment now = Moment::Now();
    for (Dated& date : all.list) {
        const auto stored = ReadDate(Preferences::GetText(date.key)), set = ReadDate(date.at.set);
        if (!stored || *stored == smallestDate || !set) continue;
        // Uptimes can be compared only within the same start of the device.
        if (date.at.deviceStart.empty() || date.at.deviceStart != now.deviceStart) continue;
        // Set at 10:00 with an uptime of 100 s and read at 12:10 with 700 s, the clock gained 130
        // minutes in 10, so the jump is 120 minutes.
        const TimeSpan jump = *ReadDate(now.set) - *set - SpanOfSeconds(now.uptime - date.at.uptime);
        // The stored text has whole seconds but the uptime has fractions, so small differences
        // mean nothing.
        if (std::chrono::abs(jump) < leastJump) continue;
        Preferences::SetText(date.key, ToText(*stored + jump));
        // The moment moves along with the date, or the next call would find the same jump and
        // apply it again.
        date.at.set = ToText(*set + jump);
    }
    dated.Set(all);
}

void DeviceTimes::Move(DateTime shown, DateTime now)
{
    for (const Dated& date : dated.Get({}).list) {
        const auto stored = ReadDate(Preferences::GetText(date.key));
        if (!stored || *stored == smallestDate) continue;
        // Set in the future, it tells that the device's clock has been set back since.
        const TimeSpan jump = now - std::max(shown, ReadDate(date.at.set).value_or(shown));
        // Dates are stored in whole seconds, and the text form would cut a fraction off rather
        // than round it.
        const DateTime moved = *stored + std::chrono::round<std::chrono::seconds>(jump);
        const auto before = ReadDate(date.before);
        // Counts midnights of local time, not spans of 24 hours: from 23:00 to 01:00 is one day.
        const auto days = before ? DayOf(ToLocalTime(moved)) - DayOf(ToLocalTime(*before)) : TimeSpan();
        // What has really begun anew stays.
        if (!before || (days >= std::chrono::days(date.days) && !date.numbers.empty())) {
            Preferences::SetText(date.key, ToText(moved));
            continue;
        }
        // The earlier date comes back, but at most the recorded seconds are taken off the shifted
        // one: with 10:00 before, 12:00 shifted and 3600 s left, it becomes 11:00.
        Preferences::SetText(date.key, ToText(std::max(*before, moved - std::chrono::seconds(date.left))));
        for (const Number& number : date.numbers) Preferences::SetInt(number.key, number.before);
    }
    // Without entries, a second call can't shift the same dates again.
    dated.Set({});
}

}  // namespace quillow
