/*
 * Keeps an on/off state, shows it by two marks and reports changes. Groups hold no list: the
 * nearest ToggleGroup above is looked up when needed.
 */
#include "engine/ui/Toggle.h"

#include "engine/scene/Node.h"

namespace quillow {

static const Registered<ToggleGroup> toggleGroup("ToggleGroup");
static const Registered<Toggle> toggle("Toggle");

void Toggle::Describe(Fields& fields)
{
    Control::Describe(fields);
    fields("onChange", onChange);
    fields.Optional("mark", mark);
    fields.Optional("offMark", offMark);
    fields("isOn", isOn);
}

void Toggle::SetOn(bool on)
{
    if (isOn == on) return;
    isOn = on;
    ShowMark();
    // Only going on reaches the others, so their SetOn(false) ends there. They report their change
    // before this one does.
    if (const auto* group = GetNode().FindInParents<ToggleGroup>(); group && on)
        for (Toggle* other : group->GetNode().FindAllInChildren<Toggle>(Inactive::Include))
            if (other != this) other->SetOn(false);
    Call(onChange);
    changed.Raise(on);
}

void Toggle::OnTap(PointerEvent&)
{
    const auto* group = GetNode().FindInParents<ToggleGroup>();
    // Binds the player's taps only; SetOn(false) can still leave the group with none.
    const bool mustStayOn = isOn && group && !group->allowsNone;
    if (isInteractable && !mustStayOn) SetOn(!isOn);
}

void Toggle::ShowMark()
{
    if (mark) mark->SetActive(isOn);
    if (offMark) offMark->SetActive(!isOn);
}

}  // namespace quillow
