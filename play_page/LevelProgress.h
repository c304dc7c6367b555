#pragma once
#include <memory>

#include "foundation/DataRoot.h"

namespace quillow {

struct LevelClear;
struct LevelStart;

// The level that is played, and what its plays leave behind in the saved game: results, levels that have opened, and
// how well the player fares, by which the next boards are made easier or harder.
class LevelProgress {
public:
    bool Open();  // The data's current level, or the first that is not cleared. False: there are no levels.
    DataRoot& Data() const { return *data; }
    LevelData& Level() const { return *level; }
    LevelStart Start();  // The next play.

    void Win(const LevelClear& clear);         // Once in a play.
    void SaveRecord(const LevelClear& clear);  // Again when the result has become better.
    void Lose();
    void CheatClear(int index, int stars = 0);  // For developers: that level counts as cleared, and the next opens.
    static bool GoOn();  // To the next level that is not cleared, or the last. False: there are no levels.

private:
    void Unlock(int index);

    std::shared_ptr<DataRoot> data;  // Another set may be loaded while the level is played.
    LevelData* level = nullptr;
};

}  // namespace quillow
