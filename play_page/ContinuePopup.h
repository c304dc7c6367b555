#pragma once
#include <vector>

#include "play_page/LevelParam.h"

namespace quillow {

// How the player goes on without moves.
enum class ContinueType {
    Free,  // Once ever.
    Coin,
    Video,
    Cancel
};

// The popup "ContinuePopup" offers more moves. It answers a `ContinueType`; nothing counts as `Cancel`.
struct ContinuePopup {
    static constexpr int retryCoin[] = {900, 1900, 2900, 3900, 4900};  // The last one counts for all that follow.

    struct Param {
        int retryCount = 0;  // How often the player paid for more in this play.
        LevelParam level{};
        std::vector<int> missionsLeft{};  // See PuzzleMission::CountsOf.
    };
};

}  // namespace quillow
