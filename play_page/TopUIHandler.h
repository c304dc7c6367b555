#pragma once
#include <vector>

#include "engine/motion/Tween.h"

namespace quillow {

class Label;
class LocalizationText;
class Puzzle;
class PuzzleMission;
class PuzzleProgress;
struct ScoreInfo;

// What stands above the board: the level's number, the moves left, its missions and the score.
class TopUIHandler : public Component {
public:
    void Init(Puzzle& puzzle);  // Each time that a level was loaded.
    void UpdateRemainCount(int count);
    void BeatMoves(int beats);  // There are few left.
    void SetProgress(const ScoreInfo& scoreInfo);
    void SetCurrentLevelText(int level, bool isHardLevel);

    Node* topUIRoot = nullptr;      // Shaken by explosions.
    Node* trTopEndPoint = nullptr;  // The board begins below it.
    Node* missionRoot = nullptr;    // Holds the missions, on their board.
    Label* remainCount = nullptr;

    void Describe(Fields& fields) override;

private:
    void ShowMoves(int count);
    void SetMissions(Puzzle& puzzle);

    std::vector<PuzzleMission*> largeSlots, smallSlots;  // Few missions share the room of many.
    PuzzleProgress* puzzleProgress = nullptr;
    LocalizationText* txtCurrentLevel = nullptr;
    LocalizationText* txtCurrentHardLevel = nullptr;
    int moves = 0;       // As they are.
    int shownMoves = 0;  // While they are counted up.
    Tween countingUp;
};

}  // namespace quillow
