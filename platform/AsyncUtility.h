#pragma once
#include <functional>
#include <string>

#include "engine/scene/Routine.h"

namespace quillow {

using Progress = std::function<void(float part)>;  // From 0 to 1.

class AsyncUtility {
public:
    // One after another. An action waits for the next frame when the present one was busy for longer than
    // `longTaskTime`, in seconds, so that a loading screen keeps moving. What an action throws ends the run.
    static Task<> RunActions(std::string logName, int count, std::function<Task<>(int index)> action,
                             double longTaskTime = 0.1);

    // The part of a whole that one of its `count` actions reports.
    static Progress PartOf(Progress whole, int index, int count);
};

}  // namespace quillow
