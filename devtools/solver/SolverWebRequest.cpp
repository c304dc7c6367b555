/*
 * Sends one play's record to the solver's log as a GET request with everything in its query.
 * SendLog builds the address at once and leaves the rest to a routine, so the record itself
 * needn't outlive the call. A shared count of open requests lets IsSending tell whether replies
 * are still awaited.
 */
#include "devtools/solver/SolverWebRequest.h"

#include <fmt/format.h>

#include "engine/data/AtReset.h"
#include "engine/device/Device.h"
#include "foundation/Debugger.h"
#include "foundation/TaskManager.h"
#include "foundation/TextExtension.h"
#include "platform/PlatformContext.h"
#include "platform/net/ServerAddress.h"
#include "platform/net/WebRequestHelper.h"

namespace quillow {
namespace {

int sendingCount = 0;
const AtReset atReset([] { sendingCount = 0; });

// "1.02:03:04.5000000": days and fractions only when there are some.
std::string ToText(std::chrono::duration<double> span)
{
    constexpr int64_t ticksPerSecond = 10'000'000;
    // Rounded to whole ticks before it is split, so that a carry reaches all parts: 59.99999999
    // seconds become 00:01:00, not 60 in the seconds' place.
    const auto ticks = int64_t(std::llround(span.count() * double(ticksPerSecond)));
    const int64_t seconds = ticks / ticksPerSecond, fraction = ticks % ticksPerSecond, days = seconds / 86400;
    return fmt::format("{}{:02}:{:02}:{:02}{}", days > 0 ? fmt::format("{}.", days) : "", seconds / 3600 % 24,
                       seconds / 60 % 60, seconds % 60, fraction > 0 ? fmt::format(".{:07}", fraction) : "");
}

// Takes the address by value, since the routine outlives the caller's temporary string.
Task<> Send(std::string address)
{
    ++sendingCount;
    const WebReply reply = co_await WebRequestHelper::Get(address);
    // Lowered before success is looked at, so a failed request doesn't keep IsSending true.
    --sendingCount;
    if (!reply.IsSuccess()) Debugger::Error("The solver's log took no record: " + reply.errorText);
}

}  // namespace

std::string SolverWebRequest::Query() const
{
    std::string query = fmt::format(
        "?AppId={}&AppVersion={}&RunGroup={}&LevelIndex={}&ExecutionTime={}&EndResult={}&InitialMoveCount={}"
        "&UsedMoveCount={}",
        UrlEncode(PlatformContext::AppID()), UrlEncode(Device::Get().facts.appVersion), UrlEncode(runGroup), levelIndex,
        UrlEncode(ToText(executionTime)), UrlEncode(endResult), initialMoveCount, usedMoveCount);
    // The free values are named from 1: v1, v2 and so on, in list order.
    for (size_t i = 0; i < values.size(); ++i) query += fmt::format("&v{}={}", i + 1, UrlEncode(values[i]));
    return query;
}

void SolverWebRequest::SendLog() const
{
    TaskManager::StartRoutine(Send(ServerAddress::SolverLog() + Query()));
}

bool SolverWebRequest::IsSending()
{
    return sendingCount > 0;
}

}  // namespace quillow
