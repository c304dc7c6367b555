// What a run of the solver came to, level by level.
#pragma once
#include <cstdio>
#include <map>

#include "devtools/solver/GreedyAgent.h"
#include "devtools/solver/SolverManager.h"
#include "engine/data/WireWriter.h"
#include "foundation/MobileStorage.h"
#include "foundation/Root.h"
#include "level_data/LevelFiles.h"

namespace quillow {

class SolverTable {
public:
    // What a run that is stopped has begun, but not finished, would mislead. False: there is nothing else.
    bool Print() const
    {
        const int unfinished = SolverManager::CurrentPlayCount() > 0 ? SolverManager::CurrentLevelIndex() : 0;
        if (levels.empty() || (levels.size() == 1 && levels.contains(unfinished))) return false;
        std::printf("%s", head);
        for (const auto& [level, plays] : levels) {
            if (level == unfinished) continue;
            const auto average = [](int sum, int count) { return count > 0 ? double(sum) / count : 0; };
            std::printf("| %d | %d | %.0f%% | %.1f | %.1f |\n", level, plays.moves,
                        100 * average(plays.wins, plays.count), average(plays.movesLeft, plays.wins),
                        average(plays.missing, plays.count - plays.wins));
        }
        for (const auto& [level, plays] : levels)
            if (plays.frozen > 0)
                std::printf("\nLevel %d stood still in %d plays, which count as lost: a fault of the game.\n", level,
                            plays.frozen);
        for (const auto& [level, plays] : levels)
            if (IsOutdated(level))
                std::printf("\nLevel %d was played as it was before its last save: \"Make\" first.\n", level);
        return true;
    }

private:
    // Designers save texts, and the game plays what was made of them.
    static bool IsOutdated(int level)
    {
        if (MobileStorage::GetProjectRootPath().empty()) return false;
        LevelData saved, played = Root::Data()->levelData[size_t(level) - 1];
        if (!LevelFiles(MobileStorage::GetBasePath(Root::GetPostfix())).Read(level - 1, saved)) return false;
        played.key = saved.key;
        played.stage = saved.stage;  // Its place counts, not what it says.
        return WriteWire(saved) != WriteWire(played);
    }

    static constexpr const char* head = R"(# How the solver does
It taps what brings the goals closest at once, keeps its items until they reach some, and plans nothing else.
`quillow --no-window RunGroup=/tmp/results Levels=1-100 PlayCount=1600 MoveMultiplier=1` prints this table.

| Level | Moves | Won | Moves left | Missing when lost |
|--:|--:|--:|--:|--:|
)";

    struct Plays {
        int moves = 0;  // The level's own.
        int count = 0, wins = 0;
        int frozen = 0;     // Of them.
        int movesLeft = 0;  // At all wins together.
        int missing = 0;    // At all losses: what the missions still asked for.
    };

    void Add(const CustomSolverResult& result)
    {
        Plays& plays = levels[result.levelIndex];
        plays.moves = result.allowedMoveCount;
        ++plays.count;
        plays.wins += result.isCleared;
        plays.frozen += !result.endResult.empty();
        if (result.isCleared) plays.movesLeft += result.allowedMoveCount - result.moveCount;
        plays.missing += result.remainMissionCount;
    }

    std::map<int, Plays> levels;
    Subscription results = GreedyAgent::onResult.Subscribe([this](const CustomSolverResult& result) { Add(result); });
};

}  // namespace quillow
