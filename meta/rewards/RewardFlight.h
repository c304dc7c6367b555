#pragma once
#include "engine/data/Handle.h"

namespace quillow {

class Node;
class OverlayStatusInfo;
class Particles;
struct Item;

// Where the rewards of a popup go when the player claims them: coins and unlimited lives into the counters above
// the popup, all else to the button. They are the player's by then.
struct RewardFlight {
    Handle<Node> claimButton;
    Handle<Particles> sparkles;

    // Before a single reward is given: only its counter shows, and keeps its number until the reward arrives. Null: it
    // has none.
    static OverlayStatusInfo* BorrowCounter(const Item& reward);
    // Before the rewards are given: the counters hide, and know what the player had.
    static void HideCounters();
    static void ShowCounters();  // With that.

    void Fly(Node& card, const Item& reward) const;
};

}  // namespace quillow
