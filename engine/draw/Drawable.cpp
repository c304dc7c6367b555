#include "engine/draw/Drawable.h"

#include "engine/data/EnumName.h"

namespace quillow {

std::span<const ChoiceName> NamesOf(MaskUse)
{
    return ChoicesOf<MaskUse>();
}

void Drawable::Describe(Fields& fields)
{
    fields("color", color);
    fields("maskUse", maskUse);
}

}  // namespace quillow
