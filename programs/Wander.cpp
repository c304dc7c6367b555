// Plays the whole game without a plan and tells where it ended, if it did.
#include <cstdio>
#include <cstdlib>

#include "programs/CommandLine.h"
#include "scripting/TemporaryFolder.h"
#include "scripting/Wanderer.h"

// Lets one or more players wander for the same number of steps, each with its own seed, and prints
// faults, totals and what was seen for each.
int main(int count, char** words)
{
    using namespace quillow;
    CommandLine line(count, words,
                     "wander [STEPS [FIRST SEED [PLAYERS]]]\n"
                     "Plays the whole game without a plan, 10000 steps by itself, and tells where it ended.\n");
    const int steps = line.TakeNumber(10000), first = line.TakeNumber(1, 0), players = line.TakeNumber(1);
    line.End();
    // The final 0 keeps a driver that the caller has already set.
    setenv("SDL_AUDIODRIVER", "dummy", 0);
    size_t faults = 0;
    for (int seed = first; seed < first + players; ++seed) {
        // Each player starts in a folder of its own, declared first so that it outlasts the
        // player.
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
    // A comparison, as the count itself would not fit an exit status: 256 would come out as 0.
    return faults > 0;
}
