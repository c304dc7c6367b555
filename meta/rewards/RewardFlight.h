#pragma once
#include "engine/data/Handle.h"

namespace quillow {

class Node;
class OverlayStatusInfo;
class Particles;
struct Item;

// Where the rewards of a popup go when the player claims them: coins and lives into the counters above the popup,
// all else to where its button was, which has left by then. The wallet has them by then.
struct RewardFlight {
    Handle<Node> claimButton;
    Handle<Particles> sparkles;

    static OverlayStatusInfo* CounterOf(const Item& reward);  // Null: it has none, or no popup shows them.

    // Before the rewards are given: the counters hide, and know what the player had.
    static void HideCounters();
    static void ShowCounters();  // With that.

    void Fly(Node& card, const Item& reward) const;
};

}  // namespace quillow
