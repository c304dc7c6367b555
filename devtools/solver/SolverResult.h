// Rows of results, each for one play of a level.
#pragma once
#include <utility>

#include "devtools/sheets/GoogleSheetManager.h"
#include "foundation/Point.h"

namespace quillow {

// What every row has, whoever played.
struct IBaseSheetData {
    virtual ~IBaseSheetData() = default;
    virtual SheetCells GetValue() const = 0;

    int levelIndex = 0;  // Counted from 1.
    std::string endResult;
    int initialMoveCount = 0, usedMoveCount = 0;
};

// Of the heuristic agent.
struct CustomSolverResult : IBaseSheetData {
    SheetCells GetValue() const override;

    bool isCleared = false;
    int retryCount = 0;    // Plays of this level before.
    int levelQuality = 0;  // Cleared: 101 less the part of the level's own moves that were used; else the part of the
                           // missions that was done, less 101. Both in percent.
    int moveCount = -1;    // -1: not cleared.
    int allowedMoveCount = 0;  // The level's own.
    int remainMissionCount = 0, requiredMissionCount = 0;
};

// Of any player.
struct SolverResult : IBaseSheetData {
    SheetCells GetValue() const override;

    int retryCount = 0;
};

enum class Match3GameEndReason { WIN, MOVE, TIME_BOMB, CANCEL };

// The same with all that can be told of such a level.
struct Match3SolverResult : IBaseSheetData {
    SheetCells GetValue() const override;
    void SetEnd(Match3GameEndReason reason);  // The end result is its name.

    using Counts = std::vector<std::pair<std::string, int>>;
    std::string repoId;
    int shuffleCount = 0;
    Counts leftMissions, leftEntities;
    std::vector<Point> moveCoordinates;
    int cascadeCount = 0, maxCascadeCount = 0;
    int starCount = 0;
    int dynamicDifficulty = 0;
};

// The titles above those rows.
struct Match3SolverHeader : IBaseSheetData {
    SheetCells GetValue() const override;
};

}  // namespace quillow
