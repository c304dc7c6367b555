#pragma once
#include <vector>

#include "foundation/Item.h"

namespace quillow {

// The gift for who comes back after three days: unlimited lives, a booster, and more moves until the next clear.
class WelcomeBack {
public:
    static constexpr int extraMoves = 5;

    static void Start();  // Joins the automatic popups and the course of the game.

    static void SetLastPlay();  // The player leaves.
    static bool IsWelcomeBack();
    static std::vector<Item> GetRewardItems();
    static void ShowPopup();   // The gift was given; to be called in the same `Wallet::Grant`.
    static int ExtraMoves();   // For each level that starts now.
    static void ClearLevel();  // Ends them.
};

}  // namespace quillow
