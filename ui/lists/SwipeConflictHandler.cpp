/*
 * Claims a drag unless it goes clearly more sideways than up or down.
 */
#include "ui/lists/SwipeConflictHandler.h"

namespace quillow {

static const Registered<SwipeConflictHandler> swipeConflictHandler("SwipeConflictHandler");

bool SwipeConflictHandler::WantsDrag(const PointerEvent& event) const
{
    // Unit length makes distance irrelevant: at 0.1, a direction of (0.8, 0.6) is declined, since
    // 0.7 exceeds 0.6.
    const Vector2 way = Normalised(event.Way());
    return std::abs(way.x) - dragSensitivity <= std::abs(way.y);
}

}  // namespace quillow
