#pragma once
#include <span>
#include <string>

#include "analytics/logs/ClearInfoLogger.h"
#include "board/BlockTypes.h"

namespace quillow {

class LevelData;
class Mission;

// Feeds the level that is played into its log. Between the levels all calls do nothing.
class ClearInfoLogHelper {
public:
    static void OnStartGame(LevelData& level, int easyStep);
    static void OnContinueGame(int addedMoves);
    static void AddUsedItem(const std::string& id);  // Or the place where the player went on, such as "continue_1".
    static void OnEndGame(std::span<const Mission> missions, const ScoreInfo& score, GameOver type);

    static WinInfo ToWinInfo(GameOver type);
    // Of a clear, how many of the moves made were left; of a fail, how much of the missions: 1 is far from the edge.
    static std::string Narrowness(std::span<const Mission> missions, const ScoreInfo& score, GameOver type);
};

}  // namespace quillow
