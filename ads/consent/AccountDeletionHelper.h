#pragma once
#include "engine/scene/Routine.h"

namespace quillow {

// Asks players whether they really want their account to be deleted, and tells them how it went. The deletion itself is
// the caller's.
class AccountDeletionHelper {
public:
    static Task<bool> Show();       // True when they typed the word that confirms it.
    static Task<> ShowFailPopup();  // Until they have read it.
    // The same. It stays, and nothing can be touched: the caller ends the game.
    static Task<> ShowCompleteAndQuitPopup();

    static bool IsShowing();  // One of these.
};

}  // namespace quillow
