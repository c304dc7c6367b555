/*
 * Builds a rectangle around its own middle and turns the texture on it by rewriting the texture
 * coordinates, while the corners stay put.
 */
#include "board_view/StreamingTexture.h"

namespace quillow {

static const Registered<StreamingTexture> registered("StreamingTexture");

void StreamingTexture::Describe(Fields& fields)
{
    DescribeRepeating(fields);
    fields("size", size);
    const Vector2 half = size * 0.5f;
    mesh = {};
    mesh.AddQuad({{{-half.x, -half.y}, {-half.x, half.y}, half, {half.x, -half.y}}});
    SetRotation(0);
}

void StreamingTexture::SetRotation(float radians)
{
    const Vector2 right{std::cos(radians), std::sin(radians)};
    // The order of the corners is that of the quad in `Describe`. After a quarter turn the first
    // one gets (1, 0) instead of (0, 0).
    mesh.uv.clear();
    for (const Vector2 corner : {Vector2{-0.5f, -0.5f}, {-0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, -0.5f}})
        mesh.uv.push_back(
            {0.5f + corner.x * right.x - corner.y * right.y, 0.5f + corner.x * right.y + corner.y * right.x});
}

}  // namespace quillow
