/*
 * Checks which reminders the phone gets for a player who goes away, and at what moment. The
 * fixture stops the clock just before a new month, fills up the lives and turns the pending
 * notifications into one line of text. The tests change the player's state, call RegisterAlarm
 * again and compare the result, so a call left over from an earlier registration would show up.
 */
#include <doctest/doctest.h>

#include "foundation/Root.h"
#include "meta/GameAlarm.h"
#include "meta/HeartSystem.h"
#include "meta/daily/DailyReward.h"
#include "platform/net/ServerTime.h"
#include "tests/meta/WalletFixture.h"

using namespace quillow;

namespace {

struct Away : WalletPhone {
    Away()
    {
        Root::SetPostfix("MASTER");
        // A minute before local midnight: the reminder for a life that is 30 minutes away falls on
        // the 1st at 00:29.
        DeviceClock::Stop(ToUniversalTime(*ReadDate("01/31/2025 23:59:00")));
        Wallet::Gain("heart", HeartSystem::MaxHeartCount, "test");
    }
    ~Away() { DeviceClock::Stop({}); }

    std::string Calls() const
    {
        std::vector<std::string> times;
        for (const auto& [number, call] : device.Notifications()) {
            const auto time = std::chrono::floor<TimeSpan>(call.time.time_since_epoch());
            times.push_back(ToText(ToLocalTime(DateTime(time)), "dd-HH:mm "));
        }
        // The day comes first in each text, so sorting the strings sorts by time as long as the
        // calls stay within one month.
        std::ranges::sort(times);
        std::string all;
        for (const std::string& time : times) all += time;
        return all;
    }
};

}  // namespace

TEST_CASE_FIXTURE(Away, "the phone calls players back on the next days, as long as they allow it")
{
    constexpr const char* days = "01-11:00 02-11:00 03-11:00 03-18:00 05-11:00 07-11:00 07-18:00 ";
    GameAlarm::RegisterAlarm();
    CHECK(Calls() == days);
    GameAlarm::RegisterAlarm();
    CHECK(Calls() == days);

    HeartSystem::StartLevel(*Root::Data());  // Who never comes back to it loses the life.
    GameAlarm::RegisterAlarm();
    CHECK(Calls() == std::string("01-00:29 ") + days);
    HeartSystem::FinishLevel(*Root::Data(), HeartSystem::LevelEnd::KeepsLife);

    Wallet::Use("heart", 2, "test");
    GameAlarm::RegisterAlarm();
    // The seven calls of the plain schedule and one more for the lives.
    CHECK(device.Notifications().size() == 8);
    HeartSystem::AddInfinityHeart(60);  // Meanwhile nobody waits for lives.
    GameAlarm::RegisterAlarm();
    CHECK(Calls() == days);

    for (size_t i = 0; i < DailyReward::OpenLevel; ++i) Root::Data()->levelData[i].Record().isClear = true;
    GameAlarm::RegisterAlarm();  // A daily reward waits.
    CHECK(Calls() == "01-11:00 01-18:00 02-11:00 03-11:00 03-18:00 05-11:00 07-11:00 07-18:00 ");

    Root::Data()->options.Record().notice = false;
    GameAlarm::RegisterAlarm();
    CHECK(Calls() == "");
}

TEST_CASE_FIXTURE(Away, "lives are called full when they are, also in the night in which the clocks go back")
{
    setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
    tzset();
    // The clocks go back at 01:00 universal time. The rounds run at 23:10, 00:10, 01:10 and 02:10
    // universal time, which is 01:10, 02:10, 02:10 again and 03:10 on the wall.
    for (int hour = -1; hour < 3; ++hour) {
        CAPTURE(hour);
        DeviceClock::Stop(*ReadDate("10/26/2025 00:10:00") + std::chrono::hours(hour));
        Wallet::Gain("heart", HeartSystem::LeftHeartSpace(), "test");
        Wallet::Use("heart", 1, "test");
        GameAlarm::RegisterAlarm();
        // The wait is a difference of two server times, so it can be added to the device's
        // universal time without regard to any offset between the two clocks.
        const TimeSpan left = HeartSystem::GetHeartFullTime() - ServerTime::GetServerTime();
        const TimeSpan full = DeviceClock::UniversalNow().time_since_epoch() + left;
        CHECK(std::ranges::count(device.Notifications(), full,
                                 [](const auto& call) { return call.second.time.time_since_epoch(); }) == 1);
    }
}
