// What the player does. The window, or a script in its place, reports it here at any time; the next step of the game
// loop hands it to the objects that are touched, in the order in which it came.
#pragma once
#include <string>

#include "engine/data/Vector.h"

namespace quillow {

class Component;
struct StepPart;

// clang-format off
enum class Key {
    Backspace = 8, Tab = 9, Enter = 13, Back = 27,  // The phone's back key; Escape on a keyboard.
    A = 'a', B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Delete = 127,
    Left = 256, Right, Up, Down, Home, End, LeftShift, RightShift, LeftAlt, RightAlt, LeftControl, RightControl
};
// clang-format on

struct PressState {
    bool isHeld = false;
    bool wentDown = false;  // In this frame; a short tap may do both.
    bool wentUp = false;
};

// Implemented by components in which the player writes.
class TypingHandler {
public:
    virtual void OnType(const std::string& text) = 0;
    virtual void OnCompose(const std::string& text) = 0;
    virtual void OnKey(Key key) = 0;
    virtual void OnStopTyping() = 0;

protected:
    ~TypingHandler() = default;
};

class Input {
public:
    // --- Reports. Points are in pixels from the top left; pointers are numbered as in PointerEvent.
    static void Move(Vector2 pixel, int pointer = 0);
    static void Press(Vector2 pixel, int pointer = 0);
    static void Release(Vector2 pixel, int pointer = 0);
    static void Leave(int pointer = 0);  // A lifted finger is nowhere. What is still pressed gets no tap.
    static void Wheel(Vector2 pixel, Vector2 notches);
    static void Press(Key key);
    static void Repeat(Key key);  // It is still held, and counts as pressed once more for whoever writes.
    static void Release(Key key);
    static void Type(const std::string& text);
    static void Compose(const std::string& text);  // What an input method has not decided on yet.
    static void LetGo();                           // Of all keys and pointers, when the window loses the focus.

    // --- Questions, for those who look once a frame
    static PressState StateOf(Key key);
    static PressState StateOf(int pointer);
    static Vector2 Position(int pointer = 0);
    static bool WasLifted();  // Any finger, in this frame.
    static int TouchCount();  // Fingers on the screen; the left mouse button counts as one.

    // --- Writing. One component at a time gets what is typed. The back key is only for it, and ends the writing.
    static void StartTyping(Component& writer);  // A TypingHandler.
    static void StopTyping();
    static Component* Writer();
    static inline Rectangle writingPlace;  // Pixels from the top left; input methods stand beside it.

    // --- Settings
    static inline int dragThreshold = 10;    // From a tap to a drag: pixels at 160 dots per inch.
    static inline bool isMultiTouch = true;  // Else, while one finger is down, others do nothing.
    static int DragPixels();                 // The threshold on this screen, never below `dragThreshold`.

private:
    static const StepPart stepPart;
    static void Dispatch();
    static void Reset();
};

}  // namespace quillow
