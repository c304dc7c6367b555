/*
 * Draws a sprite, or a plain area without one, into the object's rectangle after fitting the area
 * to the chosen proportions. Without a rectangle nothing is drawn.
 */
#include "engine/ui/Image.h"

#include "engine/data/EnumName.h"
#include "engine/scene/Node.h"

namespace quillow {
namespace {

const Registered<Image> registered("Image");

// A picture of 200 by 100 in an area of 100 by 100 has the scales 0.5 and 1. Fit takes the smaller
// and gives 100 by 50; Cover takes the larger and reaches beyond the sides. A size of 0 leaves the
// area as it is.
Rectangle KeepProportions(Rectangle area, Vector2 size, Proportions proportions)
{
    if (proportions == Proportions::Free || size.x <= 0 || size.y <= 0) return area;
    const float wide = area.Size().x / size.x, high = area.Size().y / size.y;
    const Vector2 half = size * ((proportions == Proportions::Fit ? std::min(wide, high) : std::max(wide, high)) / 2);
    return {area.Center() - half, area.Center() + half};
}

}  // namespace

std::span<const ChoiceName> NamesOf(Proportions)
{
    return ChoicesOf<Proportions>();
}

void Image::SetNativeSize()
{
    if (sprite) GetNode().AddRect().SetSize(sprite->size);
}

void Image::Draw(Canvas& canvas)
{
    const RectTransform* rect = GetNode().Rect();
    if (!rect) return;
    const Rectangle area = KeepProportions(rect->Rect(), sprite ? sprite->size : Vector2{}, proportions);
    shape.Draw(canvas, sprite.get(), GetNode().World(), area, {color, glow});
}

void Image::Describe(Fields& fields)
{
    Drawable::Describe(fields);
    DescribeSprite(fields, "sprite", sprite);
    fields("glow", glow);
    fields("proportions", proportions);
    shape.Describe(fields);
}

}  // namespace quillow
