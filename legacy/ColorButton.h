#pragma once
#include "engine/input/PointerEvent.h"
#include "engine/scene/Component.h"

namespace quillow::legacy {

// Tints another object while its own is pressed.
class ColorButton : public Component, public PressHandler {
public:
    Node* targetObject = nullptr;
    Color downColor, upColor;
    bool upColorOriginal = false;  // Let go, the target gets back the colour that it began with.
    bool randomColor = false;      // Each press draws one of six.

    void OnPress(PointerEvent& event) override;
    void OnRelease(PointerEvent& event) override;
    void Describe(Fields& fields) override;

private:
    void Started() override;
    void ChangeColor(Color color) const;

    Color originalColor;
};

}  // namespace quillow::legacy
