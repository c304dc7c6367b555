#pragma once
#include <vector>

#include "foundation/Item.h"

namespace quillow {

// The popup "RewardChestPopup" opens the chest of an episode, gives what is in it and marks it as taken. Ask
// `PlannerBuild::OpenPackageReward` before. Its answer tells nothing that is not saved by then.
struct RewardChestPopup {
    struct Param {
        int LevelIndex = 0;  // The last level of the episode.
    };
    static std::vector<Item> ChooseRewardItems(int levelIndex);
    static int GetCoinAmount();  // For a chest without an episode: 20 to 100, less is likelier.
    static void Give(const std::vector<Item>& rewards, int levelIndex);
};

// The popup "PackageRewardPopup" tells when a chest can be opened. It answers true when it was closed, and false when
// the player goes on with its button.
struct PackageRewardPopup {
    struct Param {
        int endLevelIndex = 0;
    };
};

}  // namespace quillow
