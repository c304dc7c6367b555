/*
 * Lets a tap through only while the control is interactable, then calls the named operation before
 * raising the event.
 */
#include "engine/ui/Button.h"

namespace quillow {

static const Registered<Button> button("Button");

void Button::Describe(Fields& fields)
{
    Control::Describe(fields);
    fields("onClick", onClick);
}

void Button::OnTap(PointerEvent&)
{
    if (!isInteractable) return;
    Call(onClick);
    clicked.Raise();
}

}  // namespace quillow
