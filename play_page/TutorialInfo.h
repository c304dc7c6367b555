#pragma once
#include <string>
#include <vector>

#include "board/BlockTypes.h"

namespace quillow {

class DataRoot;
class LevelData;
struct TutorialModel;

// Finds the steps of a level's tutorial. Each is given out once in a play.
class TutorialInfo {
public:
    static void TutorialInit(LevelData& level);                                   // None has been shown.
    static std::vector<TutorialModel*> GetTutorials(LevelData& level, int turn);  // Those due after that many moves.
    // What is told of a block or a cover where it comes first: the key of a text, or none.
    static std::string FindLesson(const DataRoot& data, BlockKind block, LayerType cover);
};

}  // namespace quillow
