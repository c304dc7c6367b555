#pragma once
#include "engine/input/PointerEvent.h"
#include "engine/scene/Component.h"

namespace quillow {

class ScrollView;

// Stands beside a ScrollView that lies in another one, which scrolls the other way: drags across go to that one and to
// its pages.
class SecondScrollRect : public Component, public DragHandler {
public:
    ScrollView* otherScrollRect = nullptr;
    int orderScrollDragThreshold = 5;  // Pixels until the outer view begins to move.

    void Describe(Fields& fields) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;

private:
    void Created() override;
    void Disabled() override;

    ScrollView* myScrollRect = nullptr;
    bool scrollOther = false;  // The drag that is going on belongs to the outer view,
    bool isOnBegin = false;    // and it knows that.
    int pointerId = 0;
    Vector2 beginPos;
};

}  // namespace quillow
