// The heartbeat: one step is 1/60 s of real time, and everything that moves moves inside it, in a fixed order.
//
//   input, FixedUpdate, Update, tweens, waiting routines, LateUpdate, layout, end-of-frame routines, destruction
#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "engine/data/Handle.h"

namespace quillow {

class Component;
class Node;

// What else moves in each step. Whoever it is says so beside its own state.
struct StepPart {
    enum class Turn { Input, Sound, Tweens, Layout, Count };
    StepPart() = default;
    StepPart(Turn turn, void (*step)(), void (*reset)() = nullptr);

    void (*step)() = nullptr;
    void (*reset)() = nullptr;  // For `GameLoop::Reset`.
};

class GameLoop {
public:
    static constexpr double stepSeconds = 1.0 / 60;

    static void Step();
    static void Steps(int count);

    static int FrameCount();
    static int ShownFrameCount() { return FrameCount() - skippedFrames; }
    static inline int skippedFrames = 0;  // For whose pictures the device was too slow. The window counts them.
    static float DeltaTime();             // Game seconds of this step: 0 while time stands still.
    static float TimeScale();
    static void SetTimeScale(float scale);

    // Application events, for every running component.
    static void RaiseFocus(bool hasFocus);
    static void RaisePause(bool isPaused);  // Lasts until every reason for it has ended.
    static void RaiseQuit();

    // Asks whoever runs the loop to end the game, as if the player had closed the window.
    static void RequestQuit() { isQuitRequested = true; }
    static bool IsQuitRequested() { return isQuitRequested; }

    // Empties the scene, ends all routines of its components and starts counting again. For tests.
    static void Reset();

private:
    friend class Component;
    friend class Node;
    enum Hook : uint8_t { Fixed = 1, PerFrame = 2, Late = 4, All = 7 };

    static inline bool isQuitRequested = false;
    static inline int pauseCount = 0;

    static void Join(Component& component);
    static void Leave(Component& component);
    static void CallAll(Hook hook, void (Component::*method)());
    static void StartNew();
    template <class... Arguments>
    static void Raise(void (Component::*method)(Arguments...), Arguments... arguments);
    static void DestroyLater(Node& node);
    static void Bury(std::unique_ptr<Tracked> object);  // Freed when nothing of this step can be using it.
    static void DestroyMarked();
};

}  // namespace quillow
