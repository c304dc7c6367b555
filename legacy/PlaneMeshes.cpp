#include "legacy/PlaneMeshes.h"

#include "engine/scene/Node.h"

namespace quillow::legacy {
namespace {

const Registered<PlaneMeshObject> planeMesh("PlaneMeshObject");
const Registered<PlaneRoundSpotObject> roundSpot("PlaneRoundSpotObject");

}  // namespace

void PlaneMeshObject::BuildMesh()
{
    const Vector2 least = region.min * scale, most = region.max * scale;
    mesh = {};
    mesh.AddQuad({{least, {least.x, most.y}, most, {most.x, least.y}}});
    mesh.uv = {uv.min, {uv.min.x, uv.max.y}, uv.max, {uv.max.x, uv.min.y}};
}

void PlaneMeshObject::Describe(Fields& fields)
{
    MeshRenderer::Describe(fields);
    fields("regionMin", region.min);
    fields("regionMax", region.max);
    fields("uvMin", uv.min);
    fields("uvMax", uv.max);
    fields("scale", scale);
}

void PlaneRoundSpotObject::SetColor(Color value)
{
    if (!(value == innerColor)) SetColors(value, value);
}

void PlaneRoundSpotObject::SetOuterBlur(Color value)
{
    if (!(value == innerColor)) SetColors(value, {value.r, value.g, value.b, 0});
}

void PlaneRoundSpotObject::SetColors(Color inner, Color outer)
{
    innerColor = inner;
    outerColor = outer;
    BuildMesh();
}

// A picture of two pixels: between their middles lies every colour on the way from one to the other.
void PlaneRoundSpotObject::BuildMesh()
{
    const auto colors = std::make_shared<Texture>(2, 1);
    colors->SetPixel(0, 0, innerColor);
    colors->SetPixel(1, 0, outerColor);
    SetSprite(Sprite::Of(colors));
    constexpr Vector2 inside{0.25f, 0.5f}, outside{0.75f, 0.5f};

    mesh = {};
    const int count = divideCount;
    for (int i = 0; i < count; ++i) {
        const float angle = (float(i) + 0.5f) * 360 / float(count) * radiansPerDegree;
        const Vector2 direction{std::sin(angle), std::cos(angle)};
        for (const bool isInner : {true, false}) {
            mesh.vertices.push_back(direction * (isInner ? std::max(innerRadius, 0.0f) : outerRadius));
            mesh.uv.push_back(isInner ? inside : outside);
        }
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
