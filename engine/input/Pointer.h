// One finger or mouse button on its way over the scene: finds what it touches and tells it.
#pragma once
#include <vector>

#include "engine/input/PointerEvent.h"
#include "engine/scene/Node.h"

namespace quillow {

class Pointer {
public:
    explicit Pointer(int id) { event.pointer = id; }

    void Move(Vector2 pixel);
    void Press(Vector2 pixel);
    void Release(Vector2 pixel);
    void Leave();  // Ends a press without a tap.
    void Turn(Vector2 pixel, Vector2 wheel);
    void MakeWay();  // Another comes down. One that has rested for long was no tap.
    void Step();     // In each frame.

    Vector2 Position() const { return event.position; }

private:
    void Hover(Node* touched);
    bool Catch();
    void Drag();
    void GiveDrag();
    void BeginDrag();
    void EndPress();
    bool IsPastThreshold() const;
    bool IsSecondOfDouble() const;
    Node* FindCovered() const;

    PointerEvent event;
    bool isDown = false;
    double downSince = 0;
    bool isDragging = false;                // Or holding what has moved.
    bool hasDirection = false;              // The drag has found who wants it.
    Handle<Node> pressed, tapped, dragged;  // Who was told of the press, would get the tap, would get a drag.
    std::vector<Handle<Node>> entered;      // The object below it and its ancestors.

    struct Tap {
        Handle<Node> node;
        Vector2 position;
        double time = -1;  // None yet.
    };
    Tap lastTap;
    struct : Tap {
        Vector2 place;  // Of what was tapped, in its list.
    } early;            // Of something that a passing cover still lies on.
};

}  // namespace quillow
