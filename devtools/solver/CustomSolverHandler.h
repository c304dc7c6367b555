#pragma once
#include "devtools/solver/SolverManager.h"
#include "engine/scene/Node.h"

namespace quillow {

// Lets the heuristic agent play on the play page.
class CustomSolverHandler : public ISolverHandler {
public:
    int GetLastLevelIndex() override;
    bool StartLevel(int levelNumber) override;
    void StopSolver() override;
    std::string GetGoogleSheetId() override;

private:
    Task<> CoPlay(int levelIndex);

    Routine opening;     // Of the level, or of the main page behind the last one.
    Handle<Node> agent;  // One for each play.
};

}  // namespace quillow
