#pragma once

namespace quillow {

// Fills with coins by each first clear of a level, once the player was told of it.
class PiggyBank {
public:
    static constexpr int piggyMin = 2000;  // From here on it could be taken.
    static constexpr int piggyFull = 4000;
    static constexpr int coinsOfClear = 200, coinsOfMove = 3;  // Of each move left.

    enum class STATE { LOCK, OPENED, UNLOCK };  // OPENED: the player has come far enough, and wasn't told yet.
    static STATE State();
    static bool IsActive() { return State() != STATE::LOCK; }
    static void SetUnLock();  // The player was told.

    static int PiggyBankCount();
    static void SetPiggyBankCount(int count);
    static bool CanPurchased() { return PiggyBankCount() >= piggyMin; }
    static bool IsFull() { return PiggyBankCount() >= piggyFull; }

    // Coins of a clear wait until the player sees them fall into the pig: `Collect` says how many did.
    static void OnPiggyBank(int movesLeft);
    static int CollectCount();
    static bool IsShowAnimation() { return State() == STATE::UNLOCK && CollectCount() > 0; }
    static int Collect();

    // Its popup opens once ever at each of the two marks: whoever shows it says so.
    static bool IsShowCanPurchasedPopup();
    static void ShowCanPurchasedPopup();
    static bool IsShowFullPopup();
    static void ShowFullPopup();

    static void Init();   // It is empty again: the offer was taken.
    static void Reset();  // None are on their way into it.
};

}  // namespace quillow
