#pragma once

namespace quillow {

// The offer for new players: open until it is taken, and hidden while the lucky bundle is open.
class BeginnersBundle {
public:
    static bool IsBeginnersBundle();

    // Its popup opens by itself as long as the player has never seen it.
    static bool IsShowPopup();
    static void ShowPopup();              // It is there.
    static void SetResult(bool isTaken);  // What the popup answered.
};

}  // namespace quillow
