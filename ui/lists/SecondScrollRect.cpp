/*
 * Decides at the beginning of a drag whether it belongs to the ScrollView on this node or to the
 * outer one. For a drag across, its own view is disabled and the drag handlers on the outer view's
 * node get the events instead, once the finger has gone far enough. The end of the drag, or being
 * disabled, gives the own view back.
 */
#include "ui/lists/SecondScrollRect.h"

#include "engine/data/Log.h"
#include "engine/scene/Node.h"
#include "engine/ui/ScrollView.h"

namespace quillow {

static const Registered<SecondScrollRect> secondScrollRect("SecondScrollRect");

// The outer view and its pages.
static void TellOthers(const Node& node, void (DragHandler::*step)(PointerEvent&), PointerEvent& event)
{
    // Calls through the member pointer are virtual, so each running handler gets its own version
    // of the step.
    for (const auto& component : node.Components())
        if (auto* handler = component->IsRunning() ? dynamic_cast<DragHandler*>(component.get()) : nullptr)
            (handler->*step)(event);
}

void SecondScrollRect::Describe(Fields& fields)
{
    fields.Beside<ScrollView>("ScrollView", GetNode());
    fields("otherScrollRect", otherScrollRect);
    fields("orderScrollDragThreshold", orderScrollDragThreshold);
}

// `otherScrollRect` has to be set by now. Directions that do not fit are only logged.
void SecondScrollRect::Created()
{
    myScrollRect = GetNode().Find<ScrollView>();
    if (myScrollRect->vertical && myScrollRect->horizontal)
        LogInfo("You have added the SecondScrollRect to a scroll view that already has both directions selected");
    if (myScrollRect->vertical && !otherScrollRect->horizontal)
        LogInfo("The other scroll rect doesnt support scrolling horizontally");
    if (!myScrollRect->vertical && !otherScrollRect->vertical)
        LogInfo("The other scroll rect doesnt support scrolling vertically");
}

// The end of a drag is not told to those who are gone from the screen.
void SecondScrollRect::Disabled()
{
    if (std::exchange(scrollOther, false)) myScrollRect->SetEnabled(true);
}

void SecondScrollRect::OnBeginDrag(PointerEvent& event)
{
    if (scrollOther) return;  // Another finger's.
    pointerId = event.pointer;
    const Vector2 way = event.Way();
    // A vertical view gives away a way of (30, 10) and keeps (10, 30). On an exact diagonal the
    // drag stays with the own view.
    scrollOther = myScrollRect->vertical ? std::abs(way.x) > std::abs(way.y) : std::abs(way.x) < std::abs(way.y);
    beginPos = event.position;
    isOnBegin = false;
    if (scrollOther) myScrollRect->SetEnabled(false);
}

void SecondScrollRect::OnDrag(PointerEvent& event)
{
    if (event.pointer != pointerId || !scrollOther) return;
    const Vector2 way = event.position - beginPos;
    const float along = std::abs(myScrollRect->vertical ? way.x : way.y);
    // With a threshold of 5, the outer view hears nothing at 5 pixels and is told of the beginning
    // at 6. From then on it gets each step, even if the finger comes back.
    if (!isOnBegin && along <= float(orderScrollDragThreshold)) return;
    const Node& other = otherScrollRect->GetNode();
    if (!std::exchange(isOnBegin, true)) TellOthers(other, &DragHandler::OnBeginDrag, event);
    TellOthers(other, &DragHandler::OnDrag, event);
}

void SecondScrollRect::OnEndDrag(PointerEvent& event)
{
    if (event.pointer != pointerId || !std::exchange(scrollOther, false)) return;
    myScrollRect->SetEnabled(true);
    // The outer handlers hear of an end only if they heard of the beginning; a drag that stayed
    // below the threshold passes them by.
    if (std::exchange(isOnBegin, false)) TellOthers(otherScrollRect->GetNode(), &DragHandler::OnEndDrag, event);
}

}  // namespace quillow
