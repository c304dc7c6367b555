#pragma once
#include <string>

#include "analytics/logs/LogHelper.h"

namespace quillow {

// Tells how long the player was in one place of the game, and how smoothly it ran: "Performanceinfo".
class PerformanceInfoLogger {
public:
    static void Initialize();  // Once, after the first scene. Counts the starts of the day.

    explicit PerformanceInfoLogger(std::string where);  // Enters.
    void Enter();
    void Leave();

private:
    void Send(const char* movement, const std::string& seconds, const std::string& framesPerSecond) const;

    std::string where;
    bool isInside = false;
    ChanceClock clock;
    int startFrameCount = 0;
};

// Tells once how long the game took from its start to the first page: "BootTime".
class BootTimeLogger {
public:
    static void OnDidEnter();  // A page was entered.
};

}  // namespace quillow
