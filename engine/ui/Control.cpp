/*
 * Describes the switch that controls share and passes a named operation up through the object's
 * parents.
 */
#include "engine/ui/Control.h"

#include "engine/scene/Node.h"

namespace quillow {

void Control::Describe(Fields& fields)
{
    fields("isInteractable", isInteractable);
}

void Control::Call(const ActionName& action)
{
    if (!action.name.empty()) GetNode().CallInParents(action);
}

}  // namespace quillow
