#pragma once
#include "engine/scene/Routine.h"

namespace quillow {

// The popup "HavingFunPopup" asks once whether the player enjoys the game. It answers a `RateType`.
class HavingFunPopup {
public:
    enum class RateType { LOVE, NOTREALLY, CLOSE };

    static bool IsShowingCondition();
    static void SetHasOpenPopupShown();
    static Task<> ShowNextPopupAsType(RateType type);  // Leads to the store, or to a letter to us.
};

}  // namespace quillow
