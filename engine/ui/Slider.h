// A value between two ends, shown as a bar or by a handle, and set by the player's finger. When not interactable it
// only shows the value, and touches go through to what lies behind.
#pragma once
#include "engine/data/Event.h"
#include "engine/input/PointerEvent.h"
#include "engine/ui/Control.h"

namespace quillow {

class Slider : public Control, public TapHandler, public DragHandler {
public:
    ActionName onChange;
    Event<float> changed;
    Node* fill = nullptr;    // Stretched from the left end to the value.
    Node* handle = nullptr;  // Centred on the value. Both are placed by their anchors.

    float Value() const { return value; }
    void SetValue(float wanted);  // Kept within the ends. Raises the change at once, when it is one.
    bool IsWhole() const { return isWhole; }
    void SetEnds(float least, float most);

    void Describe(Fields& fields) override;
    void OnTap(PointerEvent& event) override { OnDrag(event); }
    bool WantsDrag(const PointerEvent& event) const override { return event.IsSideways(); }
    void OnDrag(PointerEvent& event) override;

private:
    void Created() override { Show(); }
    bool Contains(Vector2 own) const override { return isInteractable && Control::Contains(own); }
    float Allowed(float wanted) const;
    void Show();

    float minimum = 0, maximum = 1, value = 0;
    bool isWhole = false;  // Whole numbers only.
};

}  // namespace quillow
