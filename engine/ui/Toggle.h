// A switch that a tap turns on or off. Below a ToggleGroup, one that goes on turns the others off.
#pragma once
#include "engine/data/Event.h"
#include "engine/input/PointerEvent.h"
#include "engine/ui/Control.h"

namespace quillow {

class ToggleGroup : public Component {
public:
    bool allowsNone = false;  // The player may turn the last one off, too.

    void Describe(Fields& fields) override { fields("allowsNone", allowsNone); }
};

class Toggle : public Control, public TapHandler {
public:
    ActionName onChange;
    Event<bool> changed;
    Node* mark = nullptr;     // Seen while the toggle is on.
    Node* offMark = nullptr;  // Seen while it is off.

    bool IsOn() const { return isOn; }
    void SetOn(bool on);  // Raises the change at once, when it is one.

    void Describe(Fields& fields) override;
    void OnTap(PointerEvent& event) override;

private:
    void Created() override { ShowMark(); }
    void ShowMark();

    bool isOn = false;
};

}  // namespace quillow
