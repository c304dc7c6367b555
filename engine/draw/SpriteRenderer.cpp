/*
 * Shows a sprite at its node by handing `SpriteShape` a rectangle in picture units, with the
 * node's axes scaled down to match.
 */
#include "engine/draw/SpriteRenderer.h"

#include "engine/scene/Node.h"

namespace quillow {

static const Registered<SpriteRenderer> registered("SpriteRenderer");

Vector2 SpriteRenderer::Size() const
{
    if (size != Vector2{} || !sprite) return size;
    return sprite->size * (1 / sprite->unitsPerWorldUnit);
}

void SpriteRenderer::Draw(Canvas& canvas)
{
    if (!sprite) return;
    const float unit = 1 / sprite->unitsPerWorldUnit;
    Placement place = GetNode().World();
    // A negative axis mirrors the picture about the node's origin, where the pivot lies, so an
    // off-centre pivot keeps its place.
    place.right = place.right * (flipX ? -unit : unit);
    place.up = place.up * (flipY ? -unit : unit);
    const Vector2 extent = size == Vector2{} ? sprite->size : size * sprite->unitsPerWorldUnit;
    // An extent of (200, 100) with the pivot (0.5, 0.5) puts the corner at (-100, -50).
    const Vector2 corner = sprite->pivot * extent * -1;
    shape.Draw(canvas, sprite.get(), place, {corner, corner + extent}, {color, glow});
}

void SpriteRenderer::Describe(Fields& fields)
{
    Drawable::Describe(fields);
    DescribeSprite(fields, "sprite", sprite);
    fields("size", size);
    fields("flipX", flipX);
    fields("flipY", flipY);
    fields("glow", glow);
    shape.Describe(fields);
}

}  // namespace quillow
