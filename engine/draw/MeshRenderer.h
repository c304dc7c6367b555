// Shows triangles of its own making on an object of the world.
#pragma once
#include <array>
#include <vector>

#include "engine/draw/Drawable.h"
#include "engine/draw/Sprites.h"

namespace quillow {

// Texture points count from the picture's lower left corner (0, 0) to its upper right (1, 1).
struct Mesh {
    std::vector<Vector2> vertices;
    std::vector<Vector2> uv;      // One for each vertex, or none for a plain area.
    std::vector<int> triangles;   // Three vertices each.
    std::vector<Color> colors{};  // One for each vertex, or none. The object's colour tints them.

    void Append(const Mesh& other);
    void AddQuad(const std::array<Vector2, 4>& corners);  // Without texture points.
    Rectangle Bounds() const;
};

class MeshRenderer : public Drawable {
public:
    // Points beyond the picture repeat it if it is a repeating one.
    void SetSprite(SpriteRef value) { sprite = std::move(value); }
    const SpriteRef& GetSprite() const { return sprite; }
    void Draw(Canvas& canvas) override;
    void Describe(Fields& fields) override;

    Mesh mesh;
    Vector2 textureScale{1, 1}, textureOffset;  // Applied to the mesh's texture points, in this order.
    float glow = 0;                             // 1 adds its light to what is below.

protected:
    void DescribeRepeating(Fields& fields);  // For those whose picture is a `texture` that repeats.

private:
    void DescribeTexture(Fields& fields);

    SpriteRef sprite;
    std::vector<Corner> corners;
};

}  // namespace quillow
