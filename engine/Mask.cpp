/*
 * Registers the component and describes its one field for `Fields`.
 */
#include "engine/Mask.h"

namespace quillow {

static const Registered<Mask> registered("Mask");

void Mask::Describe(Fields& fields)
{
    fields("showsPicture", showsPicture);
}

}  // namespace quillow
