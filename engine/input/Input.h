// What the player does. The window, or a script in its place, reports it here at any time; the next step of the game
// loop hands it to the objects that are touched, in the order in which it came.
#pragma once
#include "engine/draw/Vector.h"

namespace quillow {

// clang-format off
enum class Key {
    Tab = 9, Enter = 13, Back = 27,  // The phone's back key; Escape on a keyboard.
    A = 'a', B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Left = 256, Right, Up, Down, LeftShift, RightShift, LeftAlt, RightAlt
};
// clang-format on

struct PressState {
    bool isHeld = false;
    bool wentDown = false;  // In this frame; a short tap may do both.
    bool wentUp = false;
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
    static void Release(Key key);
    static void LetGo();  // Of all keys and pointers, when the window loses the focus.

    // --- Questions, for those who look once a frame
    static PressState StateOf(Key key);
    static PressState StateOf(int pointer);
    static Vector2 Position(int pointer = 0);
    static Vector2 WheelTurn();  // In this frame.
    static int TouchCount();     // Fingers on the screen; the left mouse button counts as one.

    // --- Settings
    static inline int dragThreshold = 10;    // From a tap to a drag: pixels at 160 dots per inch.
    static inline bool isMultiTouch = true;  // Else, while one finger is down, others do nothing.
    static int DragPixels();                 // The threshold on this screen, never below `dragThreshold`.

private:
    friend class GameLoop;
    static void Dispatch();
    static void Reset();
};

}  // namespace quillow
