// What a finger or the mouse does to an object, and the interfaces through which components hear of it.
//
// An event goes to the object that was touched, or else to its nearest ancestor with a handler of that kind; every
// handler of that kind there gets it. Handlers may also be called directly, with an event that came to another object.
#pragma once
#include <cmath>

#include "engine/data/Vector.h"

namespace quillow {

struct PointerEvent {
    static constexpr int rightButton = -1, middleButton = -2;

    int pointer = 0;   // Fingers count from 0. The left mouse button is 0 as well.
    Vector2 position;  // Pixels from the top left corner of the screen, as are all that follow.
    Vector2 pressPosition;
    Vector2 delta;                 // Since the event before.
    Vector2 wheel;                 // In notches, y away from the user.
    bool hasDragThreshold = true;  // Cleared in OnPotentialDrag, the first movement is already a drag.
    bool stopsList = false;           // Set there by one that was rolling: the touch taps nothing.

    bool IsPrimary() const { return pointer >= 0; }
    Vector2 Way() const { return position - pressPosition; }
    bool IsSideways() const { return std::abs(Way().x) > std::abs(Way().y); }
};

// A tap is pressed and released on the same object, without a drag in between; a finger that has rolled by less than
// the drag threshold counts as released where it was pressed. Only a primary pointer taps.
class TapHandler {
public:
    virtual void OnTap(PointerEvent& event) = 0;

protected:
    ~TapHandler() = default;
};

class PressHandler {
public:
    virtual void OnPress(PointerEvent& event) = 0;
    // Wherever the pointer is by then, or when a drag begins elsewhere.
    virtual void OnRelease(PointerEvent& event) = 0;

protected:
    ~PressHandler() = default;
};

// Told on every ancestor, too: entering a child is entering the parent.
class HoverHandler {
public:
    virtual void OnEnter(PointerEvent& event) = 0;
    virtual void OnLeave(PointerEvent& event) = 0;

protected:
    ~HoverHandler() = default;
};

class DragHandler {
public:
    virtual void OnPotentialDrag(PointerEvent&) {}  // Pressed, and not moved yet. Told on every ancestor, too.
    // Asked as it begins. What lies further out gets a drag that one of the inner object's handlers doesn't want.
    virtual bool WantsDrag(const PointerEvent&) const { return true; }
    virtual void OnBeginDrag(PointerEvent&) {}
    virtual void OnDrag(PointerEvent& event) = 0;
    virtual void OnEndDrag(PointerEvent&) {}

protected:
    ~DragHandler() = default;
};

class WheelHandler {
public:
    virtual void OnWheel(PointerEvent& event) = 0;

protected:
    ~WheelHandler() = default;
};

}  // namespace quillow
