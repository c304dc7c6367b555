/*
 * Stretches its object over the safe area through anchors, which are parts of the screen: pixel
 * 100 of 1000 becomes 0.1.
 */
#include "engine/SafeArea.h"

#include "engine/Node.h"
#include "engine/Screen.h"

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
