/*
 * Builds flat meshes from a few fields: a rectangle between two corners, and a ring of quads
 * around the centre. Each build replaces the whole mesh and the first comes at the start, so a
 * field set directly after that shows only once BuildMesh is called again.
 */
#include "legacy/PlaneMeshes.h"

#include "engine/scene/Node.h"

namespace quillow::legacy {

static const Registered<PlaneMeshObject> planeMesh("PlaneMeshObject");
static const Registered<PlaneRoundSpotObject> roundSpot("PlaneRoundSpotObject");

void PlaneMeshObject::SetColor(Color value)
{
    // This keeps the number of colours, so an empty list stays empty and the mesh gets none.
    std::ranges::fill(colors, value);
    BuildMesh();
}

void PlaneMeshObject::BuildMesh()
{
    const Vector2 least = region.min * scale, most = region.max * scale;
    // The corners go lower left, upper left, lower right, upper right, and uv and colors must keep
    // to this order. Both triangles run clockwise and share the diagonal from 0 to 3.
    mesh = {.vertices = {least, {least.x, most.y}, {most.x, least.y}, most},
            .uv = {uv.min, {uv.min.x, uv.max.y}, {uv.max.x, uv.min.y}, uv.max},
            .triangles = {0, 1, 3, 0, 3, 2},
            .colors = colors};
}

void PlaneMeshObject::Describe(Fields& fields)
{
    MeshRenderer::Describe(fields);
    fields("regionMin", region.min);
    fields("regionMax", region.max);
    fields("uvMin", uv.min);
    fields("uvMax", uv.max);
    fields("scale", scale);
    fields("colors", colors);
}

void PlaneRoundSpotObject::SetColor(Color value)
{
    if (!(value == innerColor)) SetColors(value, value);
}

void PlaneRoundSpotObject::SetOuterBlur(Color value)
{
    // The edge keeps the red, green and blue of the inside, so only the opacity changes on the way
    // out and no other hue mixes in.
    if (!(value == innerColor)) SetColors(value, {value.r, value.g, value.b, 0});
}

void PlaneRoundSpotObject::SetColors(Color inner, Color outer)
{
    innerColor = inner;
    outerColor = outer;
    BuildMesh();
}

void PlaneRoundSpotObject::BuildMesh()
{
    mesh = {};
    const int count = divideCount;
    for (int i = 0; i < count; ++i) {
        // The half step puts the corners beside the top instead of on it: a count of 4 gives 45,
        // 135, 225 and 315 degrees, a square with level sides.
        const float angle = (float(i) + 0.5f) * 360 / float(count) * radiansPerDegree;
        const Vector2 direction{std::sin(angle), std::cos(angle)};
        // Inner corners get even indices and outer ones odd. A negative inner radius counts as 0,
        // which lets all inner corners meet in the centre.
        mesh.vertices.insert(mesh.vertices.end(), {direction * std::max(innerRadius, 0.0f), direction * outerRadius});
        mesh.colors.insert(mesh.colors.end(), {innerColor, outerColor});
        // The remainder joins the last quad to the first: with a count of 36, i = 35 gives at = 70
        // and next = 0.
        const int at = 2 * i, next = 2 * ((i + 1) % count);
        for (const int corner : {at, at + 1, next + 1, at, next + 1, next}) mesh.triangles.push_back(corner);
    }
}

void PlaneRoundSpotObject::Describe(Fields& fields)
{
    MeshRenderer::Describe(fields);
    fields("divideCount", divideCount);
    fields("innerRadius", innerRadius);
    fields("outerRadius", outerRadius);
    fields("innerColor", innerColor);
    fields("outerColor", outerColor);
}

}  // namespace quillow::legacy
