#pragma once

namespace quillow {

// The offer for new players: open until it is taken, and hidden while the lucky bundle is open.
class BeginnersBundle {
public:
    static bool IsBeginnersBundle();

    // Its popup opens by itself once ever: whoever shows it says so.
    static bool IsShowPopup();
    static void ShowPopup();
    static void SetResult(bool isPurchased);  // What the popup answered.
};

}  // namespace quillow
