// The root of a piece of UI: fills the camera's view with a rectangle of at least the reference size.
// What hangs below is drawn in the order of the tree, above the world and above canvases of a lower sorting order.
// Switched off, it hides that and lets no touch through to it.
#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/TouchFilter.h"

namespace quillow {

class UiCanvas final : public Component, public TouchFilter {
public:
    void Fit();  // To the screen as it is now; happens by itself once a frame.
    void Describe(Fields& fields) override;
    bool LetsTouchAt(Vector2, const Node&) const override { return IsEnabled(); }

    Vector2 referenceSize{1080, 1920};

private:
    void Created() override { Fit(); }
    void Enabled() override { Fit(); }
    void LateUpdate() override { Fit(); }
};

}  // namespace quillow
