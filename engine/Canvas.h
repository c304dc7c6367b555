// Draws textured quads and triangles with OpenGL ES 3, in as few draw calls as their order allows.
//
// Textures hold premultiplied alpha, so that one blend mode serves for normal and for glowing pictures.
// Letters come from distance fields: fill, outline and shadow are the same letter drawn with another edge.
#pragma once
#include <array>
#include <cstdint>
#include <span>
#include <vector>

#include "engine/Texture.h"
#include "engine/Vector.h"

namespace quillow {

struct Corner {
    Vector2 at;  // In the world.
    Vector2 uv;  // In the texture, from its upper left corner (0, 0) to its lower right (1, 1).
};

struct Look {
    Color color;
    float glow = 0;      // 1 adds the light to what is below.
    float edge = 0;      // Above 0 for letters: 0.5 draws the fill, less an outline.
    float softness = 0;  // Of the edge, for shadows.
};

class Canvas {
public:
    Canvas();  // Needs a window.
    Canvas(const Canvas&) = delete;
    ~Canvas();

    // Clears the window; from now on it shows this part of the world.
    void Begin(Rectangle shownWorld, Color background);

    // Corners in order around the quad. Without a texture the picture is plain white.
    void Draw(const Texture* texture, const std::array<Corner, 4>& corners, const Look& look);
    void Draw(const Texture* texture, std::span<const Corner> corners, std::span<const int> triangles,
              const Look& look);

    // Draws what has been collected; also to be called before the OpenGL state is changed from outside.
    void Flush();

    float alpha = 1;  // Of all that is drawn: the groups around the object whose turn it is.

    // Masks are levels, one inside the other. What is drawn as the shape of a level only marks where it stands.
    void ClearMasks();
    // Each of the others holds for all that is drawn until the next. Level 1 is the outermost.
    void DrawMaskShapes(int level);
    void DrawInsideMask(int level);
    void DrawOutsideMask(int level);  // Still inside the level around it.
    void IgnoreMasks();

    int DrawCalls() const { return drawCalls; }  // Since Begin.

private:
    struct Vertex {
        Corner corner;
        std::array<uint8_t, 4> color;
        float glow, edge, softness;
    };
    enum class Paint { Sprite, Letter, Mask };

    void Prepare(const Texture* texture, const Look& look);
    void Add(const Corner& corner);
    void SetStencil(unsigned test, int level, unsigned change, bool isVisible);

    std::array<unsigned, 3> programs{};
    unsigned vertexArray = 0, vertexBuffer = 0, indexBuffer = 0, currentTexture = 0;
    Paint currentPaint = Paint::Sprite;
    bool isDrawingMask = false;
    Texture white;
    Vertex pattern{};  // Colour and look of what is being added.
    std::vector<Vertex> vertices;
    std::vector<uint32_t> indices;
    int drawCalls = 0;
};

}  // namespace quillow
