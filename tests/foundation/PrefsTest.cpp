/*
 * Checks dates as text, preferences with a type, and countdowns, which rest on both. Plain typed
 * preferences read from the store at each call, while the cached and JSON ones keep what was set
 * in memory, so later changes in the store stay unseen. Timers are held by name in TimerManager
 * and saved as text under that name.
 */
#include <doctest/doctest.h>

#include "foundation/Item.h"
#include "foundation/Prefs.h"
#include "foundation/Timer.h"

using namespace quillow;

TEST_CASE("dates are written and read in the same form everywhere")
{
    using namespace std::chrono;
    const DateTime date = local_days(2024y / March / 7) + 14h + 5min + 9s;
    CHECK(ToText(date) == "03/07/2024 14:05:09");
    // Parts of a second are cut off, not rounded: 9.9 seconds are written as 09.
    CHECK(ToText(date + 900ms, "yyyyMMddHHmmss") == "20240307140509");
    CHECK(ToText(date, "yyyy-MM-dd HH:mm:ss GMT") == "2024-03-07 14:05:09 GMT");
    CHECK(ToText(smallestDate) == "01/01/0001 00:00:00");
    CHECK(ToText(smallestDate - 1ms + 24h) == "01/01/0001 23:59:59");
    CHECK(ReadDate("2024-03-07 14:05:09", exactDateForm) == date);
    // Reading is strict: no 30th of February, no hour 24, two digits for the seconds, nothing
    // after the end, no sign and no year 0.
    for (const char* wrong : {"", "rubbish", "02/30/2024 00:00:00", "03/07/2024 24:00:00", "03/07/2024 14:05:0",
                              "03/07/2024 14:05:09 ", "-3/07/2024 14:05:09", "03/07/0000 14:05:09"})
        CHECK_FALSE(ReadDate(wrong));
    CHECK(ToUniversalTime(ToLocalTime(date)) == date);
}

TEST_CASE("typed preferences read with a default and write what others can read")
{
    const BoolPref flag("flag");
    CHECK(flag.Get(true));
    CHECK_FALSE(Preferences::Has("flag"));
    flag.Set(false);
    CHECK_FALSE(flag.Get(true));
    // A stored 2 reads as false, not as the default.
    Preferences::SetInt("flag", 2);
    CHECK_FALSE(flag.Get(true));

    const DateTime fallback = smallestDate + std::chrono::hours(5);
    const DateTimePref date("date", fallback);
    CHECK(date.Get() == fallback);
    Preferences::SetText("date", "no date");
    CHECK(date.Get() == fallback);
    const DateTime now = *ReadDate("03/07/2024 14:05:09");
    DeviceClock::Stop(ToUniversalTime(now) + std::chrono::milliseconds(700));
    date.SetNow();
    DeviceClock::Stop({});
    CHECK(date.Get() == now);
    CHECK(Preferences::GetText("date") == "03/07/2024 14:05:09");
}

TEST_CASE("cached preferences go to the store once")
{
    const CachedIntPref number("n");
    CHECK(number.Get(5) == 5);
    // The default of the first read is kept too, so 7 has no effect.
    CHECK(number.Get(7) == 5);
    number.Set(9);
    CHECK(Preferences::GetInt("n") == 9);
    // The store changes behind the cache, and 10 is seen after Clear.
    Preferences::SetInt("n", 10);
    CHECK(number.Get(0) == 9);
    CHECK(CachedStringPref("n").Get("text") == "text");
    PrefCacher::Clear();
    CHECK(number.Get(0) == 10);
}

TEST_CASE("an object is kept as JSON")
{
    JsonPref<Item> gift("gift");
    CHECK(gift.Get({"coin", 1}) == Item{"coin", 1});
    gift.Set({"heart", 2});
    CHECK(Preferences::GetText("gift") == R"({"itemName":"heart","itemCount":2})");
    CHECK(gift.Get({}) == Item{"heart", 2});
    CHECK(JsonPref<Item>("gift").Get({}) == Item{"heart", 2});
    // gift still has the heart in memory. A new JsonPref reads the text, skips the unknown field
    // and leaves the missing name empty.
    Preferences::SetText("gift", R"({"itemCount":7,"fromLater":{"a":[1]}})");
    CHECK(gift.Get({}) == Item{"heart", 2});
    CHECK(JsonPref<Item>("gift").Get({}) == Item{"", 7});
}

TEST_CASE("a countdown outlives the program")
{
    const DateTime start = *ReadDate("03/07/2024 14:05:09");
    const auto in = [&](int seconds) { DeviceClock::Stop(ToUniversalTime(start + std::chrono::seconds(seconds))); };
    TimerManager::SetTimer("t", start);
    const Timer& timer = *TimerManager::GetTimer("t");
    // 93784 seconds are 1 day, 2 hours, 3 minutes and 4 seconds, and Display leaves the day out.
    // The reference taken above must see the new time, so the timer has to be changed in place.
    TimerManager::SetTimer("t", start + std::chrono::seconds(93784));
    in(0);
    CHECK(timer.Display() == "02:03:04");
    CHECK(timer.DisplayByFormat("{0}h {1}m") == "2h 3m");
    CHECK_FALSE(timer.IsDone());
    in(93784);
    CHECK(timer.IsDone());
    // Past the end the seconds turn negative: 93784 - 93789 = -5.
    in(93789);
    CHECK(timer.Display() == "00:00:-05");
    CHECK_FALSE(TimerManager::GetTimer("none"));
    Preferences::SetText("of an earlier start", Preferences::GetText("t"));
    CHECK(TimerManager::GetTimer("of an earlier start")->destTime == timer.destTime);
}
