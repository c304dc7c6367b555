// What the board costs, each time beside plain arrays that do the same.
#pragma once
#include <array>

#include "board/BlockGrid.h"
#include "engine/data/Random.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"
#include "programs/Comparison.h"
#include "puzzle/PuzzleCtrl.h"
#include "puzzle/TapRatings.h"

namespace quillow {

// Pairs jobs of the real puzzle board with the same job on bare arrays, and returns each pair as a
// Comparison of two closures for others to run and time. The makers open a board through
// OpenBoard, which also recolours the shared plain board, and all but PlayLevel wrap both sides in
// Repeat. PlayLevel runs a whole level once instead; its other side waits for a share of the game
// time that this took, so the level must be played first.
constexpr int boardSide = 9;

// The same board as colours in an array, column by column.
struct PlainBoard {
    std::array<int, boardSide * boardSide> colors{};
    std::array<float, boardSide * boardSide> heights{};
    int largest = 0;

    void Fill()
    {
        for (int& color : colors) color = gameRandom.Between(1, colorCount);
    }

    // Floods outwards from each cell that no group has yet. The queue is never cleared, as only
    // its first count entries are read; count is at once its length and the size of the group.
    void FindGroups()
    {
        std::array<bool, boardSide * boardSide> seen{};
        std::array<int, boardSide * boardSide> queue;
        for (int start = 0; start < boardSide * boardSide; ++start) {
            if (seen[size_t(start)]) continue;
            int count = 0;
            // Marks a cell as it enters the queue, not as it leaves, so none enters twice and 81
            // places are enough.
            const auto join = [&](int cell) {
                if (seen[size_t(cell)] || colors[size_t(cell)] != colors[size_t(start)]) return;
                seen[size_t(cell)] = true;
                queue[size_t(count++)] = cell;
            };
            join(start);
            for (int i = 0; i < count; ++i) {
                const int cell = queue[size_t(i)], row = cell % boardSide;
                if (cell >= boardSide) join(cell - boardSide);
                if (cell < boardSide * (boardSide - 1)) join(cell + boardSide);
                // Without the row checks a group would leak from the top of one column into the
                // bottom of the next: cell 8 is row 8 of column 0, and cell 9 is row 0 of column
                // 1.
                if (row > 0) join(cell - 1);
                if (row < boardSide - 1) join(cell + 1);
            }
            largest = std::max(largest, count);
        }
    }

    void FallAndRefill()
    {
        for (int x = 0; x < boardSide; ++x) {
            int free = 0;
            // Rows 1, 3, 5 and 7 stay and sink to rows 0 to 3. free stays below the y that is
            // read, so no colour is overwritten before its turn.
            for (int y = 0; y < boardSide; ++y)
                if (y % 2 == 1) {
                    colors[size_t(x * boardSide + free)] = colors[size_t(x * boardSide + y)];
                    heights[size_t(x * boardSide + free++)] = float(y);
                }
            // The other five places get new colours, which start at heights 10 to 14, above the
            // board.
            for (int above = boardSide + 1; free < boardSide; ++free, ++above) {
                colors[size_t(x * boardSide + free)] = gameRandom.Between(1, colorCount);
                heights[size_t(x * boardSide + free)] = float(above);
            }
        }
        // The first pass moves nothing, as time is 0, but it counts what hangs too high and so
        // keeps the loop going. max lets a block land exactly on its row, which the test for rest
        // relies on.
        for (float time = 0, moving = 1; moving > 0; time = std::min(time + 1.0f / 60, 0.45f)) {
            moving = 0;
            for (int cell = 0; cell < boardSide * boardSide; ++cell) {
                float& height = heights[size_t(cell)];
                if (height <= float(cell % boardSide)) continue;
                height = std::max(float(cell % boardSide), height - 0.72f * time * (time + 1));
                ++moving;
            }
        }
        FindGroups();
    }
};

class BoardComparisons {
public:
    // Each round does its work that many times, so that a clock can see it.
    static constexpr int repeats = 100;

    static const LevelData& Level()
    {
        static const LevelData level = [] {
            LevelData data;
            data.stage = 9;
            data.touchLimit = 20;
            data.rate = {1, 1, 1, 1, 1, 1};
            data.layerInfo.resize(boardSide * boardSide);
            data.blockInfo.resize(boardSide * boardSide, MakeBlock(BlockType::NORMAL));
            data.missionInfo.push_back({.missionType = MissionType::PIECE, .type = 1, .missionCount = 60});
            return data;
        }();
        return level;
    }

    static Comparison Build()
    {
        Puzzle& puzzle = OpenBoard();
        return Repeat([&puzzle] { puzzle.LoadLevel(Level()); }, [] { plain.Fill(); });
    }

    static Comparison FindGroups()
    {
        BlockGrid& grid = OpenBoard().Grid();
        return Repeat([&grid] { grid.SetBlockState(); }, [] { plain.FindGroups(); });
    }

    // Every second block goes, and new ones follow until the board is still.
    static Comparison FallAndRefill()
    {
        Puzzle& puzzle = OpenBoard();
        const auto refill = [&puzzle] {
            for (const Point p : puzzle.Grid().AllCells())
                if (p.y % 2 == 0) puzzle.Grid().BlockDestroy(p);
            puzzle.MoveBlock();
            while (!puzzle.IsSettled()) GameLoop::Step();
        };
        return Repeat(refill, [] { plain.FallAndRefill(); });
    }

    static Comparison SettledStep()
    {
        OpenBoard();
        return Repeat(GameLoop::Step, [] { plain.FindGroups(); });
    }

    // From the first tap to the end of the show. Watched, the same takes a thousand times as long as the least.
    static Comparison PlayLevel()
    {
        auto& puzzle = static_cast<PuzzleCtrl&>(OpenBoard());
        // Static, so that both closures reach it without a capture. Until a play has ended it is
        // 0, and the other side returns at once; after 90 seconds of play it waits 0.09.
        static double watched = 0;  // Seconds.
        const auto play = [&puzzle] {
            gameRandom.Seed(1);
            const double start = gameTime.Now();
            puzzle.LoadLevel(Level());
            while (puzzle.GetOutcome() == PuzzleCtrl::Outcome::Playing) {
                if (puzzle.IsWaitingForTap()) TapRatings::TapBest(puzzle);
                GameLoop::Step();
            }
            watched = gameTime.Now() - start;
        };
        return {play, [] { Wait(watched / 1000); }};
    }

private:
    static inline PlainBoard plain;

    static Puzzle& OpenBoard()
    {
        Puzzle& puzzle = Node::Root().AddChild("Puzzle").Add<PuzzleCtrl>();
        puzzle.LoadLevel(Level());
        GameLoop::Steps(2);
        plain.Fill();
        return puzzle;
    }

    static Comparison Repeat(const Work& work, const Work& least)
    {
        const auto repeat = [](const Work& once) {
            // Copies the job, since the references given to Repeat may end with the call, before
            // anybody runs the result.
            return [once] {
                for (int i = 0; i < repeats; ++i) once();
            };
        };
        return {repeat(work), repeat(least)};
    }
};

}  // namespace quillow
