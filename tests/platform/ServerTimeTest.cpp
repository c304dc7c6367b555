/*
 * Checks how the game learns the time from a server and what it shows when it cannot. Start begins
 * the asking, and stepping frames carries the state through receiving to valid or invalid, which
 * the tests wait for. The fixture keeps the device's date years behind the server's, so it is
 * plain which clock an answer came from. A valid time advances with the device's uptime, which
 * tests stop and move by hand.
 */
#include <doctest/doctest.h>

#include "platform/net/ServerTime.h"
#include "tests/platform/ServersFixture.h"

using namespace quillow;

namespace {

struct Clock : PhoneWithServers {
    Clock()
    {
        DeviceClock::Stop(deviceTime);
        servers.Set(path, {.answer = "20240131235959"});
    }
    static bool WaitFor(ServerTimeState state)
    {
        return StepUntil([&] { return ServerTime::State() == state; });
    }

    const char* path = "/api/time.php";
    const DateTime deviceTime = *ReadDate("03/07/2020 14:05:09"), serverTime = *ReadDate("01/31/2024 23:59:59");
};

}  // namespace

TEST_CASE_FIXTURE(Clock, "the server's time runs on, also while the phone sleeps; only developers move it")
{
    DeviceClock::StopUptime(100);
    ServerTime::Start();
    CHECK_FALSE(ServerTime::IsValidServerTime());
    CHECK(WaitFor(ServerTimeState::Valid));
    CHECK(ServerTime::GetServerTime() == serverTime);
    // The device's date stays stopped, so the hour gained can come from the uptime alone.
    DeviceClock::StopUptime(100 + 3600);
    CHECK(ServerTime::GetServerTime() == serverTime + std::chrono::hours(1));
    // 86400 seconds are 24 hours. They are ignored until isCheater is set, and then make 25 with
    // the hour already passed.
    ServerTime::jumpSec = 86400;
    CHECK(ServerTime::GetServerTime() == serverTime + std::chrono::hours(1));
    ServerTime::isCheater = true;
    CHECK(ServerTime::GetServerTime() == serverTime + std::chrono::hours(25));
    CHECK(ServerTime::GetServerTimeWithoutJump() == serverTime + std::chrono::hours(1));

    // Asked again, it stays valid and runs on until the next reading.
    servers.Set(path, {.answer = "20240201120000"});
    bool wasUpdated = false;
    // Runs at each change of state, so it also catches a moment of invalidity that the checks
    // after the wait would miss.
    const auto updating = ServerTime::onServerTimeStateChanged.Subscribe([&](ServerTimeState state) {
        wasUpdated |= state == ServerTimeState::Updating;
        CHECK(ServerTime::IsValidServerTime());
        if (state == ServerTimeState::Updating)
            CHECK(ServerTime::GetServerTime() == serverTime + std::chrono::hours(25));
    });
    ServerTime::Start();
    // The state is already Valid before asking, so the wait must also have seen Updating.
    CHECK(StepUntil([&] { return wasUpdated && ServerTime::State() == ServerTimeState::Valid; }));
    // The new reading ends the jump as well: isCheater is still set, yet no day is added.
    CHECK(ServerTime::GetServerTime() == *ReadDate("02/01/2024 12:00:00"));
    // A static flag, which would otherwise let later tests move the time.
    ServerTime::isCheater = false;
}

TEST_CASE_FIXTURE(Clock,
                  "a bad answer never moves the clock; after four the device's clock stands in, and the game goes on")
{
    for (const char* answer : {"20240131235959\n", "<html>"}) {
        // Asking starts without a network, which returns once the bad answer is in place, so no
        // try can still get the good one set by the fixture.
        device.facts.hasNetwork = false;
        ServerTime::Start();
        Step();
        device.facts.hasNetwork = true;
        servers.Set(path, {.answer = answer});
        CHECK(WaitFor(ServerTimeState::Receiving));
        Finish(ServerTime::WaitUntilSettled());
        CHECK(ServerTime::State() == ServerTimeState::Invalid);
        // The server's date is almost four years later, so a difference under 10 seconds proves
        // that the device's clock is used.
        CHECK(ServerTime::GetServerTime() - deviceTime < std::chrono::seconds(10));
    }
    // Two minutes of frames bring no further request: the total stays at four for each of the two
    // answers.
    GameLoop::Steps(120 * 60);
    CHECK(servers.Received().size() == 2 * 4);
}

TEST_CASE_FIXTURE(Phone, "without addresses the servers inside the game give a valid clock")
{
    device.facts.hasNetwork = false;
    ServerTime::Start();
    Finish(ServerTime::WaitUntilSettled());
    CHECK(ServerTime::IsValidServerTime());
}

TEST_CASE_FIXTURE(Phone, "a phone whose network is back learns the time at once")
{
    MakerServers::InsideGame().SetDeviceError(std::chrono::hours(1));  // Then only a network leads to them.
    ServerTime::Start();
    // Each state of the network gets 60 frames, one second, to take effect. Losing it makes the
    // time invalid again, not merely old.
    for (const bool hasNetwork : {true, false, true}) {
        device.facts.hasNetwork = hasNetwork;
        GameLoop::Steps(60);
        CHECK(ServerTime::IsValidServerTime() == hasNetwork);
    }
    // These servers are shared beyond this test, so the error set above must not remain.
    MakerServers::InsideGame().Forget();
}
