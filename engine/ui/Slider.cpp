/*
 * Keeps a number within two ends and draws it through the anchors of fill and handle. Taps and
 * drags both come to OnDrag, which maps the finger's place on the track to a value for SetValue.
 */
#include "engine/ui/Slider.h"

#include "engine/draw/Camera.h"
#include "engine/scene/Node.h"

namespace quillow {

static const Registered<Slider> slider("Slider");

void Slider::Describe(Fields& fields)
{
    Control::Describe(fields);
    fields("onChange", onChange);
    fields.Optional("fill", fill);
    fields.Optional("handle", handle);
    fields("minimum", minimum);
    fields("maximum", maximum);
    fields("isWhole", isWhole);
    fields("value", value);
}

float Slider::Allowed(float wanted) const
{
    if (isWhole) wanted = std::nearbyint(wanted);
    // The ends are applied after rounding, so a fractional end can still be the result: with a
    // minimum of 0.5, a wanted 0.2 becomes 0.5.
    return std::max(minimum, std::min(wanted, maximum));
}

void Slider::SetValue(float wanted)
{
    const float allowed = Allowed(wanted);
    if (value == allowed) return;
    value = allowed;
    Show();
    Call(onChange);
    changed.Raise(value);
}

void Slider::SetEnds(float least, float most)
{
    minimum = least;
    maximum = most;
    SetValue(value);
    // SetValue draws only a changed value, but the same one may now stand elsewhere: 5 is at 0.5
    // of 0 to 10, and at 0.25 of 0 to 20.
    Show();
}

void Slider::OnDrag(PointerEvent& event)
{
    if (!event.IsPrimary()) return;
    const Rectangle track = GetNode().Rect()->Rect();
    const float own = GetNode().ToLocal(Camera::PixelToWorld(event.position)).x;
    if (track.Size().x > 0) SetValue(Lerp(minimum, maximum, (own - track.min.x) / track.Size().x));
}

void Slider::Show()
{
    const float part = maximum > minimum ? (Allowed(value) - minimum) / (maximum - minimum) : 0;
    if (fill) {
        fill->SetActive(part > 0);  // The ends of its picture never get narrower.
        fill->Rect()->SetAnchors({0, 0}, {part, 1});
    }
    if (handle) handle->Rect()->SetAnchors({part, 0.5f}, {part, 0.5f});
}

}  // namespace quillow
