// The device's clock is wrong, the servers know the time, and the network comes and goes.
#include <doctest/doctest.h>
#include <fmt/format.h>

#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/scene/GameLoop.h"
#include "foundation/CommonFunc.h"
#include "meta/HeartSystem.h"
#include "meta/daily/DailyMission.h"
#include "meta/daily/DailySpin.h"
#include "meta/gifts/WelcomeBack.h"
#include "meta/offers/LuckyBundle.h"
#include "tests/shell/SessionFixture.h"

using namespace quillow;

namespace {

struct WrongClock : SessionFixture {
    // At noon, by the true time.
    void Begin(double hoursAhead, const std::string& network, int minutesLater = 0)
    {
        Start(
            fmt::format("clock 2026-03-02 12:{:02}:00\nwrong-clock {}\nnetwork {}", minutesLater, hoursAhead, network));
        Do("cleared 40\npage MainPage\nframes 5");
    }
    void Connect(std::initializer_list<const char*> networks)
    {
        for (const char* network : networks) Do("network " + std::string(network) + "\nframes 300");
    }
    static int UnlimitedSeconds()
    {
        int minutes = 0, seconds = 0;
        std::sscanf(HeartSystem::GetHeartTime().c_str(), "%d:%d", &minutes, &seconds);
        return HeartSystem::IsInfinityHeart() ? minutes * 60 + seconds : 0;
    }
    static bool IsNear(double value, double expected) { return std::abs(value - expected) <= 3; }
};

}  // namespace

TEST_CASE_FIXTURE(WrongClock, "what runs keeps its time, whatever the network and the device's clock do")
{
    constexpr double minute = 60, day = 24 * 60 * minute;
    for (const double hoursAhead : {-3.0, -1.0, -40.0 / 60, 30.0}) {
        for (const char* start : {"on", "off"}) {
            CAPTURE(hoursAhead);
            CAPTURE(start);
            RemoveSaved();
            Begin(hoursAhead, start);
            const auto luckyLeft = [] { return std::chrono::duration<double>(LuckyBundle::GetLeftTime()).count(); };
            Wallet::Use("heart", 5, "test");
            Wallet::Gain("infinity_heart", 59, "test");
            CommonFunc::SetTime("LUCKYBUNDLE_ACTIVE_TIME_KEY", CommonFunc::getServerTime() + std::chrono::days(1));
            REQUIRE(DailySpin::IsDailySpin());
            DailySpin::UseDailySpin();
            Do("frames 60");  // Its first second counts the next life.

            Connect({"off", "on", "off", "on"});
            CHECK(IsNear(UnlimitedSeconds(), 59 * minute - 21));
            CHECK(IsNear(HeartSystem::RemainSecond(), 30 * minute - 21));
            CHECK(HeartSystem::HeartCount() == 0);
            CHECK(IsNear(luckyLeft(), day - 21));
            CHECK((DailySpin::IsDailySpin() && !DailySpin::IsFreeSpin()));
        }
    }
}

TEST_CASE_FIXTURE(WrongClock, "the phone calls by its own clock when lives are full, and once the gift is due")
{
    for (const double hoursAhead : {-30.0, 30.0}) {
        CAPTURE(hoursAhead);
        RemoveSaved();
        Begin(hoursAhead, "on");
        Wallet::Use("heart", 1, "test");  // Another one is at stake.
        GameLoop::RaisePause(true);
        const auto hoursUntil = [](const char* text) {
            for (const auto& [number, call] : Device::Get().Notifications())
                if (call.text.starts_with(text))
                    return std::chrono::duration<double, std::ratio<3600>>(
                               call.time.time_since_epoch() - DeviceClock::UniversalNow().time_since_epoch())
                        .count();
            return 0.0;
        };
        CHECK(hoursUntil("Your lives are full!") == doctest::Approx(1).epsilon(0.01));
        CHECK(hoursUntil("Come back!") >= 3 * 24);
        CHECK(hoursUntil("Come back!") < 4 * 24);
    }
}

