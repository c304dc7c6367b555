#pragma once
#include <chrono>
#include <string>
#include <vector>

namespace quillow {

// One record for the solver's log on the web: of a play, or of a whole run.
struct SolverWebRequest {
    void SendLog() const;
    std::string Query() const;

    static bool IsSending();  // Some records are still on their way.

    std::string runGroup;
    int levelIndex = 0;
    std::chrono::duration<double> executionTime{};
    std::string endResult{};
    int initialMoveCount = 0, usedMoveCount = 0;
    std::vector<std::string> values{};
};

}  // namespace quillow
