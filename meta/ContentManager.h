#pragma once
#include "engine/data/Event.h"
#include "meta/AutomaticPopups.h"

namespace quillow {

// Where the daily features meet the course of the game: each subscribes to what it has to do.
struct ContentManager {
    static inline Event<> onInit;  // Once in a start, when the clock can be trusted.
    static inline Event<> onInitLevel, onClearLevel, onFailLevel;

    static void Init() { onInit.Raise(); }
    static void InitLevel() { onInitLevel.Raise(); }
    static void ClearLevel() { onClearLevel.Raise(); }
    static void FailLevel() { onFailLevel.Raise(); }  // The player gave up.

    // After a clear: the main page has something to tell first.
    static bool IsChangeScene() { return AutomaticPopups::IsAnyEndingPlay(); }
};

}  // namespace quillow
