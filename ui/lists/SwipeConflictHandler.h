#pragma once
#include "engine/input/PointerEvent.h"
#include "engine/scene/Component.h"

namespace quillow {

// Stands beside a ScrollView in a tab and decides at the beginning of a drag whether it swipes the tabs or scrolls.
class SwipeConflictHandler : public Component, public DragHandler {
public:
    float dragSensitivity = 0.1f;  // The larger, the more sideways a swipe must be.

    void Describe(Fields& fields) override { fields("dragSensitivity", dragSensitivity); }
    bool WantsDrag(const PointerEvent& event) const override;
    void OnDrag(PointerEvent&) override {}
};

}  // namespace quillow
