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

    Vector2 Position() const { return event.position; }

private:
    void Hover(Node* touched);
    void Drag();
    void EndPress();
    bool IsPastThreshold() const;
    bool IsSecondOfDouble() const;

    PointerEvent event;
    bool isDown = false;
    bool isDragging = false;
    Handle<Node> pressed, tapped, dragged;  // Who was told of the press, would get the tap, would get a drag.
    std::vector<Handle<Node>> entered;      // The object below it and its ancestors.

    struct {
        Handle<Node> node;
        Vector2 position;
        double time = -1;  // None yet.
    } lastTap;
};

}  // namespace quillow
