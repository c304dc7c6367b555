// Lets code that is no component use the frame loop: later calls, routines, and work handed over by other threads.
#pragma once
#include <functional>

#include "engine/scene/Routine.h"

namespace quillow {

class TaskManager {
public:
    static void DoNextFrame(std::function<void()> act, int frames = 1);
    static void DoSecondsAfter(std::function<void()> act, float seconds);  // Of game time.
    static Routine StartRoutine(Task<> work);                              // Goes on through all changes of scene.

    // For routines that keep step with falling blocks: `co_await NextFrame(TaskManager::managedTime)`. It moves 60
    // times a second and stands still while paused.
    static inline Clock managedTime;
    static inline bool paused = false;

    // May be called from any thread. On the main thread the action runs at once, else in the next frame, in order.
    static void ExecuteOnMainThread(std::function<void()> action);

    // Called once at start: from then on the work of other threads is done.
    static void Initialize();
};

}  // namespace quillow
