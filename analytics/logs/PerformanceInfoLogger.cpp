/*
 * Reports stays in places of the game and the time of the start. Initialize counts the starts of a
 * day, and each record of a stay carries that count beside movementOrder, which all loggers share.
 * Enter and Leave send one record each and measure time and frames between them. BootTimeLogger
 * reports just the first page entered.
 */
#include "analytics/logs/PerformanceInfoLogger.h"

#include <fmt/format.h>

#include "analytics/AnalyticsHelper.h"
#include "engine/data/AtReset.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Routine.h"
#include "foundation/Debugger.h"
#include "foundation/Prefs.h"

namespace quillow {
namespace {

const IntPref connectionOrder("PERFORMANCE_INFO_LOGGER_CONNECTION_ORDER");
const DateTimePref connectionOrderDate("PERFORMANCE_INFO_LOGGER_CONNECTION_ORDER_DATE", smallestDate);
int movementOrder = 0;
bool hasEnteredFirstScene = false;
const AtReset atReset([] {
    movementOrder = 0;
    hasEnteredFirstScene = false;
});

}  // namespace

void PerformanceInfoLogger::Initialize()
{
    const DateTime today = DayOf(DeviceClock::LocalNow());
    // With no date kept, the smallest one stands in, so the first start counts as a new day. A
    // third start on the same day gets 3.
    const bool isNewDay = connectionOrderDate.Get() < today;
    connectionOrder.Set(isNewDay ? 1 : connectionOrder.Get(0) + 1);
    if (isNewDay) connectionOrderDate.Set(today);
    Preferences::Flush();
}

PerformanceInfoLogger::PerformanceInfoLogger(std::string where) : where(std::move(where))
{
    Enter();
}

void PerformanceInfoLogger::Enter()
{
    // The constructor has entered already, so an Enter right after it does nothing.
    if (isInside) return;
    isInside = true;
    // Raised by Enter alone: a Leave carries the number of the latest Enter, which may be that of
    // another place.
    ++movementOrder;
    Send("Enter", "", "");
    // Leave reads the clock without stopping it, so a second stay needs a new one to begin at
    // zero.
    clock = {};
    clock.WorkOn();
    startFrameCount = GameLoop::ShownFrameCount();
}

void PerformanceInfoLogger::Leave()
{
    if (!isInside) return;
    isInside = false;
    const double seconds = clock.GetSeconds();
    const int frames = GameLoop::ShownFrameCount() - startFrameCount;
    // 300 frames in 10 seconds give "30.00". A stay of no length gives 0 instead of a division by
    // zero.
    Send("Leave", LogHelper::FormatSeconds(seconds), fmt::format("{:.2f}", seconds > 0 ? frames / seconds : 0));
}

void PerformanceInfoLogger::Send(const char* movement, const std::string& seconds,
                                 const std::string& framesPerSecond) const
{
    LogHelper::Log("Performanceinfo", {"movement", std::to_string(connectionOrder.Get(0)),
                                       std::to_string(movementOrder), movement, where, seconds, framesPerSecond});
}

void BootTimeLogger::OnDidEnter()
{
    // Sets the flag and tests its old value in one step, so later pages return here until a reset.
    if (std::exchange(hasEnteredFirstScene, true)) return;
    const float sinceStart = float(DeviceClock::SinceStart()), sinceFirstFrame = float(realTime.Now());
    Debugger::Verbose(fmt::format("BootTimeLogger.OnDidEnter: {}, {}", sinceStart, sinceFirstFrame));
    AnalyticsHelper::LogEvent("BootTime", {sinceStart, sinceFirstFrame});
    FloatPref("boottime").Set(sinceStart);
}

}  // namespace quillow
