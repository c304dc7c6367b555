#pragma once
#include <vector>

#include "foundation/Item.h"

namespace quillow {

// The wallet has a reward before its popup has shown it. When the program ends in between, the next start shows it.
class UnseenRewards {
public:
    static void Note(std::vector<Item> rewards);  // To be saved with them.
    static void Forget();                         // The player has seen them.
    static void HideFromCounters();               // Until they fly there.
    static void QueueAll();
    static void ForgetFirst();  // Of the queued ones.
};

}  // namespace quillow
