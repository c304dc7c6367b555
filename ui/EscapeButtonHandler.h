#pragma once
#include "engine/data/Handle.h"

namespace quillow {

class ScreenHandler;

// Hands the back key to one screen: the popup on top, else the page. While pages change or the screen is locked, only
// to one that lies above the lock; while a popup opens or closes, to none.
class EscapeButtonHandler {
public:
    static void PushListener(ScreenHandler& screen);    // Above all others.
    static void InsertListener(ScreenHandler& screen);  // Below all others.
    static void RemoveListener(const Handle<ScreenHandler>& screen);
    static void ClearListeners();

    // They count.
    static void Lock();
    static void Unlock();
};

}  // namespace quillow
