/*
 * Keeps a clock that runs on from its last reading by the uptime. Start lets NetworkChecker watch
 * the time server; each change reaches NetworkStateChanged, which starts RunGetServerTime or gives
 * up. The time can be read at any moment: before Start it is the device's, and after a failed
 * fetch the last reading still runs on.
 */
#include "platform/net/ServerTime.h"

#include <fmt/format.h>

#include "engine/data/AtReset.h"
#include "foundation/CommonFunc.h"
#include "foundation/Debugger.h"
#include "foundation/TaskManager.h"
#include "platform/net/NetworkChecker.h"
#include "platform/net/ServerAddress.h"
#include "platform/net/WebRequestHelper.h"

namespace quillow {
namespace {

constexpr int maxTries = 4;
constexpr double retryInterval = 1;  // Seconds.
constexpr double answerTimeout = 5;

DateTime serverDate{};
double receivedTime = 0;  // When `serverDate` was read, by the uptime.
bool hasReading = false;  // From the server. Until then it is the device's time.
ServerTimeState clockState = ServerTimeState::Invalid;
bool isStarted = false, hasGivenUp = false;
int checkerKey = -1;
Routine fetching;
const AtReset atReset([] {
    fetching.Stop();
    clockState = ServerTimeState::Invalid;
    isStarted = hasGivenUp = hasReading = ServerTime::isCheater = false;
    ServerTime::jumpSec = 0;
    checkerKey = -1;
});

void SetState(ServerTimeState newState)
{
    clockState = newState;
    ServerTime::onServerTimeStateChanged.Raise(clockState);
}

void SetClock(DateTime now)
{
    serverDate = now;
    receivedTime = DeviceClock::Uptime();
}

void GiveUp()
{
    hasGivenUp = true;
    SetState(ServerTimeState::Invalid);
}

Task<std::optional<DateTime>> FetchTime()
{
    const WebReply reply = co_await WebRequestHelper::Get(ServerAddress::Time(), answerTimeout);
    // A successful reply that is no date counts as a failed try.
    co_return reply.IsSuccess() ? ReadDate(reply.body, "yyyyMMddHHmmss") : std::nullopt;
}

// Meanwhile the clock runs on from its last reading.
Task<> RunGetServerTime()
{
    for (int tries = 0; tries < maxTries; ++tries) {
        if (tries > 0) co_await Seconds(retryInterval, realTime);
        // A clock that was valid stays so as Updating; otherwise it is Receiving.
        SetState(ServerTime::IsValidServerTime() ? ServerTimeState::Updating : ServerTimeState::Receiving);
        Debugger::Verbose("Get ServerTime!");
        const auto date = co_await FetchTime();
        Debugger::Verbose("Received ServerTime >> " + ToText(date.value_or(smallestDate)));
        if (date) {
            Debugger::Verbose(fmt::format("Success! >> {}", tries));
            // Clock and flags come before the state, whose listeners may read the time.
            SetClock(*date);
            hasReading = true;
            ServerTime::jumpSec = 0;
            co_return SetState(ServerTimeState::Valid);
        }
        Debugger::Verbose(fmt::format("Fail! >> {}", tries));
    }
    GiveUp();
}

void NetworkStateChanged(bool isReachable)
{
    // A fetch still under way would otherwise set the clock or the state beside the new one.
    fetching.Stop();
    hasGivenUp = false;
    if (isReachable)
        fetching = TaskManager::StartRoutine(RunGetServerTime());
    else
        GiveUp();
}

}  // namespace

void ServerTime::Start()
{
    fetching.Stop();
    // Start may run again: the new checker has no verdict yet, so its first one, if good, fetches
    // the time anew. The initial key -1 names no checker.
    NetworkChecker::RemoveChecker(checkerKey);
    if (!hasReading) SetClock(DeviceClock::UniversalNow());
    isStarted = true;
    hasGivenUp = false;
    CommonFunc::getServerTime = GetServerTime;
    // Probes go on every 300 seconds, but as only changes are reported, they don't fetch the time
    // each time.
    checkerKey = NetworkChecker::AddCheckerWithHttpHead(
        {.address = ServerAddress::Time(), .maxTryCount = 5, .tryInterval = 1, .reachableInterval = 300},
        NetworkStateChanged);
}

DateTime ServerTime::GetServerTime()
{
    return GetServerTimeWithoutJump() + SpanOfSeconds(isCheater && hasReading ? jumpSec : 0);
}

DateTime ServerTime::GetServerTimeWithoutJump()
{
    // A reading taken at uptime 100 has 30 seconds added at uptime 130.
    return isStarted ? serverDate + SpanOfSeconds(DeviceClock::Uptime() - receivedTime) : DeviceClock::UniversalNow();
}

bool ServerTime::IsValidServerTime()
{
    return clockState == ServerTimeState::Valid || clockState == ServerTimeState::Updating;
}

ServerTimeState ServerTime::State()
{
    return clockState;
}

Task<> ServerTime::WaitUntilSettled(double longest)
{
    // The wait also ends when time runs out or fetching was given up, so callers must ask
    // IsValidServerTime for the outcome.
    const double end = DeviceClock::Uptime() + longest;
    while (!hasReading && !hasGivenUp && DeviceClock::Uptime() < end) co_await NextFrame();
}

}  // namespace quillow
