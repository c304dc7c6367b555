#pragma once
#include <vector>

namespace quillow {

class LevelData;
struct TutorialModel;

// Finds the steps of a level's tutorial. Each is given out once in a play.
class TutorialInfo {
public:
    static void TutorialInit(LevelData& level);                                   // None has been shown.
    static std::vector<TutorialModel*> GetTutorials(LevelData& level, int turn);  // Those due after that many moves.
};

}  // namespace quillow
