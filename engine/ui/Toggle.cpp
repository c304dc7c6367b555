#include "engine/ui/Toggle.h"

#include "engine/input/Input.h"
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
    if (const auto* group = GetNode().FindInParents<ToggleGroup>(); group && on)
        for (Toggle* other : group->GetNode().FindAllInChildren<Toggle>(Inactive::Include))
            if (other != this) other->SetOn(false);
    Call(onChange);
    changed.Raise(on);
}

void Toggle::OnTap(PointerEvent&)
{
    const auto* group = GetNode().FindInParents<ToggleGroup>();
    const bool mustStayOn = isOn && group && !group->allowsNone;
    if (isInteractable && !mustStayOn) SetOn(!isOn);
}

bool Toggle::WantsDrag(const PointerEvent& event) const
{
    return isInteractable && event.IsPrimary() && event.IsSideways() && !GetNode().FindInParents<ToggleGroup>();
}

void Toggle::OnDrag(PointerEvent& event)
{
    const float way = event.Way().x;
    SetOn(std::abs(way) < float(Input::DragPixels()) ? wasOn : way > 0);
}

void Toggle::ShowMark()
{
    if (mark) mark->SetActive(isOn);
    if (offMark) offMark->SetActive(!isOn);
}

}  // namespace quillow
