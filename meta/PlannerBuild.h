#pragma once

namespace quillow {

// The episodes, and with them how far the game goes: two of 10 levels, then as many of 20 as there are. A chest waits
// at the end of each. Levels are given by their index in the data, which counts from 0.
class PlannerBuild {
public:
    // As players count: from 1. Designers may set it before the last that there is (board/DudeDadovConstant.h).
    static int LastLevelNumber();
    static int CurrentLevelNumber();  // The first that is not cleared, else the last. From 1, too.

    static int PackageCount();                   // Only whole episodes, if there are any.
    static int GetPackageIndex(int levelIndex);  // The episode of a level.
    static int GetStartLevelIndex(int packageIndex);
    static int GetLevelCount(int levelIndex);  // Of its episode.
    static int GetClearCount(int levelIndex);  // Of them, those that the player has cleared.

    // The chest of the level's episode: 1 once the player has taken it. Set it in the `Wallet::Grant` that gives what
    // is in the chest.
    static int GetPackageRewardState(int levelIndex);
    static void SetPackageRewardState(int levelIndex, int value);
    static bool OpenPackageReward(int levelIndex);  // The level was its episode's last, and the chest can be opened.
};

}  // namespace quillow
