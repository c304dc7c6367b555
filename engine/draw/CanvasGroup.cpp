/*
 * Registers the component by name and lists its opacity as a field.
 */
#include "engine/draw/CanvasGroup.h"

namespace quillow {

static const Registered<CanvasGroup> registered("CanvasGroup");

void CanvasGroup::Describe(Fields& fields)
{
    fields("alpha", alpha);
}

}  // namespace quillow
