// Plays thousands of levels without pictures and tells what went wrong: soak [LEVELS [FIRST SEED]]
#include "scripting/Soak.h"

#include <cstdio>
#include <cstdlib>

#include "engine/data/Log.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"
#include "foundation/Root.h"
#include "puzzle/PuzzleCtrl.h"

int main(int count, char** words)
{
    using namespace quillow;
    if (count > 1 && std::atoi(words[1]) < 1) {
        std::puts("soak [LEVELS [FIRST SEED]]: plays random levels without pictures and tells what went wrong.");
        return 0;
    }
    std::setvbuf(stdout, nullptr, _IOLBF, BUFSIZ);  // What a run has found outlives it, also when it is killed.
    constexpr int winInterval = 4, tellInterval = 1000;
    const int levels = count > 1 ? std::atoi(words[1]) : 5000;
    const int first = count > 2 ? std::atoi(words[2]) : 1;
    EngineLog::SetLeastKind(LogKind::Warning);
    Soak soak(Node::Root().AddChild("Puzzle").Add<PuzzleCtrl>());
    Root::SetPostfix("MASTER");
    DataRoot* data = Root::Data();
    size_t told = 0;
    for (int i = 0; i < levels; ++i) {
        const uint64_t seed = uint64_t(first + i);
        if (data && seed % 10 == 0)
            soak.Play(data->levelData[seed / 10 % data->levelData.size()], seed);
        else
            soak.PlayRandom(seed);
        if (seed % winInterval == 0) soak.Win(seed);
        for (; told < soak.faults.size(); ++told) std::printf("%s\n", soak.faults[told].c_str());
        if (soak.levels % tellInterval == 0 && soak.levels < levels) std::printf("%d levels ...\n", soak.levels);
    }
    std::printf("%d levels, %d cleared, %d failed, %ld frames, result %016lx, %zu faults\n", soak.levels, soak.clears,
                soak.fails, soak.frames, soak.result, soak.faults.size());
    GameLoop::Reset();
    return soak.faults.empty() ? 0 : 1;
}
