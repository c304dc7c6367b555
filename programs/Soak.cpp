// Plays thousands of levels without pictures and tells what went wrong.
#include "scripting/Soak.h"

#include <cstdio>

#include "engine/data/Log.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"
#include "foundation/Root.h"
#include "programs/CommandLine.h"
#include "puzzle/PuzzleCtrl.h"

// Plays one level per seed on a single puzzle, counting up from the first seed, and prints faults
// as they come. The Soak object gathers faults and totals over the whole run; the exit status is 1
// if there was a fault.
int main(int count, char** words)
{
    using namespace quillow;
    CommandLine line(count, words,
                     "soak [LEVELS [FIRST SEED]]\n"
                     "Plays random levels without pictures, 5000 by itself, and tells what went wrong.\n");
    const int levels = line.TakeNumber(5000), first = line.TakeNumber(1, 0);
    line.End();
    std::setvbuf(stdout, nullptr, _IOLBF, BUFSIZ);  // What a run has found outlives it, also when it is killed.
    constexpr int winInterval = 4, tellInterval = 1000;
    EngineLog::SetLeastKind(LogKind::Warning);
    Soak soak(Node::Root().AddChild("Puzzle").Add<PuzzleCtrl>());
    Root::SetPostfix("MASTER");
    DataRoot* data = Root::Data();
    size_t told = 0;
    for (int i = 0; i < levels; ++i) {
        const uint64_t seed = uint64_t(first + i);
        // Every tenth seed plays a level of the set, the others a random one: seed 120 takes index
        // 12, wrapped at the set's size. Without data all are random.
        if (data && seed % 10 == 0)
            soak.Play(data->levelData[seed / 10 % data->levelData.size()], seed);
        else
            soak.PlayRandom(seed);
        if (seed % winInterval == 0) soak.Win(seed);
        // told outlives the round, so each fault is printed just once.
        for (; told < soak.faults.size(); ++told) std::printf("%s\n", soak.faults[told].c_str());
        // Left out after the last level, where the summary follows.
        if (soak.levels % tellInterval == 0 && soak.levels < levels) std::printf("%d levels ...\n", soak.levels);
    }
    std::printf("%d levels, %d cleared, %d failed, %ld frames, result %016lx, %zu faults\n", soak.levels, soak.clears,
                soak.fails, soak.frames, soak.result, soak.faults.size());
    GameLoop::Reset();
    return soak.faults.empty() ? 0 : 1;
}
