#pragma once
#include "foundation/Prefs.h"

namespace quillow {

// The popup "FreeBoosterPopup" offers a booster for a video after a failed level. It answers true when the video was
// watched: the booster waits.
class FreeBoosterPopup {
public:
    static bool IsShowTime();

    // A failed level makes the offer possible, a cleared one ends that.
    static bool FirstFailOnToday();
    static void SetFirstFailOnToday(bool hasFailed);

    static void Refuse();  // The second time in a row ends the offer for a day.
    static void Accept();

    // The start booster that a video brought, by its place among the three, until a level has begun with it. Meanwhile
    // none is offered here. -1: none.
    static inline const IntPref waitingBooster{"FreeBooster_Given"};
};

}  // namespace quillow
