/*
 * Sets an object's rectangle, one axis at a time, to the minimum or preferred length that Layout
 * reports for it.
 */
#include "engine/ui/ContentFitter.h"

#include "engine/data/EnumName.h"
#include "engine/scene/Node.h"

namespace quillow {

static const Registered<ContentFitter> contentFitter("ContentFitter");

std::span<const ChoiceName> NamesOf(Fit)
{
    return ChoicesOf<Fit>();
}

void ContentFitter::Describe(Fields& fields)
{
    fields("width", width);
    fields("height", height);
    fields("maximum", maximum);
}

void ContentFitter::Arrange(Axis axis)
{
    const float length = FittedLength(axis);
    if (length >= 0 && GetNode().Rect()) Layout::SetLength(GetNode(), axis, length);
}

// Arrange skips the axis when this is below 0. A wish of 300 with a maximum of 200 gives 200,
// while a maximum below 0 sets no limit.
float ContentFitter::FittedLength(Axis axis) const
{
    const Fit fit = axis == Axis::Horizontal ? width : height;
    if (fit == Fit::None) return -1;
    const LengthWish wish = Layout::WishOf(GetNode(), axis);
    const float length = fit == Fit::Minimum ? wish.minimum : wish.preferred, most = Along(maximum, axis);
    return most < 0 ? length : std::min(length, most);
}

}  // namespace quillow
