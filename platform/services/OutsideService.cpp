/*
 * Gathers the lines of the recording services in one list behind a mutex, until Take hands them
 * over or a reset drops them.
 */
#include "platform/services/OutsideService.h"

#include <deque>
#include <mutex>
#include <utility>

#include "engine/data/AtReset.h"

namespace quillow {
namespace {

std::mutex recordMutex;
std::deque<std::string> lines;
const AtReset atReset([] { ServiceRecord::Take(); });

}  // namespace

void ServiceRecord::Add(std::string line)
{
    constexpr size_t mostLines = 1000;
    const std::lock_guard lock(recordMutex);
    lines.push_back(std::move(line));
    // The 1001st line pushes out the oldest.
    if (lines.size() > mostLines) lines.pop_front();
}

std::vector<std::string> ServiceRecord::Take()
{
    const std::lock_guard lock(recordMutex);
    // Emptied under the same lock, so no line is lost or taken twice.
    const std::deque<std::string> taken = std::exchange(lines, {});
    return {taken.begin(), taken.end()};
}

}  // namespace quillow
