#pragma once
#include <string>
#include <vector>

#include "analytics/logs/LogHelper.h"

namespace quillow {

class Fields;

enum class WinInfo { CANCEL = -1, FAIL, WIN };

struct ClearMissionInfo {
    void Describe(Fields& fields);

    std::string name;
    int count = 0;
};

// What is known when a play begins,
struct PlayIn {
    void Describe(Fields& fields);

    int previousStar = 0;
    bool isFirstTry = false;
    int givenMove = 0;
    std::vector<ClearMissionInfo> missions{};  // With what is to be collected.
};

// and when it ends.
struct PlayOut {
    void Describe(Fields& fields);

    WinInfo win = WinInfo::FAIL;
    int star = 0;
    int leftMove = 0;
    std::vector<ClearMissionInfo> missions{};  // The same, with what is left.
    int continueCount = 0;                     // Counted by the logger.
    std::string failReason{};
    std::string narrowness{};
    int score = 0;
};

// Follows one play of a level and tells of it once, at its end: "Clearinfo". Meanwhile the records of items and offers
// carry the play's own name.
class ClearInfoLogger {
public:
    // What happened in between.
    struct Course {
        void Describe(Fields& fields);

        int earnMoveCount = 0;
        std::string assetBundleVersion{}, dynamicDifficulty{}, stageName{};
        std::vector<std::string> usedItems{}, inventoryItems{};
    };

    ClearInfoLogger(PlayIn start, const std::string& dynamicDifficulty);
    void OnContinue(int addedMoves);
    void AddUsedItem(const std::string& itemId) { course.usedItems.push_back(itemId); }
    void AddInventoryItem(const std::string& itemId);  // With what the player has of it.
    void FinishProcessWith(PlayOut end);

    static void SendSavedPlay();  // Older versions kept one when the program ended; it is told now.

private:
    PlayIn start;
    Course course;
    int continueCount = 0;
    ChanceClock clock;
};

}  // namespace quillow
