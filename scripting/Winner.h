#pragma once
#include <string>

namespace quillow {

class LevelData;
class PuzzleCtrl;

// A player with all the moves and tools that a level can take. What he cannot clear, nobody can.
class Winner {
public:
    // Answers what is left when he gives up; nothing when he has won.
    static std::string Play(PuzzleCtrl& puzzle, const LevelData& level);
};

}  // namespace quillow