TEST_CASE_FIXTURE(WrongClock, "a session without the true time takes nothing from the next, and gives nothing twice")
{
    // Gained offline; the program dies before the network is back.
    Begin(-40.0 / 60, "off");
    Wallet::Gain("infinity_heart", 30, "test");
    DailySpin::UseDailySpin();
    Preferences::Flush();
    Begin(-40.0 / 60, "on", 5);
    CHECK(IsNear(UnlimitedSeconds(), 25 * 60));
    CHECK_FALSE(DailySpin::IsFreeSpin());

    // Dated by the true time, which a slow clock takes for the future. It comes back as it was.
    for (const double hoursAhead : {-3.0, -24.0}) {
        RemoveSaved();
        Begin(0, "on");
        Wallet::Use("heart", 5, "test");
        Wallet::Gain("infinity_heart", 59, "test");
        Do("frames 60");
        DailySpin::UseDailySpin();
        CommonFunc::SetTime("DAILY_SPIN_NEXT_TIME", *ReadDate("03/02/2026 23:00:00"));  // Late yesterday.
        Preferences::Flush();
        Begin(hoursAhead, "off", 20);
        CHECK(HeartSystem::HeartCount() == 0);
        (void)DailySpin::IsDailySpin();
        Connect({"on"});
        CHECK(IsNear(HeartSystem::RemainSecond(), 10 * 60 - 5));
        CHECK(IsNear(UnlimitedSeconds(), 39 * 60 - 5));
        CHECK(HeartSystem::HeartCount() == 0);
        CHECK(DailySpin::IsDailySpin());
        CHECK(DailySpin::IsFreeSpin());
    }
}

TEST_CASE_FIXTURE(WrongClock, "minutes of lives that are gained offline add to those that run")
{
    for (const double hoursAhead : {-30.0, -0.5, -0.1, 0.1, 0.5, 30.0}) {
        for (const auto& [first, left] : {std::pair(30, 20), {5, 0}}) {
            CAPTURE(hoursAhead);
            CAPTURE(first);
            RemoveSaved();
            Begin(0, "on");
            Wallet::Gain("infinity_heart", first, "test");
            Preferences::Flush();
            Begin(hoursAhead, "off", 10);
            Wallet::Gain("infinity_heart", 10, "test");
            Do("later 0.05");
            Wallet::Gain("infinity_heart", 15, "test");
            Connect({"on"});
            CHECK(IsNear(UnlimitedSeconds(), (left + 10 - 3 + 15) * 60 - 5));
        }
    }
}

TEST_CASE_FIXTURE(WrongClock, "minutes of lives outlast a clock that is set anew before the network is back")
{
    for (const auto& [gained, later] : {std::pair(30.0, 0.0), {-1.2, 1.7}, {0.0, 30.0}}) {
        for (const int known : {0, 30}) {  // By the true time.
            CAPTURE(gained);
            CAPTURE(later);
            CAPTURE(known);
            RemoveSaved();
            Begin(0, "on");
            if (known > 0) Wallet::Gain("infinity_heart", known, "test");
            Preferences::Flush();
            Begin(gained, "off", 10);
            Wallet::Gain("infinity_heart", 30, "test");
            Preferences::Flush();
            Begin(later, "off", 12);
            Preferences::Flush();
            Begin(later, "on", 15);
            CHECK(IsNear(UnlimitedSeconds(), (known > 0 ? 45 : 25) * 60));
        }
    }
}

TEST_CASE_FIXTURE(WrongClock, "a life that was lost with the program comes back half an hour after its level began")
{
    for (const double hoursAhead : {-1.0, 0.2, 30.0}) {
        CAPTURE(hoursAhead);
        RemoveSaved();
        Begin(0, "on");
        Wallet::Gain("heart", HeartSystem::LeftHeartSpace(), "test");
        HeartSystem::StartLevel(*Root::Data());
        Begin(hoursAhead, "off", 10);
        Connect({"on"});
        if (hoursAhead < 0.5) {
            CHECK(HeartSystem::HeartCount() == 4);
            CHECK(IsNear(HeartSystem::RemainSecond(), 20 * 60 - 5));
        }
    }
}

