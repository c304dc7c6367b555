#include "platform/AsyncUtility.h"

#include <fmt/format.h>

#include "foundation/Debugger.h"

namespace quillow {
namespace {

using Stopwatch = std::chrono::steady_clock;

}  // namespace

std::string AsyncUtility::ElapsedText(Stopwatch::duration elapsed)
{
    const auto seconds = std::chrono::duration<double>(elapsed).count();
    const int minutes = int(seconds / 60);
    return fmt::format("{:02}:{:02}:{:010.7f}", minutes / 60, minutes % 60, seconds - minutes * 60);
}

Task<> AsyncUtility::RunActions(std::string logName, int count, std::function<Task<>(int)> action, double longTaskTime)
{
    Stopwatch::time_point start = Stopwatch::now(), frameStart = start;
    for (int i = 0; i < count; ++i) {
        const Stopwatch::duration frame = Stopwatch::now() - frameStart;
        if (std::chrono::duration<double>(frame).count() > longTaskTime) {
            Debugger::Verbose(fmt::format("RunActions: {}: {}: overtime: {}", logName, i, ElapsedText(frame)));
            const Stopwatch::time_point left = Stopwatch::now();
            co_await NextFrame();
            frameStart = Stopwatch::now();
            start += frameStart - left;  // This wait is no part of the total.
        }
        Debugger::Verbose(fmt::format("RunActions: {}: START {}", logName, i));
        const Stopwatch::time_point stepStart = Stopwatch::now();
        co_await action(i);
        const Stopwatch::time_point end = Stopwatch::now();
        Debugger::Verbose(fmt::format("RunActions: {}: END {}: Elapsed: {}, Total: {}", logName, i,
                                      ElapsedText(end - stepStart), ElapsedText(end - start)));
    }
    Debugger::Verbose(fmt::format("RunActions: {}: END ALL : {}", logName, ElapsedText(Stopwatch::now() - start)));
}

Progress AsyncUtility::PartOf(Progress whole, int index, int count)
{
    if (!whole) return [](float) {};
    return [whole = std::move(whole), index, count](float part) { whole((float(index) + part) / float(count)); };
}

}  // namespace quillow
