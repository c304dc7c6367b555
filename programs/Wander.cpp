// Plays the whole game without a plan and tells where it ended, if it did: wander [STEPS [FIRST SEED [PLAYERS]]]
#include <cstdio>
#include <cstdlib>
#include <filesystem>

#include "scripting/TemporaryFolder.h"
#include "scripting/Wanderer.h"

int main(int count, char** words)
{
    using namespace quillow;
    const int steps = count > 1 ? std::atoi(words[1]) : 10000;
    const int first = count > 2 ? std::atoi(words[2]) : 1;
    const int players = count > 3 ? std::atoi(words[3]) : 1;
    setenv("SDL_AUDIODRIVER", "dummy", 0);
    size_t faults = 0;
    for (int seed = first; seed < first + players; ++seed) {
        const TemporaryFolder folder;
        Wanderer player(folder, uint64_t(seed));
        player.Play(steps);
        for (const std::string& fault : player.faults) std::printf("seed %d: %s\n", seed, fault.c_str());
        std::printf("seed %d: %d starts, %d kills, %d levels won, %d lost, %zu faults\n", seed, player.lives,
                    player.kills, player.levelsWon, player.levelsLost, player.faults.size());
        for (const std::string& name : player.seen) std::printf("  saw %s\n", name.c_str());
        std::fflush(stdout);  // Before the next fork.
        faults += player.faults.size();
    }
    return faults > 0;
}
