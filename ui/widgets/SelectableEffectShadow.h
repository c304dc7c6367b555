#pragma once
#include <vector>

#include "engine/draw/Drawable.h"
#include "engine/input/PointerEvent.h"

namespace quillow {

// The picture of the Image beside it once more, as a shadow. Stands before the Image among the components.
class Shadow : public Drawable {
public:
    Vector2 distance{1, -1};

    void Draw(Canvas& canvas) override;
    void Describe(Fields& fields) override;
};

// Lets all shadows on a control and below it sink under the picture while the finger is on it.
class SelectableEffectShadow : public Component, public PressHandler, public HoverHandler {
public:
    float fadeDuration = 0.1f;  // Seconds for the whole way.

    void ResetDistance();

    void Describe(Fields& fields) override { fields("fadeDuration", fadeDuration); }
    void OnPress(PointerEvent&) override { pressed = true; }
    void OnRelease(PointerEvent&) override { pressed = false; }
    void OnEnter(PointerEvent&) override { hovered = true; }
    void OnLeave(PointerEvent&) override { hovered = false; }

private:
    struct Resting {
        Shadow* shadow;
        Vector2 distance;
    };
    void Created() override;
    void Enabled() override;
    void LateUpdate() override;

    std::vector<Resting> baseDistances;
    bool hovered = false, pressed = false;
    float depth = 0;  // 0 at rest, 1 sunk.
};

}  // namespace quillow
