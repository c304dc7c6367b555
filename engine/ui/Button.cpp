#include "engine/ui/Button.h"

#include "engine/data/AtReset.h"
#include "engine/scene/Routine.h"

namespace quillow {

static const Registered<Button> button("Button");
static const AtReset atReset([] { Button::lastClick = {}; });

void Button::Describe(Fields& fields)
{
    Control::Describe(fields);
    fields("onClick", onClick);
}

void Button::OnTap(PointerEvent& event)
{
    if (!isInteractable) return;
    lastClick = {realTime.Now(), event.position};
    Call(onClick);
    clicked.Raise();
}

}  // namespace quillow
