/*
 * Keeps the result of a level while it is played: moves left, score with its stars, and missions.
 * A change of moves or score is stored first and then raised as an event, so listeners find the
 * new value in place. What was hit is offered to each mission, and the mission decides whether it
 * counts. Created has to run before LoadLevel, as the grid is used without a check from then on.
 */
#include "board/Puzzle.h"

#include <algorithm>

#include "board/BlockGrid.h"
#include "engine/scene/Node.h"

namespace quillow {

void Puzzle::Created()
{
    grid = GetNode().FindInChildren<BlockGrid>();
    if (!grid) grid = &GetNode().AddChild("Board").Add<BlockGrid>();
    grid->level = this;
}

const BoardCells& Puzzle::Cells() const
{
    return *grid;
}

void Puzzle::SetTouchLimit(int moves)
{
    if (moves == touchLimit) return;
    const bool isMore = moves > touchLimit;
    touchLimit = moves;
    events->onRemainCount.Raise(moves, isMore);
}

void Puzzle::AddScore(int points)
{
    if (points == 0) return;
    scoreInfo.score += points;
    scoreInfo.star = StarsFor(scoreInfo.score);
    events->onScore.Raise(scoreInfo);
}

int Puzzle::StarsFor(int score) const
{
    // Reaching a condition is enough: with 100, 200 and 300, a score of 200 gives two stars.
    return int(std::ranges::count_if(currentLevel->starCondition, [=](int needed) { return score >= needed; }));
}

bool Puzzle::IsMissionBlock(const BlockInfo& block)
{
    return std::ranges::any_of(Missions(), [&](const Mission& mission) { return mission.IsCheckMission(block); });
}

bool Puzzle::IsMissionLayer(const LayerInfo& layer)
{
    return std::ranges::any_of(Missions(), [&](const Mission& mission) { return mission.IsCheckMission(layer); });
}

void Puzzle::CountMissions(const BlockInfo& block, IconStart icon)
{
    // One that was still on its way in from above is collected where it would have come into sight.
    const Vector3 top = grid->GetNode().ToWorld(grid->PuzzleToWorld({0, grid->height - 1}));
    // With the top row at 7, an icon at 9 starts at 7, and one at 3 stays there.
    icon.position.y = std::min(icon.position.y, top.y);
    icon.size *= grid->sizeX;
    for (Mission& mission : Missions()) mission.UpdateMission(block, icon);
}

void Puzzle::CountMissions(const LayerInfo& layer, IconStart icon)
{
    icon.size *= grid->sizeX;
    for (Mission& mission : Missions()) mission.UpdateMission(layer, icon);
}

}  // namespace quillow
