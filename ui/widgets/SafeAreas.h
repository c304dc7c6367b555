// Rectangles that keep clear of notches in other ways than SafeArea, which is for all four sides.
#pragma once
#include "engine/ui/Layout.h"

namespace quillow {

// Of the left and the right side only.
class CustomSafeArea : public LayoutController {
public:
    bool left = true, right = true;

    void Describe(Fields& fields) override;
    void Arrange(Axis axis) override;
    bool SizesItself() const override { return true; }
};

// Changes the area of the ExtensibleSafeArea beside it, together with others in their order.
class AbstractSafeAreaExtension : public Component {
public:
    virtual void ChangeSafeAreaInPixel(Rectangle& /*area*/) const {}
    virtual void ChangeSafeAreaInRatio(Rectangle& /*area*/) const {}  // In parts of the screen.
};

class ExtensibleSafeArea : public LayoutController {
public:
    void Arrange(Axis axis) override;
    bool SizesItself() const override { return true; }
};

// More room at the notch of an iPhone.
class IosNotchOffsetSafeAreaExtension : public AbstractSafeAreaExtension {
public:
    float topRatioOffset = 0, bottomRatioOffset = 0;  // Parts of the screen, upwards.

    void Describe(Fields& fields) override;
    void ChangeSafeAreaInRatio(Rectangle& area) const override;
};

// On a wider screen only its middle is used.
class PortraitSafeArea : public AbstractSafeAreaExtension {
public:
    float maxScreenWidth = 3, maxScreenHeight = 4;

    void Describe(Fields& fields) override;
    void ChangeSafeAreaInRatio(Rectangle& area) const override;
};

// Moves its object to the upper or lower edge of the view, once.
class SafeAreaController : public Component {
public:
    enum class Anchor { Lower, Upper } anchor = Anchor::Upper;

    void Describe(Fields& fields) override { fields("anchor", anchor); }

private:
    void Created() override;
};

}  // namespace quillow
