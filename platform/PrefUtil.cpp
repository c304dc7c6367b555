/*
 * Stores flags as numbers and dates as text in one exact form, and reads dates that were written
 * by the habits of various countries. For the latter, ReadDateOfAnyCountry collects the numbers in
 * the text, decides which is the year, month and day, and hands them to ReadDate in the exact
 * form.
 */
#include "platform/PrefUtil.h"

#include <fmt/format.h>

#include <charconv>
#include <vector>

#include "engine/device/Device.h"
#include "foundation/Prefs.h"

namespace quillow {
namespace {

std::vector<int> NumbersIn(const std::string& text)
{
    std::vector<int> numbers;
    const char *at = text.data(), *end = at + text.size();
    while (at != end) {
        int number = 0;
        // The cast is needed because isdigit is undefined for negative chars, such as bytes of
        // Korean text. "3/14/2020 2:05" gives 3, 14, 2020, 2 and 5; a number too large for an int
        // gives 0.
        const char* next = std::isdigit(uint8_t(*at)) ? std::from_chars(at, end, number).ptr : at;
        if (next != at) numbers.push_back(number);
        at = next == at ? at + 1 : next;
    }
    return numbers;
}

bool HasAnyOf(const std::string& text, std::initializer_list<const char*> words)
{
    return std::any_of(words.begin(), words.end(), [&](auto* word) { return text.find(word) != text.npos; });
}

}  // namespace

bool PrefUtil::GetBool(const std::string& key, bool defaultValue)
{
    return IntPref(key).Get(defaultValue) != 0;
}

void PrefUtil::SetBool(const std::string& key, bool value)
{
    IntPref(key).Set(value);
}

std::optional<DateTime> PrefUtil::GetDateTime(const std::string& key)
{
    return ReadDate(StringPref(key).Get(), exactDateForm);
}

void PrefUtil::SetDateTime(const std::string& key, DateTime date)
{
    StringPref(key).Set(ToText(date, exactDateForm));
}

std::optional<DateTime> PrefUtil::ReadDateOfAnyCountry(const std::string& text)
{
    std::vector<int> numbers = NumbersIn(text);
    if (numbers.size() < 3 || numbers.size() > 6) return std::nullopt;
    // A time that is missing, or has no seconds, is filled up with zeros.
    numbers.resize(6);
    const int first = numbers[0], second = numbers[1], third = numbers[2], minute = numbers[4], seconds = numbers[5];
    int hour = numbers[3];
    // No day or month is above 31, so such a number must be the year.
    const bool isYearFirst = first > 31;
    // "3/4/2020" is the 4th of March on a device in the US and the 3rd of April elsewhere.
    const bool isMonthFirst = text.find('/') != text.npos && Device::Get().facts.country == "US";
    int year = isYearFirst ? first : third;
    if (year > 2400) year -= 543;  // The Buddhist calendar of Thailand.
    const int month = isYearFirst || !isMonthFirst ? second : first;
    const int day = isYearFirst ? third : isMonthFirst ? second : first;
    // A year of two digits, such as 20, is turned away here as well.
    if (year < 1970) return std::nullopt;  // Of a calendar that is not known here.
    // 2 in the afternoon becomes 14, 12 at noon stays 12, and 12 at night becomes 0 in the next
    // step.
    if (HasAnyOf(text, {"P", "p", "μμ", "μ.μ.", "오후", "午後", "下午"}) && hour < 12) hour += 12;
    if (HasAnyOf(text, {"A", "a", "πμ", "π.μ.", "오전", "午前", "上午"}) && hour == 12) hour = 0;
    return ReadDate(fmt::format("{:04}-{:02}-{:02} {:02}:{:02}:{:02}", year, month, day, hour, minute, seconds),
                    exactDateForm);
}

}  // namespace quillow
