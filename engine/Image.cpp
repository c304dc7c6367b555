/*
 * Draws a sprite, or a plain area without one, through its shape into the object's rectangle;
 * without a rectangle nothing is drawn.
 */
#include "engine/Image.h"

#include "engine/Node.h"

namespace quillow {
namespace {

const Registered<Image> registered("Image");

// The smaller ratio decides: a 50 x 50 picture in a 200 x 100 area gets min(4, 2) and becomes 100
// x 100, centred.
Rectangle FitInside(Rectangle area, Vector2 size)
{
    // An empty size would divide by zero.
    if (size.x <= 0 || size.y <= 0) return area;
    const Vector2 room = area.Size();
    const Vector2 half = size * (std::min(room.x / size.x, room.y / size.y) / 2);
    return {area.Center() - half, area.Center() + half};
}

}  // namespace

void Image::SetNativeSize()
{
    if (sprite) GetNode().AddRect().SetSize(sprite->size);
}

void Image::Draw(Canvas& canvas)
{
    const RectTransform* rect = GetNode().Rect();
    if (!rect) return;
    const Rectangle area = preservesAspect && sprite ? FitInside(rect->Rect(), sprite->size) : rect->Rect();
    shape.Draw(canvas, sprite.get(), GetNode().World(), area, {color, glow});
}

void Image::Describe(Fields& fields)
{
    Drawable::Describe(fields);
    DescribeSprite(fields, "sprite", sprite);
    fields("glow", glow);
    fields("preservesAspect", preservesAspect);
    shape.Describe(fields);
}

}  // namespace quillow
