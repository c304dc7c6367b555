#pragma once
#include <string>
#include <vector>

#include "engine/data/Event.h"
#include "engine/data/Random.h"
#include "foundation/LevelData.h"

namespace quillow {

class PuzzleCtrl;

// Plays level after level as badly as players can: it taps anything at any time, uses tools, skips, goes on after a
// fail, and leaves in the middle of whatever happens. The same seed plays the same.
class Soak {
public:
    explicit Soak(PuzzleCtrl& puzzle);

    void Play(const LevelData& level, uint64_t seed);  // To its end, or until the player leaves.
    void PlayRandom(uint64_t seed);                    // A level that the seed makes.
    void Win(uint64_t seed);  // The same level, if it is sound, with all the moves and tools that it takes.

    int levels = 0, clears = 0, fails = 0;
    int wins = 0;  // Of the sound levels.
    long frames = 0;
    uint64_t result = 0;              // Of all that was played.
    std::vector<std::string> faults;  // One line each, with the seed that shows it.

private:
    const LevelData& MakeLevel(uint64_t seed);
    void Start(const LevelData& level);
    bool StepToNextTurn();  // False: the player has left, or waits without end.
    void TapAnywhere();
    void ChooseTool();
    void SkipShow();
    bool CheckBoard();
    void OnEnd();
    void Report(const std::string& text);

    PuzzleCtrl& puzzle;
    const LevelData* level = nullptr;
    Random chance;  // Of the player; that of the game is another.
    uint64_t seed = 0;
    int framesToStay = 0;
    std::vector<Subscription> subscriptions;
};

}  // namespace quillow
