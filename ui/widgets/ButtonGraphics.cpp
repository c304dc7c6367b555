/*
 * Tints the drawables below the button by its state. The pointer handlers only set flags;
 * LateUpdate() compares the resulting colour with the one it is heading for and fades there.
 */
#include "ui/widgets/ButtonGraphics.h"

#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"

namespace quillow {

static const Registered<ButtonGraphics> buttonGraphics("ButtonGraphics");

void ButtonGraphics::Colors::Describe(Fields& fields)
{
    fields("normal", normal);
    fields("highlighted", highlighted);
    fields("pressed", pressed);
    fields("disabled", disabled);
}

void ButtonGraphics::Describe(Fields& fields)
{
    Button::Describe(fields);
    fields("colors", colors);
    fields("fadeDuration", fadeDuration);
}

void ButtonGraphics::Created()
{
    // Collected once, inactive ones included, since they may be shown later. Drawables added
    // afterwards aren't tinted.
    for (Drawable* drawable : GetNode().FindAllInChildren<Drawable>(Inactive::Include))
        graphics.push_back({drawable, drawable->color});
}

void ButtonGraphics::Enabled()
{
    // A press or hover from before it was disabled must not linger; the right colour then shows
    // without a fade.
    isPressed = isHovered = false;
    from = to = StateColor();
    Show(to);
}

void ButtonGraphics::Show(const Color& newTint)
{
    tint = newTint;
    // Starts from the stored colour each time, or the tints would pile up. Colours set on a
    // drawable elsewhere are overwritten.
    for (const auto& [drawable, color] : graphics) drawable->color = color * tint;
}

const Color& ButtonGraphics::StateColor() const
{
    return !isInteractable ? colors.disabled
           : isPressed     ? colors.pressed
           : isHovered     ? colors.highlighted
                           : colors.normal;
}

void ButtonGraphics::LateUpdate()
{
    if (const Color& wanted = StateColor(); wanted != to) {
        // A change in the middle of a fade goes on from the tint now shown, so nothing jumps.
        from = tint;
        to = wanted;
        elapsed = 0;
    }
    if (tint == to) return;
    elapsed += float(GameLoop::stepSeconds);
    // Half way through, from 1 to 0.78 gives 0.89. A duration of 0 takes the second branch and
    // never divides.
    Show(elapsed < fadeDuration ? Lerp(from, to, elapsed / fadeDuration) : to);
}

}  // namespace quillow
