/*
 * Hands out its three settings for the asked axis unchanged; Layout::WishOf replaces each value
 * below 0 with that of the other components.
 */
#include "engine/ui/LayoutElement.h"

namespace quillow {

static const Registered<LayoutElement> layoutElement("LayoutElement");

void LayoutElement::Describe(Fields& fields)
{
    fields("minimum", minimum);
    fields("preferred", preferred);
    fields("flexible", flexible);
    fields("isIgnored", isIgnored);
}

LengthWish LayoutElement::Wish(Axis axis) const
{
    return {Along(minimum, axis), Along(preferred, axis), Along(flexible, axis)};
}

}  // namespace quillow
