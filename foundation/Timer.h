// Countdowns to a moment of local time, kept in the preferences by name.
#pragma once
#include <memory>
#include <string>

#include "foundation/DateTime.h"

namespace quillow {

struct Timer {
    DateTime destTime;

    bool IsDone() const { return destTime <= DeviceClock::LocalNow(); }
    TimeSpan Span() const { return destTime - DeviceClock::LocalNow(); }  // Negative once it is done.
    std::string Display() const;                                          // "02:03:04". Whole days are not shown.
    std::string DisplayByFormat(const std::string& format) const;         // "{0}h {1}m {2}s".
    std::string DestTimeString() const;                                   // "2024/03/07 14:05:09".
};

class TimerManager {
public:
    // Once it was set in this run, all share one timer: who got it then sees each change.
    static void SetTimer(const std::string& key, DateTime destTime);
    static std::shared_ptr<const Timer> GetTimer(const std::string& key);  // Null when it was never set.
};

}  // namespace quillow
