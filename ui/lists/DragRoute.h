// Hands a drag that another object got on to those who can use it.
#pragma once
#include "engine/input/PointerEvent.h"
#include "engine/scene/Node.h"

namespace quillow {

using DragStep = void (DragHandler::*)(PointerEvent&);

// To all that are switched on at that object. False: there are none.
inline bool TellDragHandlers(Node& node, DragStep step, PointerEvent& event)
{
    bool isHeard = false;
    for (const auto& component : node.Components())
        if (auto* handler = component->IsRunning() ? dynamic_cast<DragHandler*>(component.get()) : nullptr) {
            (handler->*step)(event);
            isHeard = true;
        }
    return isHeard;
}

inline void TellDragHandlersAbove(const Node& node, DragStep step, PointerEvent& event)
{
    for (Node* above = node.Parent(); above; above = above->Parent()) TellDragHandlers(*above, step, event);
}

}  // namespace quillow
