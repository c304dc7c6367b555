/*
 * Fits rectangles to the safe part of the screen by setting their anchors. ExtensibleSafeArea
 * passes one area through the extensions on its node, first in pixels and then in parts of the
 * screen, and they change it in place. CustomSafeArea works out its anchors alone, and
 * SafeAreaController instead moves its object when created.
 */
#include "ui/widgets/SafeAreas.h"

#include "engine/device/Device.h"
#include "engine/device/Screen.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Node.h"

namespace quillow {

static const Registered<CustomSafeArea> customSafeArea("CustomSafeArea");
static const Registered<ExtensibleSafeArea> extensibleSafeArea("ExtensibleSafeArea");
static const Registered<IosNotchOffsetSafeAreaExtension> iosNotchOffset("IosNotchOffsetSafeAreaExtension");
static const Registered<PortraitSafeArea> portraitSafeArea("PortraitSafeArea");
static const Registered<SafeAreaController> safeAreaController("SafeAreaController");

void CustomSafeArea::Describe(Fields& fields)
{
    fields("left", left);
    fields("right", right);
}

void CustomSafeArea::Arrange(Axis)
{
    const float width = Screen::size.x;
    // A side that is switched off reaches the edge, as bottom and top do. With a width of 1000 and
    // a safe area that starts at 50, the left anchor is 0.05.
    GetNode().AddRect().SetAnchors({left ? Screen::safeArea.min.x / width : 0, 0},
                                   {right ? Screen::safeArea.max.x / width : 1, 1});
}

void ExtensibleSafeArea::Arrange(Axis)
{
    Rectangle area = Screen::safeArea;
    const auto extend = [&](void (AbstractSafeAreaExtension::*change)(Rectangle&) const) {
        for (const auto& component : GetNode().Components())
            if (const auto* extension = dynamic_cast<const AbstractSafeAreaExtension*>(component.get()))
                (extension->*change)(area);
    };
    extend(&AbstractSafeAreaExtension::ChangeSafeAreaInPixel);
    const Vector2 part{1 / Screen::size.x, 1 / Screen::size.y};
    // The division comes between the two rounds, so that all changes in pixels are in before any
    // change in parts.
    area = {area.min * part, area.max * part};
    extend(&AbstractSafeAreaExtension::ChangeSafeAreaInRatio);
    GetNode().AddRect().SetAnchors(area.min, area.max);
}

void IosNotchOffsetSafeAreaExtension::Describe(Fields& fields)
{
    fields("topRatioOffset", topRatioOffset);
    fields("bottomRatioOffset", bottomRatioOffset);
}

void IosNotchOffsetSafeAreaExtension::ChangeSafeAreaInRatio(Rectangle& area) const
{
    // A safe area as large as the screen means that there is no notch to make up for.
    if (Device::Get().facts.platform != "iOS" || Screen::safeArea.Size() == Screen::size) return;
    // Positive offsets move both edges up: the area loses room below and gains it above.
    area.min.y += bottomRatioOffset;
    area.max.y += topRatioOffset;
}

void PortraitSafeArea::Describe(Fields& fields)
{
    fields("maxScreenWidth", maxScreenWidth);
    fields("maxScreenHeight", maxScreenHeight);
}

void PortraitSafeArea::ChangeSafeAreaInRatio(Rectangle& area) const
{
    const float proportions = Screen::size.x / Screen::size.y, widest = maxScreenWidth / maxScreenHeight;
    // At 3 to 4 the widest is 0.75. A square screen gives 1 - 0.75 = 0.25, so 0.125 goes from
    // either side; a narrower one gives a negative number, which becomes 0.
    const float beyond = std::max(0.0f, 1 - widest / proportions);
    area.min.x += beyond / 2;
    area.max.x -= beyond / 2;
}

void SafeAreaController::Created()
{
    const Rectangle view = Camera::View();
    const Vector3 place = GetNode().LocalPosition();
    GetNode().SetPosition({GetNode().Position().x, anchor == Anchor::Upper ? view.max.y : view.min.y});
    // The move was in world units and may have changed x and z within the parent; they are put
    // back and the new height stays.
    GetNode().SetLocalPosition({place.x, GetNode().LocalPosition().y, place.z});
}

}  // namespace quillow
