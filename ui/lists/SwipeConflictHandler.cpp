#include "ui/lists/SwipeConflictHandler.h"

#include "engine/ui/ScrollView.h"
#include "ui/lists/DragRoute.h"

namespace quillow {

static const Registered<SwipeConflictHandler> swipeConflictHandler("SwipeConflictHandler");

void SwipeConflictHandler::Started()
{
    scrollRect = GetNode().Find<ScrollView>();
    swiped = GetNode().Parent();
    while (swiped && !swiped->Find<DragHandler>()) swiped = swiped->Parent();
}

void SwipeConflictHandler::OnBeginDrag(PointerEvent& event)
{
    if (isHorizontalSwipe) return;  // Another finger's.
    pointerId = event.pointer;
    const Vector2 way = Normalised(event.position - event.pressPosition);
    isHorizontalSwipe = swiped && std::abs(way.x) - dragSensitivity > std::abs(way.y);
    if (isHorizontalSwipe) scrollRect->SetEnabled(false);
}

void SwipeConflictHandler::OnDrag(PointerEvent& event)
{
    if (event.pointer == pointerId && isHorizontalSwipe) TellDragHandlers(*swiped, &DragHandler::OnDrag, event);
}

void SwipeConflictHandler::OnEndDrag(PointerEvent& event)
{
    if (event.pointer != pointerId || !std::exchange(isHorizontalSwipe, false)) return;
    scrollRect->SetEnabled(true);
    TellDragHandlers(*swiped, &DragHandler::OnEndDrag, event);
}

}  // namespace quillow
