#include "engine/ui/Control.h"

#include "engine/input/Input.h"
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

bool Control::IsPressedElsewhere() const
{
    if (!Input::StateOf(0).wentDown) return false;
    const Node* touched = FindNode(Input::Position());
    while (touched && touched != &GetNode()) touched = touched->Parent();
    return !touched;
}

}  // namespace quillow
