// Says how large its object should be in a layout, whatever its other components ask for. -1 leaves it to them.
#pragma once
#include "engine/ui/Layout.h"

namespace quillow {

class LayoutElement final : public Component, public LayoutSource {
public:
    Vector2 minimum{-1, -1};
    Vector2 preferred{-1, -1};
    Vector2 flexible{-1, -1};
    bool isIgnored = false;  // The layout around it leaves the object where it is.

    void Describe(Fields& fields) override;
    LengthWish Wish(Axis axis) const override;
};

}  // namespace quillow
