#pragma once
#include <functional>
#include <string>

#include "foundation/DateTime.h"

namespace quillow {

// Calls back once in each period of local time, also when the game was not running at its end. Periods begin at
// midnight: one of a day ends at the first midnight after it.
class PeriodicTimer {
public:
    static void Add(TimeSpan period, std::function<void()> callback);
    static void Start();  // From now on it looks every 10 seconds.
    static void Check();
    static std::string PeriodToKey(TimeSpan period);  // "PC_1_2_30" for a day, two hours and 30 minutes.
};

}  // namespace quillow
