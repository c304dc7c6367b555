/*
 * Turns the results of a play into sheet cells, all of them text. Each GetValue fixes the column
 * order for its kind of row, and lists of counts or moves are joined into a single cell.
 */
#include "devtools/solver/SolverResult.h"

#include <fmt/format.h>

#include "devtools/solver/SolverManager.h"
#include "engine/data/EnumName.h"
#include "engine/device/Device.h"
#include "foundation/TextExtension.h"

namespace quillow {
namespace {

// Counts of 2 for "a" and 1 for "b" become "a:2,b:1"; an empty list gives an empty cell.
std::string TextOf(const Match3SolverResult::Counts& counts)
{
    std::string text;
    for (const auto& [name, count] : counts) text += fmt::format("{}{}:{}", text.empty() ? "" : ",", name, count);
    return text;
}

template <class... T>
SheetCells Cells(const T&... values)
{
    return {fmt::format("{}", values)...};
}

}  // namespace

SheetCells CustomSolverResult::GetValue() const
{
    return Cells(levelIndex, BoolText(isCleared), retryCount, levelQuality, moveCount, allowedMoveCount,
                 remainMissionCount, requiredMissionCount);
}

SheetCells SolverResult::GetValue() const
{
    return Cells(levelIndex, endResult, retryCount, initialMoveCount, usedMoveCount);
}

SheetCells Match3SolverResult::GetValue() const
{
    std::string moves;
    for (const Point cell : moveCoordinates) moves += fmt::format("{}{}:{}", moves.empty() ? "" : ",", cell.x, cell.y);
    // The play count holds finished plays and rises only after the row is made, so the first play
    // gets try number 1.
    return Cells(repoId, Device::Get().facts.appVersion, levelIndex, SolverManager::CurrentPlayCount() + 1, endResult,
                 initialMoveCount, usedMoveCount, shuffleCount, TextOf(leftMissions), TextOf(leftEntities), moves,
                 cascadeCount, maxCascadeCount, starCount, dynamicDifficulty);
}

void Match3SolverResult::SetEnd(Match3GameEndReason reason)
{
    endResult = EnumName(reason);
}

SheetCells Match3SolverHeader::GetValue() const
{
    // Titles and values are matched by position alone: a column added, removed or moved here needs
    // the same change in Match3SolverResult::GetValue.
    return {"RepoId",           "AppVersion",    "LevelIndex",      "TryNumber",    "EndResult",
            "InitialMoveCount", "UsedMoveCount", "ShuffleCount",    "LeftMissions", "LeftEntities",
            "MoveCoordinates",  "CascadeCount",  "MaxCascadeCount", "StarCount",    "DynamicDifficulty"};
}

}  // namespace quillow
