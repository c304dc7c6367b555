/*
 * Runs asynchronous actions in sequence, letting a frame pass when too much time has gone by, and
 * maps the progress of one action onto that of the whole.
 */
#include "platform/AsyncUtility.h"

#include <fmt/format.h>

#include "foundation/DateTime.h"
#include "foundation/Debugger.h"

namespace quillow {

Task<> AsyncUtility::RunActions(std::string logName, int count, std::function<Task<>(int)> action, double longTaskTime)
{
    double start = DeviceClock::SinceStart(), frameStart = start;
    for (int i = 0; i < count; ++i) {
        // Looked at between actions, so a single long action is not interrupted.
        if (DeviceClock::SinceStart() - frameStart > longTaskTime) {
            const std::string frame = DeviceClock::ElapsedText(frameStart);
            Debugger::Verbose(fmt::format("RunActions: {}: {}: overtime: {}", logName, i, frame));
            const double left = DeviceClock::SinceStart();
            co_await NextFrame();
            frameStart = DeviceClock::SinceStart();
            start += frameStart - left;  // This wait is no part of the total.
        }
        Debugger::Verbose(fmt::format("RunActions: {}: START {}", logName, i));
        const double stepStart = DeviceClock::SinceStart();
        co_await action(i);
        Debugger::Verbose(fmt::format("RunActions: {}: END {}: Elapsed: {}, Total: {}", logName, i,
                                      DeviceClock::ElapsedText(stepStart), DeviceClock::ElapsedText(start)));
    }
    Debugger::Verbose(fmt::format("RunActions: {}: END ALL : {}", logName, DeviceClock::ElapsedText(start)));
}

Progress AsyncUtility::PartOf(Progress whole, int index, int count)
{
    // Calling an empty std::function throws, so one that does nothing takes its place and actions
    // can report without a check.
    if (!whole) return [](float) {};
    // The second of four actions, half done, reports (1 + 0.5) / 4 = 0.375.
    return [whole = std::move(whole), index, count](float part) { whole((float(index) + part) / float(count)); };
}

}  // namespace quillow
