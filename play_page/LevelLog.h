#pragma once
#include <span>
#include <string>
#include <variant>
#include <vector>

#include "board/BlockTypes.h"
#include "engine/scene/Event.h"

namespace quillow {

class DataRoot;
class Mission;

// One thing that analytics shall know of a play.
struct LevelReport {
    enum class Kind {
        Event,
        AttributionEvent,
        LogEvent,  // Of the maker's own log.
        StageStart,
        StageEnd,
        ClearInfoStart,
        ClearInfoContinue,
        ClearInfoItem,
        ClearInfoEnd,
    };
    using Value = std::variant<int, std::string>;

    Kind kind = Kind::Event;
    std::string name;
    std::vector<Value> values;
};

// How a play ended.
struct LevelEnd {
    GameOver reason = GameOver::CLEAR;
    std::span<const Mission> missions;  // With what is left of them.
    ScoreInfo score;
    int touchCount = 0;  // Moves made.
    int retryCount = 0;  // How often the player went on without moves.
};

// Reports each play of a level. Whoever sends reports subscribes.
class LevelLog {
public:
    static inline Event<const LevelReport&> onReport;

    static void StartLogging(const LevelData& level, int easyStep);
    static void EndLogging(DataRoot& data, const LevelData& level, const LevelEnd& end);
    static void OnContinueGame(int addedMoves);
    static void AddUsedItem(const std::string& id, int stage);
    static void SpendHeart(int stage);

    static void SetFirstStage(DataRoot& data);             // For what is logged before the first play.
    static std::string StageText(const LevelData& level);  // By which all reports of a level are found.
};

}  // namespace quillow
