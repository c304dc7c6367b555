/*
 * Registers under its own name a component that just holds values.
 */
#include "ui/widgets/ParameterizedBehaviour.h"

namespace quillow {

static const Registered<ParameterizedBehaviour> registered("ParameterizedBehaviour");

}  // namespace quillow
