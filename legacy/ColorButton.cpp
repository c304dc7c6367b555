/*
 * Recolours a target node on press and on release. The colour it began with is read once at the
 * start, and both events then go through ChangeColor, which reaches every drawable and plane on
 * the target. `targetObject` must be set before the component starts.
 */
#include "legacy/ColorButton.h"

#include "engine/data/Random.h"
#include "engine/scene/Node.h"
#include "legacy/PlaneMeshes.h"

namespace quillow::legacy {
namespace {

constexpr Color colors[] = {{1, 0, 0, 1}, {0, 1, 0, 1}, {0, 0, 1, 1},
                            {0, 1, 1, 1}, {1, 0, 1, 1}, {1, 0.92156863f, 0.015686275f, 1}};

const Registered<ColorButton> registered("ColorButton");

}  // namespace

void ColorButton::Started()
{
    if (auto* picture = targetObject->Find<Drawable>()) originalColor = picture->color;
    // Read second, so the plane's colour wins where the target has both kinds.
    if (auto* plane = targetObject->Find<PlaneObject>()) originalColor = plane->GetColor();
}

void ColorButton::OnPress(PointerEvent&)
{
    // The draw overwrites `downColor` itself, so the configured value is not kept.
    if (randomColor) downColor = colors[looksRandom.Below(std::size(colors))];
    ChangeColor(downColor);
}

void ColorButton::OnRelease(PointerEvent&)
{
    ChangeColor(upColorOriginal ? originalColor : upColor);
}

void ColorButton::ChangeColor(Color color) const
{
    for (const auto& component : targetObject->Components()) {
        // Planes are tested first, so that a component of both kinds is changed through SetColor
        // and not by a bare write to its field.
        if (auto* plane = dynamic_cast<PlaneObject*>(component.get()))
            plane->SetColor(color);
        else if (auto* picture = dynamic_cast<Drawable*>(component.get()))
            picture->color = color;
    }
}

void ColorButton::Describe(Fields& fields)
{
    fields("targetObject", targetObject);
    fields("downColor", downColor);
    fields("upColor", upColor);
    fields("upColorOriginal", upColorOriginal);
    fields("randomColor", randomColor);
}

}  // namespace quillow::legacy
