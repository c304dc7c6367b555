// Shows which part of something longer is in view, and lets the player drag it.
#pragma once
#include "engine/data/Event.h"
#include "engine/input/PointerEvent.h"
#include "engine/ui/Control.h"
#include "engine/ui/Layout.h"

namespace quillow {

class Scrollbar : public Control, public PressHandler, public DragHandler {
public:
    Axis axis = Axis::Vertical;
    Node* handle = nullptr;  // Placed by its anchors.
    Event<float> changed;    // By the player only.

    void Show(float newValue, float newSize);
    float Value() const { return value; }  // 0 at the left or at the top, 1 at the other end.
    float Size() const { return size; }    // The part in view.

    void Describe(Fields& fields) override;
    void OnPress(PointerEvent& event) override;
    void OnRelease(PointerEvent&) override {}
    void OnPotentialDrag(PointerEvent& event) override { event.hasDragThreshold = false; }
    void OnDrag(PointerEvent& event) override;

private:
    float PlaceOf(const PointerEvent& event) const;  // 0 to 1, from the left or from the top.

    float value = 0, size = 1;
    float grip = 0;  // Where the finger holds the handle, from its start.
};

}  // namespace quillow