TEST_CASE_FIXTURE(WrongClock,
                  "a level begun on a day that only a fast clock believes in adds to the true one's mission")
{
    Begin(0, "on");
    REQUIRE(DailyMission::IsDailyMission());
    Do("pref DAILY_MISSION_1 9\npref DAILY_MISSION_COUNT 1\npref DAILY_MISSION_UNLOCK 1");
    Preferences::Flush();
    Begin(30, "off", 20);
    Do("page PlayPage\nlevel 41\nuntil settled");
    Connect({"on"});
    REQUIRE(DailyMission::Count() == 1);
    Do("fulfil\nuntil ClearPopup");
    CHECK(DailyMission::Count() == 2);
}

TEST_CASE_FIXTURE(WrongClock, "a day that only a fast clock believes in takes no mission and gives no second spin")
{
    for (const char* start : {"off", "on"}) {
        CAPTURE(start);
        RemoveSaved();
        Begin(0, "on");
        REQUIRE(DailyMission::IsDailyMission());
        REQUIRE(DailySpin::IsDailySpin());
        DailyMission::SetNextMission();
        Preferences::SetInt("DAILY_MISSION_COUNT", 2);
        const auto missions = DailyMission::GetMissions();
        DailySpin::UseDailySpin();
        Preferences::Flush();

        Begin(30, start, 20);
        (void)DailySpin::IsDailySpin();
        Connect({"on"});
        REQUIRE(DailyMission::IsDailyMission());
        CHECK(DailyMission::Step() == 1);
        CHECK(DailyMission::Count() == 2);
        CHECK(DailyMission::GetMissions()[1].type == missions[1].type);
        REQUIRE(DailySpin::IsDailySpin());
        CHECK_FALSE(DailySpin::IsFreeSpin());
    }
    // One that really begins without a network stays.
    CommonFunc::SetTime("DAILY_SPIN_NEXT_TIME", *ReadDate("03/02/2026 11:00:00"));  // Yesterday.
    Preferences::Flush();
    Begin(0, "off", 30);
    REQUIRE(DailySpin::IsDailySpin());
    REQUIRE(DailySpin::IsFreeSpin());
    DailySpin::UseDailySpin();
    Connect({"on"});
    REQUIRE(DailySpin::IsDailySpin());
    CHECK_FALSE(DailySpin::IsFreeSpin());
}

TEST_CASE_FIXTURE(WrongClock, "a week that only a fast clock believes in takes nothing that was counted")
{
    constexpr std::chrono::days week(7);
    const IntPref count{"TEST_COUNT"};
    for (const auto& [daysAgo, counted] : {std::pair(1, 5), {6, 5}, {7, 1}, {9, 1}}) {
        CAPTURE(daysAgo);  // So long ago it began.
        RemoveSaved();
        Begin(0, "on");
        CommonFunc::SetTime("TEST_WEEK", CommonFunc::getServerTime() + week - std::chrono::days(daysAgo));
        count.Save(5);
        Begin(400, "off", 20);
        CommonFunc::MendTime("TEST_WEEK", CommonFunc::getServerTime() + week, {count});
        count.Set(1);
        Connect({"on"});
        CHECK(count.Get() == counted);
    }
}

TEST_CASE_FIXTURE(WrongClock, "a session with a slow clock doesn't make the next one a return after many days")
{
    const auto leave = [] {
        GameLoop::RaisePause(true);
        Preferences::Flush();
    };
    Begin(0, "on");
    leave();
    Begin(-35 * 24, "off", 20);
    leave();
    for (const char* network : {"off", "on"}) {
        Begin(0, network, 59);
        CHECK_FALSE(WelcomeBack::IsWelcomeBack());
    }
}
