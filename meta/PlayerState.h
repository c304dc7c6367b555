#pragma once
#include "engine/data/Event.h"

namespace quillow {

// What pages and popups show can also change while they are open. Who shows it reads it anew then.
struct PlayerState {
    static inline Event<> onGranted;   // By `Wallet::Grant`. Counters into which a reward flies wait for it.
    static inline Event<> onUnlocked;  // A tool or a booster can be used from now on.
};

}  // namespace quillow
