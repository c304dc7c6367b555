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
    bool Open();  // The data's current level, or its first. False: there are no levels.
    DataRoot& Data() const { return *data; }
    LevelData& Level() const { return *level; }
    LevelStart Start();  // The next play.

    void Win(const LevelClear& clear);         // Once in a play.
    void SaveRecord(const LevelClear& clear);  // Again when the result has become better.
    void Lose();
    void CheatClear(int index, int stars = 0);  // For developers: that level counts as cleared, and the next opens.
    static bool GoOn();  // To the first level that is not cleared, else to the last. False: there are no levels.

    // For developers: how the next boards are made, whatever the player does. -1: by how well he fares.
    static inline int customEasyRate = -1;
    static inline int customHardMode = -1;  // 0 for no hard boards, 1 for hard ones only.

private:
    void Unlock(int index);

    std::shared_ptr<DataRoot> data;  // Another set may be loaded while the level is played.
    LevelData* level = nullptr;
};

}  // namespace quillow
