#pragma once
#include <vector>

namespace quillow {

class LevelData;

// How the player goes on without moves.
enum class ContinueType {
    Free,  // Once ever.
    Coin,
    Video,
    Cancel
};

// The popup "ContinuePopup" offers more moves. It answers a `ContinueType`; nothing counts as `Cancel`.
struct ContinuePopup {
    struct Param {
        int retryCount = 0;  // How often the player paid for more in this play.
        const LevelData* level = nullptr;
        std::vector<int> missionsLeft{};  // See PuzzleMission::CountsOf.
    };
};

}  // namespace quillow
