#pragma once
#include <memory>
#include <optional>

#include "foundation/DataRoot.h"

namespace quillow {

struct LevelClear;
struct LevelStart;
struct PlayerSteps;

// The level that is played, and what its plays leave behind in the saved game: results, levels that have opened, and
// how well the player fares, by which the next boards are made easier or harder.
class LevelProgress {
public:
    bool Open();  // The data's current level, or its first. False: there are no levels.
    DataRoot& Data() const { return *data; }
    LevelData& Level() const { return *level; }
    LevelStart Start();  // The next play.

    void Win(const LevelClear& clear);         // Once in a play.
    void SaveRecord(const LevelClear& clear);  // Again when the result has become better.
    void Lose();
    void CheatClear(int index, int stars = 0);  // For developers: that level counts as cleared, and the next opens.
    // For developers: the next boards are made like that, and without steps again by how well the player fares.
    static void CheatSteps(std::optional<PlayerSteps> steps);
    static bool GoOn();  // To the first level that is not cleared, else to the one that follows. False: none does.

private:
    void Unlock(int index);

    std::shared_ptr<DataRoot> data;  // Another set may be loaded while the level is played.
    LevelData* level = nullptr;
};

}  // namespace quillow
