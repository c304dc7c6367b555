// Keeps a rectangle that hangs in a UiCanvas clear of notches and rounded corners.
#pragma once
#include "engine/ui/Layout.h"

namespace quillow {

class SafeArea : public LayoutController {
public:
    void Arrange(Axis axis) override;
    bool SizesItself() const override { return true; }
};

}  // namespace quillow
