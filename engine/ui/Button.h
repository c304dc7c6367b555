// Calls an operation when it is tapped. An object of the world needs a BoxCollider beside it.
#pragma once
#include "engine/data/Event.h"
#include "engine/input/PointerEvent.h"
#include "engine/ui/Control.h"

namespace quillow {

class Button : public Control, public TapHandler {
public:
    ActionName onClick;  // Of this object or the nearest above that has it.
    Event<> clicked;

    void Describe(Fields& fields) override;
    void OnTap(PointerEvent& event) override;
};

}  // namespace quillow
