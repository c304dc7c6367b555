#pragma once

namespace quillow {

struct LevelClear;
struct LevelStart;

// What plays of the data's current level leave behind in the saved game: results, levels that have opened, and how
// well the player fares, by which the next boards are made easier or harder.
class LevelProgress {
public:
    static LevelStart Start();  // For the next play.

    static void Win(const LevelClear& clear);         // Once in a play.
    static void SaveRecord(const LevelClear& clear);  // Again when the result has become better.
    static void Lose();
};

}  // namespace quillow
