// Cuts what hangs below it, and the touches on it, to a shape: the picture on its own object, all pictures below that
// are marked as `MaskUse::Shape`, or, where there are none, the object's rectangle.
#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/TouchFilter.h"

namespace quillow {

class Mask final : public Component, public TouchFilter {
public:
    void Describe(Fields& fields) override;
    bool LetsTouchAt(Vector2 world, const Node& target) const override;  // By the rectangles of the pictures.

    bool showsPicture = true;  // Whether the picture on its own object is also seen.
};

}  // namespace quillow
