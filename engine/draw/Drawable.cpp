#include "engine/draw/Drawable.h"

namespace quillow {

std::span<const ChoiceName> NamesOf(MaskUse)
{
    static constexpr ChoiceName names[] = {{"Inside", int(MaskUse::Inside)},
                                           {"Outside", int(MaskUse::Outside)},
                                           {"Ignore", int(MaskUse::Ignore)},
                                           {"Shape", int(MaskUse::Shape)}};
    return names;
}

void Drawable::Describe(Fields& fields)
{
    fields("color", color);
    fields("maskUse", maskUse);
}

}  // namespace quillow
