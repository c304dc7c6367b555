// What the detailed logs share: they all go to the app services, as texts in a fixed order.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "foundation/DateTime.h"

namespace quillow {

class LogHelper {
public:
    static void Log(const std::string& logName, const std::vector<std::string>& parameters);
    static std::string FormatSeconds(double seconds);  // "2.50"
};

// A stopwatch. It also goes while a video stands above the game.
class ChanceClock {
public:
    void WorkOn()
    {
        if (!start) start = DeviceClock::Uptime();
    }
    void Stop()
    {
        finished = GetSeconds();
        start.reset();
    }
    double GetSeconds() const { return finished + (start ? DeviceClock::Uptime() - *start : 0); }
    std::string CalcTime() const { return LogHelper::FormatSeconds(GetSeconds()); }

private:
    std::optional<double> start;
    double finished = 0;
};

}  // namespace quillow
