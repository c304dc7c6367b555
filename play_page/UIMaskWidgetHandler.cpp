/*
 * Derives one rectangle from anchor and size, with the node's origin as the anchor point, and uses
 * it for both the mesh and the touches, so the two agree once Build has run.
 */
#include "play_page/UIMaskWidgetHandler.h"

#include <cmath>

#include "engine/draw/MeshRenderer.h"
#include "engine/scene/Node.h"

namespace quillow {
namespace {

const Registered<UIMaskWidgetHandler> registered("UIMaskWidgetHandler");

// The corner moves, and the anchor with its part of the new length. From nothing it cannot grow about its anchor.
float Shift(float moved, float before, float after, float anchorPart)
{
    // Lengthened from -2..2 to -1..5 about its middle, the corner moves by 1 and the length goes
    // from 4 to 6: 1 - 2 + 3 = 2, the new middle.
    return moved - before * anchorPart + (std::abs(before) < 1e-6f ? 0 : after * anchorPart);
}

}  // namespace

void UIMaskWidgetHandler::Describe(Fields& fields)
{
    fields("anchor", anchor);
    fields("size", size);
    fields("depth", depth);
    fields("UseBoxCollider", useBoxCollider);
}

Vector2 UIMaskWidgetHandler::AnchorPart() const
{
    const int place = int(anchor);
    if (place < 0 || place > int(Anchor::UpperRight)) return {};
    // Rests on the order of the enum, row by row from below: MiddleRight is 5, which gives 5 % 3 /
    // 2 = 1 and 5 / 3 / 2 = 0.5.
    return {float(place % 3) / 2, float(place / 3) / 2};
}

Rectangle UIMaskWidgetHandler::Bounds() const
{
    const Vector2 corner = AnchorPart() * size * -1;
    return {corner, corner + size};
}

Mesh& UIMaskWidgetHandler::FillMesh(Mesh& mesh) const
{
    const auto [min, max] = Bounds();
    mesh.vertices = {min, {max.x, min.y}, {min.x, max.y}, max};
    mesh.uv = {{0, 0}, {1, 0}, {0, 1}, {1, 1}};
    mesh.triangles = {0, 3, 1, 2, 3, 0};
    return mesh;
}

void UIMaskWidgetHandler::Build()
{
    if (auto* shown = GetNode().Find<MeshRenderer>()) FillMesh(shown->mesh);
}

void UIMaskWidgetHandler::ReshapeBounds(Vector2 dMin, Vector2 dMax)
{
    const Vector2 after = size + dMax - dMin, part = AnchorPart();
    // The node moves while size still holds the old lengths, which Shift needs.
    GetNode().SetPosition(
        GetNode().ToWorld({Shift(dMin.x, size.x, after.x, part.x), Shift(dMin.y, size.y, after.y, part.y)}));
    size = after;
    Build();
}

float UIMaskWidgetHandler::Depth() const
{
    return GetNode().ToWorld({0, 0, -depth}).z;
}

}  // namespace quillow
