// Plays every level of the set a hundred times and prints how it went. After a change of levels or rules:
//   build/dev/bin/winrates > levels/MASTER/RESULTS.md
// For one level, with or without another number of tries: winrates LEVEL [TRIES]
#include <array>
#include <cstdio>
#include <cstdlib>

#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"
#include "foundation/Root.h"
#include "puzzle/AutoPlayer.h"
#include "puzzle/PuzzleCtrl.h"

namespace {

using namespace quillow;

const char* const head = R"(# How the automatic player does
It always taps the cell that brings most at once, and plans nothing.
`build/dev/bin/winrates > levels/MASTER/RESULTS.md` makes this table anew.

| Level | Moves | Won | Moves left | With 1 / 2 / 3 stars | Missing when lost |
|--:|--:|--:|--:|:-:|--:|
)";

// What all tries at one level came to.
struct Results {
    int tries = 0;
    int wins = 0;
    int movesLeft = 0;  // At the wins, before the show at the end uses them.
    int missing = 0;    // At the losses: what the missions still asked for.
    std::array<int, 4> stars{};
};

Results PlayOften(PuzzleCtrl& puzzle, const LevelData& level, int tries)
{
    Results results{.tries = tries};
    for (int i = 1; i <= tries; ++i) {
        gameRandom.Seed(uint64_t(i));
        puzzle.LoadLevel(level);
        AutoPlayer::PlayToEnd(puzzle);
        if (puzzle.GetOutcome() == PuzzleCtrl::Outcome::Fail) {
            results.missing += puzzle.GetRemainMissionCount();
            continue;
        }
        ++results.wins;
        results.movesLeft += puzzle.Score().remainCount;
        ++results.stars.at(size_t(puzzle.Score().star));
    }
    return results;
}

void Print(const LevelData& level, const Results& results)
{
    const auto average = [](int sum, int count) { return count > 0 ? double(sum) / count : 0; };
    const auto [_, one, two, three] = results.stars;
    std::printf("| %d | %d | %.0f%% | %.1f | %d / %d / %d | %.1f |\n", level.stage + 1, level.touchLimit,
                100 * average(results.wins, results.tries), average(results.movesLeft, results.wins), one, two, three,
                average(results.missing, results.tries - results.wins));
}

}  // namespace

int main(int count, char** words)
{
    const int only = count > 1 ? std::atoi(words[1]) : 0;
    const int tries = count > 2 ? std::atoi(words[2]) : 100;
    EngineLog::SetLeastKind(LogKind::Warning);
    auto& puzzle = Node::Root().AddChild("Puzzle").Add<PuzzleCtrl>();
    Root::SetPostfix("MASTER");
    const DataRoot* data = Root::Data();
    if (!data) return 1;

    std::printf("%s", head);
    for (const LevelData& level : data->levelData)
        if (only == 0 || only == level.stage + 1) Print(level, PlayOften(puzzle, level, tries));
    GameLoop::Reset();
    return 0;
}
