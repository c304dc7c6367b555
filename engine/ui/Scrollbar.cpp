/*
 * Turns a value and a size into the handle's anchors, and the player's finger back into a value.
 * Show raises no event, so an owner can call it while answering "changed" without starting a loop.
 */
#include "engine/ui/Scrollbar.h"

#include "engine/draw/Camera.h"
#include "engine/scene/Node.h"

namespace quillow {

static const Registered<Scrollbar> scrollbar("Scrollbar");

void Scrollbar::Describe(Fields& fields)
{
    Control::Describe(fields);
    fields("axis", axis);
    fields.Optional("handle", handle);
}

void Scrollbar::Show(float newValue, float newSize)
{
    value = std::clamp(newValue, 0.0f, 1.0f);
    size = std::clamp(newSize, 0.0f, 1.0f);
    if (!handle) return;
    // The handle travels only over what it leaves free: value 0.25 and size 0.2 give 0.2 to 0.4,
    // which on a vertical bar is 0.6 to 0.8 from the bottom.
    const float start = value * (1 - size), end = start + size;
    const bool isVertical = axis == Axis::Vertical;
    handle->Rect()->SetAnchors(isVertical ? Vector2{0, 1 - end} : Vector2{start, 0},
                               isVertical ? Vector2{1, 1 - start} : Vector2{end, 1});
}

float Scrollbar::PlaceOf(const PointerEvent& event) const
{
    const Rectangle track = GetNode().Rect()->Rect();
    const Vector2 own = GetNode().ToLocal(Camera::PixelToWorld(event.position)).XY() - track.min;
    const float part = Along(own, axis) / std::max(Along(track.Size(), axis), 1e-6f);
    return axis == Axis::Vertical ? 1 - part : part;
}

// Beside the handle, its middle jumps to the finger.
void Scrollbar::OnPress(PointerEvent& event)
{
    grip = PlaceOf(event) - value * (1 - size);
    if (grip < 0 || grip > size) grip = size / 2;
    OnDrag(event);
}

void Scrollbar::OnDrag(PointerEvent& event)
{
    // A full-size handle has nowhere to go, and 1 - size below would be zero.
    if (!isInteractable || !event.IsPrimary() || size >= 1) return;
    Show((PlaceOf(event) - grip) / (1 - size), size);
    changed.Raise(value);
}

}  // namespace quillow
