#pragma once

#include "engine/data/AtReset.h"
#include "foundation/Prefs.h"
#include "platform/AsyncUtility.h"

namespace quillow {

// What has to be there before the first page: the levels, the platform with its modules, the trusted clock.
class LoadingInitializer {
public:
    static Task<> Initialize(Progress progress = {});  // Reports up to 0.5, the first half of the loading bar.
    static bool IsAwaken() { return isAwaken; }        // It has come to its end.

    // The set that the player's device was drawn for, or a developer has chosen since.
    static inline const StringPref postfix{"AB_TEST_DATA_SET", "MASTER"};
    static inline bool isForPlayers = false;  // Only they are drawn: tests and tools begin with MASTER.
    static void SetABTest();                  // Puts it to use.
    static void ChangeDataSet();              // For developers: the next set of the list.

private:
    static inline bool isAwaken = false;
    static inline const AtReset reset{[] { isAwaken = isForPlayers = false; }};
};

}  // namespace quillow
