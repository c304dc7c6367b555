/*
 * Anchors the rectangle to the safe part of the screen: on a width of 1000, safe from 50 to 950
 * becomes 0.05 to 0.95.
 */
#include "engine/ui/SafeArea.h"

#include "engine/device/Screen.h"
#include "engine/scene/Node.h"

namespace quillow {

static const Registered<SafeArea> safeArea("SafeArea");

void SafeArea::Arrange(Axis)
{
    const Vector2 part{1 / Screen::size.x, 1 / Screen::size.y};
    RectTransform& rect = GetNode().AddRect();
    rect.SetAnchors(Screen::safeArea.min * part, Screen::safeArea.max * part);
    rect.SetSizeDelta({});
    rect.SetAnchoredPosition({});
}

}  // namespace quillow
