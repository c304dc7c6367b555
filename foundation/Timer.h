// Countdowns to a moment of local time, kept in the preferences by name.
#pragma once
#include <optional>
#include <string>

#include "foundation/DateTime.h"

namespace quillow {

struct Timer {
    DateTime destTime;

    bool IsDone() const { return destTime <= DeviceClock::LocalNow(); }
    TimeSpan Span() const { return destTime - DeviceClock::LocalNow(); }  // Negative once it is done.
    std::string Display() const;                                          // "02:03:04". Whole days are not shown.
};

class TimerManager {
public:
    static void SetTimer(const std::string& key, DateTime destTime);
    static std::optional<Timer> GetTimer(const std::string& key);
};

}  // namespace quillow
