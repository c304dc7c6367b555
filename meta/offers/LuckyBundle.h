#pragma once
#include "foundation/DateTime.h"

namespace quillow {

// An offer that is open for a day, and comes back a week later. Each question may open it, or see that it is over.
class LuckyBundle {
public:
    static bool IsLuckyBundle();  // It is open.
    static bool IsShowBanner();   // Where the player has run out of moves, too.
    static TimeSpan GetLeftTime();

    // Its popup opens by itself as long as the player has never seen it.
    static bool IsShowPopup();
    static void ShowPopup();              // It is there.
    static void SetResult(bool isTaken);  // What the popup answered.
};

}  // namespace quillow
