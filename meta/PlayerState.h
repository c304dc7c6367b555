#pragma once
#include "engine/data/Event.h"

namespace quillow {

// What pages and popups show changes also while they are open: a gift comes, a life comes back, a day begins. Who
// changes it raises the event; who shows it listens, and reads it anew.
struct PlayerState {
    enum class Part {
        Wallet,    // By `Wallet::Grant`. Counters into which a reward flies wait for it.
        Lives,     // By the clock.
        Unlocked,  // A tool or a booster can be used from now on.
        Daily,     // What a day offers: the next one begins, or the network comes or goes.
        Films      // One can be watched for a reward, or none any more.
    };
    static inline Event<Part> onChange;
    [[nodiscard]] static Subscription Follow(Part part, std::function<void()> show);  // Called whenever it changes.

    static void Start();  // With the program: begins to watch calendar, network and films.
};

}  // namespace quillow
