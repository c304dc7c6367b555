/*
 * Turns a mesh into corners for the canvas, each with a place in the world and a point on the
 * sprite's part of its texture. The corners are rebuilt at every drawing, so changes to mesh,
 * placement, scale or offset show without further calls. Without a sprite, an empty one stands in.
 */
#include "engine/draw/MeshRenderer.h"

#include "engine/data/Log.h"
#include "engine/scene/Node.h"

namespace quillow {

static const Registered<MeshRenderer> registered("MeshRenderer");

void Mesh::Append(const Mesh& other)
{
    // Indices count from the start of their own mesh: after 4 vertices, the other's index 0
    // becomes 4.
    const int first = int(vertices.size());
    vertices.insert(vertices.end(), other.vertices.begin(), other.vertices.end());
    uv.insert(uv.end(), other.uv.begin(), other.uv.end());
    colors.insert(colors.end(), other.colors.begin(), other.colors.end());
    for (const int index : other.triangles) triangles.push_back(first + index);
}

void Mesh::AddQuad(const std::array<Vector2, 4>& corners)
{
    const int first = int(vertices.size());
    vertices.insert(vertices.end(), corners.begin(), corners.end());
    // Two triangles share the diagonal from corner 0 to corner 2, so the corners must go round the
    // edge in order.
    for (const int corner : {0, 1, 2, 0, 2, 3}) triangles.push_back(first + corner);
}

Rectangle Mesh::Bounds() const
{
    if (vertices.empty()) return {};
    Rectangle bounds{vertices[0], vertices[0]};
    for (const Vector2 vertex : vertices) bounds.Include(vertex);
    return bounds;
}

void MeshRenderer::Draw(Canvas& canvas)
{
    static const Sprite plain;
    const Sprite& shown = sprite ? *sprite : plain;
    const Placement& place = GetNode().World();
    corners.resize(mesh.vertices.size());
    for (size_t i = 0; i < corners.size(); ++i) {
        const Vector2 uv = (i < mesh.uv.size() ? mesh.uv[i] : Vector2{}) * textureScale + textureOffset;
        // The y axis is turned over: uv (0, 0) lands on uvMin.x and uvMax.y, the lower left of the
        // picture.
        corners[i] = {place.Point(mesh.vertices[i]).XY(),
                      {Lerp(shown.uvMin.x, shown.uvMax.x, uv.x), Lerp(shown.uvMax.y, shown.uvMin.y, uv.y)}};
    }
    // A list of another length than the corners is left out as a whole.
    const bool hasColors = mesh.colors.size() == corners.size();
    canvas.Draw(shown.texture.get(), corners, mesh.triangles, {color, glow},
                hasColors ? std::span<const Color>(mesh.colors) : std::span<const Color>());
}

void MeshRenderer::Describe(Fields& fields)
{
    Drawable::Describe(fields);
    DescribeSprite(fields, "sprite", sprite);
    DescribeTexture(fields);
}

void MeshRenderer::DescribeRepeating(Fields& fields)
{
    Drawable::Describe(fields);
    const SpriteRef before = sprite;
    DescribeSprite(fields, "texture", sprite);
    // Checked only when the sprite has changed, so reading the same fields again does not repeat
    // the error.
    if (sprite && sprite != before && sprite->texture->wrap != Texture::Wrap::Repeat)
        LogError("The picture does not repeat: " + sprite->name);
    DescribeTexture(fields);
}

void MeshRenderer::DescribeTexture(Fields& fields)
{
    fields("textureScale", textureScale);
    fields("textureOffset", textureOffset);
    fields("glow", glow);
}

}  // namespace quillow
