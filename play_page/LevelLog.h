#pragma once
#include <functional>
#include <span>
#include <string>

#include "analytics/EventParameters.h"
#include "board/BlockTypes.h"

namespace quillow {

class DataRoot;
class Mission;

// The maker's own log, which only phones of players keep.
class TessorEvent {
public:
    // A play of a stage without a number. Only one can run.
    static void startStageEvent(const std::string& stage);
    static void endStageEvent(bool isCleared, int starCount, float narrowness);
    static void logEvent(const std::string& eventName, const EventParameters& values);
    static std::function<bool()> isEnable;  // Developers and tests may listen on other machines.
};

// How a play ended.
struct LevelEnd {
    GameOver reason = GameOver::CLEAR;
    std::span<const Mission> missions;  // With what is left of them.
    ScoreInfo score;
    int touchCount = 0;  // Moves made.
    int retryCount = 0;  // How often the player went on without moves.
};

// Tells analytics of each play of a level.
class LevelLog {
public:
    static inline bool isSessionSync = true;  // Off: no start is told of in a player's first session.
    // A level that was left without an end, as developers can, counts as cleared.
    static void StartLogging(LevelData& level, int easyStep);
    static void EndLogging(DataRoot& data, const LevelData& level, const LevelEnd& end);
    static void OnContinueGame(int addedMoves);
    static void AddUsedItem(const std::string& id, int stage);
    static void AddFreeItem(const std::string& id);  // Used, but not out of the wallet.
    static void SpendHeart(int stage);

    static int Percent(int part, int whole);  // Cut to whole ones; of nothing it is 0.

    static void SetFirstStage(DataRoot& data);  // For what is logged before the first play.
};

}  // namespace quillow
