#pragma once
#include <array>
#include <string>

#include "foundation/DateTime.h"
#include "foundation/Item.h"

namespace quillow {

// Three missions a day, one after the other, each with a reward. What a level counts for them is kept when it is
// cleared.
class DailyMission {
public:
    static constexpr int OpenLevel = 25;  // Levels to clear before.
    static constexpr int MaxStep = 3;     // Missions a day.

    enum class Type {  // Its number is stored, so new ones come last.
        CreateRocket,
        CreateBomb,
        CreatePop,
        Merge2Rocket,
        MergeRocketBomb,
        MergeRocketPop,
        Merge2Bomb,
        MergeBombPop,
        Merge2Pop,
        RemainedMove5,
        RemainedMove3,
        GetStar3,
    };
    struct Mission {
        Type type{};
        int value = 0;      // How often.
        int movesLeft = 0;  // At a clear that counts.

        std::string TextKey() const;            // Its text takes both numbers.
        std::string GetIconSpriteName() const;  // In the names of its pictures.
        std::string Icon() const;               // The small one.
    };

    // There is a mission to work on. Offline there is none. With the first question of a day its missions are drawn.
    static bool IsDailyMission();
    static bool IsClear();  // And its reward waits.

    static int Step();  // Missions of today whose rewards were taken.
    static const Mission* CurrMission();
    static std::array<Mission, MaxStep> GetMissions();  // Today's.
    static Item GetRewardItem();                        // For the current one.
    static void SetNextMission();                       // To be called inside `Wallet::Grant`, with the reward.
    static TimeSpan GetLeftTime();                      // Until the next ones.

    // ---- Progress of the current mission ----
    static int Count();         // As it is stored,
    static int PrevCount();     // as the player last saw it,
    static int CurrentCount();  // and what this play has counted. It is lost when the level is.
    static bool IsCollected() { return CurrentCount() > 0; }
    static bool IsShowAnimation() { return PrevCount() != Count(); }
    static void InitMissionCount();   // The player has seen it all.
    static void ResetMissionCount();  // The same, while there is a mission.

    // ---- Its popup ----
    static bool IsShowUnlockPopup();  // The player does not know the missions yet.
    static bool IsShowClearPopup();   // The last clear completed one.
    static void OnShowPopup();        // Neither is due any more, nor the mark of the icon.
    static bool IsAlarm();            // There are missions that the player has not seen.

    // ---- For developers ----
    static void CheatClear();     // The current mission.
    static void CheatAllClear();  // All of today; the last reward waits.
    static void CheatReset();     // Draws new ones.

    static void Start();  // With the program.
};

}  // namespace quillow
