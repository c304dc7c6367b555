#pragma once
#include <algorithm>

#include "engine/scene/Routine.h"

namespace quillow {

// When crushed blocks leave for what collects them: one after another, also those of later crushes.
class CollectQueue {
public:
    // Says after how many seconds the next one leaves; `seconds` later it has arrived.
    float Add(double interval, double seconds)
    {
        const double now = gameTime.Now();
        departure = std::max(now, departure + interval);
        end = departure + seconds;
        return float(departure - now);
    }
    bool IsDone() const { return gameTime.Now() >= end; }

private:
    double departure = 0, end = 0;  // Of the last one, in game time.
};

}  // namespace quillow
