#pragma once
#include <array>
#include <vector>

#include "foundation/DateTime.h"
#include "foundation/Item.h"

namespace quillow {

// The prize wheel: each day one free spin, then up to five for coins on a richer board.
class DailySpin {
public:
    static constexpr int OpenLevel = 30;  // Levels to clear before.
    static constexpr int MinCoin = 900;   // Who has less gets more of what costs no coins.
    static constexpr int ItemCount = 8;   // Slots of a board.
    static constexpr int MaxStep = 5;     // Spins for coins.

    static bool IsDailySpin();  // There is a spin left. The first question of a day gives new ones.
    static int Step();          // Spins used today.
    static bool IsFreeSpin() { return Step() == 0; }
    static bool IsEnd() { return Step() > MaxStep; }

    using Slot = std::vector<Item>;  // More than one item: the jackpot.
    static const std::array<Slot, ItemCount>& GetRewardItemsList(int step = Step());  // The board of that spin.
    static int GetCoinSpinPrice();

    // Draws a slot, never the last one again.
    static int GetRewardIndex(int currCoin, int step = Step());
    static void UseDailySpin();  // To be called inside `Wallet::Grant`, with the prize.

    static TimeSpan GetLeftTime();    // Until the next free spin.
    static bool IsShowUnlockPopup();  // The player does not know the wheel yet.
    static void ShowUnlockPopup();

    static void Start();  // With the program.
};

}  // namespace quillow
