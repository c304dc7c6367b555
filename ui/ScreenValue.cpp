/*
 * Logs both type names when a value is asked for as a type other than its own.
 */
#include "ui/ScreenValue.h"

#include "engine/data/Log.h"
#include "foundation/Singleton.h"

namespace quillow {

void ScreenValue::TellWrongType(const std::type_info& expected) const
{
    LogError("A screen was given or answers " + FullTypeName(value.type()) + " in place of " + FullTypeName(expected));
}

}  // namespace quillow
