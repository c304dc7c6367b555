// The device's clock is wrong, the servers know the time, and the network comes and goes.
#include <doctest/doctest.h>
#include <fmt/format.h>

#include "engine/device/Device.h"
#include "engine/scene/GameLoop.h"
#include "foundation/CommonFunc.h"
#include "meta/HeartSystem.h"
#include "meta/daily/DailySpin.h"
#include "meta/offers/LuckyBundle.h"
#include "tests/shell/SessionFixture.h"

using namespace quillow;

namespace {

// Each pass of a test's loop goes through Begin, which drops what was saved and starts the game
// again, so lives and offers of one pass do not leak into the next.
struct WrongClock : SessionFixture {
    // At noon, by the true time.
    void Begin(double hoursAhead)
    {
        RemoveSaved();
        // The true time is the same in every pass and just the device's error varies: with 30 the
        // device shows 18:00 on the following day.
        Start(fmt::format("clock 2026-03-02 12:00:00\nwrong-clock {}\nnetwork on", hoursAhead));
        Do("cleared 40\npage MainPage\nframes 5");
    }
};

}  // namespace

TEST_CASE_FIXTURE(WrongClock, "what runs keeps its time, whatever the network and the device's clock do")
{
    constexpr double minute = 60, day = 24 * 60 * minute;
    for (const double hoursAhead : {-3.0, -40.0 / 60, 30.0}) {
        CAPTURE(hoursAhead);
        Begin(hoursAhead);
        // Three seconds of slack either way are enough for rounding, but far too few to hide a
        // clock error of 40 minutes or more.
        const auto isNear = [](double value, double expected) { return std::abs(value - expected) <= 3; };
        const auto luckyLeft = [] { return std::chrono::duration<double>(LuckyBundle::GetLeftTime()).count(); };
        Wallet::Use("heart", 5, "test");
        Wallet::Gain("infinity_heart", 59, "test");
        CommonFunc::SetTime("LUCKYBUNDLE_ACTIVE_TIME_KEY", CommonFunc::getServerTime() + std::chrono::days(1));
        REQUIRE(DailySpin::IsDailySpin());
        DailySpin::UseDailySpin();
        Do("frames 60");  // Its first second counts the next life.

        // At 60 frames a second each pass lasts 5 s. Four passes and the second before them make
        // the 21 s that the checks below subtract.
        for (const char* network : {"off", "on", "off", "on"}) Do("network " + std::string(network) + "\nframes 300");
        // 59 minutes less 21 s is 58:39, and the prefix accepts 58:30 to 58:39.
        CHECK(HeartSystem::GetHeartTime().starts_with("58:3"));
        CHECK(isNear(HeartSystem::RemainSecond(), 30 * minute - 21));
        CHECK(HeartSystem::HeartCount() == 0);
        CHECK(isNear(luckyLeft(), day - 21));
        CHECK((DailySpin::IsDailySpin() && !DailySpin::IsFreeSpin()));
    }
}

TEST_CASE_FIXTURE(WrongClock, "the phone calls by its own clock when lives are full")
{
    for (const double hoursAhead : {-30.0, 30.0}) {
        CAPTURE(hoursAhead);
        Begin(hoursAhead);
        // Two lives are then to be regained, at 30 minutes each, which gives the one hour expected
        // below.
        Wallet::Use("heart", 1, "test");  // Another one is at stake.
        GameLoop::RaisePause(true);
        const auto isForLives = [](const auto& call) { return call.second.text.starts_with("Your lives are full!"); };
        const auto& calls = Device::Get().Notifications();
        const auto call = std::ranges::find_if(calls, isForLives);
        REQUIRE(call != calls.end());
        // The ratio makes the count one of hours. The device's own clock is subtracted, so a call
        // set by the servers' time would be 30 hours off.
        const std::chrono::duration<double, std::ratio<3600>> left =
            call->second.time.time_since_epoch() - DeviceClock::UniversalNow().time_since_epoch();
        CHECK(left.count() == doctest::Approx(1).epsilon(0.01));
    }
}
