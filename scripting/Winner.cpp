/*
 * Plays a level on its own until it ends or the turns run out, then lists the missions still open.
 * Rounds of well rated taps alternate with rounds of tools that all strike one drawn block.
 */
#include "scripting/Winner.h"

#include <fmt/format.h>

#include <array>

#include "engine/data/Random.h"
#include "engine/scene/GameLoop.h"
#include "puzzle/PuzzleCtrl.h"
#include "puzzle/TapRatings.h"

namespace quillow {
namespace {

constexpr int mostMoves = 9999, mostTurns = 6000;
constexpr int tapsInARow = 8, toolsInARow = 4;  // Some blockers heal between two taps.

// One of the blocks in play, and often one that counts.
Point DrawTarget(PuzzleCtrl& puzzle)
{
    const BoardCells& grid = puzzle.Cells();
    Points cells = grid.AllCells();
    std::erase_if(cells, [&](Point p) { return !grid.ExtantBlock(p); });
    const auto counts = [&](Point p) { return puzzle.IsMissionBlock(grid.Block(p)->info); };
    if (gameRandom.Below(2) == 0 && std::ranges::any_of(cells, counts)) std::erase_if(cells, std::not_fn(counts));
    return cells.empty() ? Point() : cells[size_t(gameRandom.Below(int(cells.size())))];
}

// Draws from 0 to 7: 0 to 3 name a tool each and 4 to 7 fall back to the drill, which so gets five
// of eight. A tool already in hand is kept, and the touch goes to that one.
void UseTool(PuzzleCtrl& puzzle, Point target)
{
    constexpr std::array tools{&PuzzleCtrl::UseItemDrill, &PuzzleCtrl::UseItemRow, &PuzzleCtrl::UseItemCol,
                               &PuzzleCtrl::UseItemShuffle};
    const size_t drawn = size_t(gameRandom.Below(2 * int(tools.size())));
    const size_t tool = drawn < tools.size() ? drawn : 0;  // Mostly the drill.
    if (puzzle.CurrentUseItem() == UseItem::NONE) (puzzle.*tools[tool])();
    puzzle.MLTouch(target);
}

}  // namespace

std::string Winner::Play(PuzzleCtrl& puzzle, const LevelData& level)
{
    puzzle.LoadLevel(level, {.extraMoves = mostMoves, .canUse = [](UseItem) { return true; }, .showsEnd = false});
    Point target;
    // A turn counts only when the puzzle waits for a tap, but the game steps on each pass, also
    // after the continue.
    for (int turn = 0; turn < mostTurns && puzzle.GetOutcome() == PuzzleCtrl::Outcome::Playing; GameLoop::Step()) {
        if (!puzzle.IsWaitingForTap()) continue;
        const int taps = turn < mostTurns / 2 ? tapsInARow : 0;  // In the end tools alone: with them no cloud spreads.
        // At first a round has 12 turns: phases 0 to 7 tap, and 8 draws the target that 8 to 11
        // strike. From turn 3000 on it has 4, all tools, with a new target each round.
        const int phase = turn++ % (taps + toolsInARow);
        if (phase == taps) target = DrawTarget(puzzle);
        phase < taps ? TapRatings::TapBest(puzzle) : UseTool(puzzle, target);
    }
    std::string left;
    for (const Mission& mission : puzzle.Missions())
        if (!mission.IsSuccess())
            left += fmt::format(" {} of {}.{}.{}", mission.Count(), int(mission.Info().missionType),
                                mission.Info().type, mission.Info().detailType);
    return left;
}

}  // namespace quillow
