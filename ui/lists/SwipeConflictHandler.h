#pragma once
#include "engine/input/PointerEvent.h"
#include "engine/scene/Component.h"

namespace quillow {

class ScrollView;

// Stands beside a ScrollView in a tab and decides at the beginning of a drag whether it swipes the tabs or scrolls.
class SwipeConflictHandler : public Component, public DragHandler {
public:
    float dragSensitivity = 0.1f;  // The larger, the more sideways a swipe must be.

    void Describe(Fields& fields) override { fields("dragSensitivity", dragSensitivity); }
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;

private:
    void Started() override;

    Node* swiped = nullptr;  // The nearest object above that takes drags.
    ScrollView* scrollRect = nullptr;
    bool isHorizontalSwipe = false;
    int pointerId = 0;
};

}  // namespace quillow
