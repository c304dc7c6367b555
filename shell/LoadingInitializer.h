#pragma once

#include "engine/data/AtReset.h"
#include "platform/AsyncUtility.h"

namespace quillow {

// What has to be there before the first page: the levels, the platform with its modules, the trusted clock.
class LoadingInitializer {
public:
    static Task<> Initialize(Progress progress = {});  // Reports up to 0.5, the first half of the loading bar.
    static bool IsAwaken() { return isAwaken; }        // It has come to its end.

    static void SetABTest();      // Puts the levels to use that the player's device was drawn for.
    static void ChangeDataSet();  // For developers: the next set of the test.

private:
    static inline bool isAwaken = false;
    static inline const AtReset reset{[] { isAwaken = false; }};
};

}  // namespace quillow
