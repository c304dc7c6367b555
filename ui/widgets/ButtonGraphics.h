#pragma once
#include <vector>

#include "engine/draw/Drawable.h"
#include "engine/ui/Button.h"

namespace quillow {

// A button that tints all that is drawn on it and below it by its state.
class ButtonGraphics : public Button, public PressHandler, public HoverHandler {
public:
    struct Colors {
        Color normal, highlighted{0.96f, 0.96f, 0.96f}, pressed{0.78f, 0.78f, 0.78f},
            disabled{0.78f, 0.78f, 0.78f, 0.5f};
        void Describe(Fields& fields);
    } colors;
    float fadeDuration = 0.1f;  // Seconds.

    void Describe(Fields& fields) override;
    void OnPress(PointerEvent&) override { isPressed = true; }
    void OnRelease(PointerEvent&) override { isPressed = false; }
    void OnEnter(PointerEvent&) override { isHovered = true; }
    void OnLeave(PointerEvent&) override { isHovered = false; }

private:
    struct Graphic {
        Drawable* drawable;
        Color color;  // Its own, in which it stands while the tint is white.
    };
    void Created() override;
    void Enabled() override;
    void LateUpdate() override;
    const Color& StateColor() const;
    void Show(const Color& newTint);

    std::vector<Graphic> graphics;
    Color tint, from, to;
    float elapsed = 0;
    bool isPressed = false, isHovered = false;
};

}  // namespace quillow
