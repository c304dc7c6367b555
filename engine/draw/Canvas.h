// Draws textured quads and triangles with OpenGL ES 3, in as few draw calls as their order allows. Callers hand over
// the whole scene each frame; what lies below the first change since the last one is not drawn again.
//
// Textures hold premultiplied alpha, so that one blend mode serves for normal and for glowing pictures.
// Letters come from distance fields: fill, outline and shadow are the same letter drawn with another edge.
#pragma once
#include <array>
#include <cstdint>
#include <span>
#include <vector>

#include "engine/data/Vector.h"
#include "engine/draw/StillPicture.h"
#include "engine/draw/Texture.h"

namespace quillow {

struct Corner {
    Vector2 at;  // In the world.
    Vector2 uv;  // In the texture, from its upper left corner (0, 0) to its lower right (1, 1).
    bool operator==(const Corner&) const = default;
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

    // A new frame, empty. It shows this part of the world.
    void Begin(Rectangle shownWorld, Color background);

    // Corners in order around the quad. Without a texture the picture is plain white.
    void Draw(const Texture* texture, const std::array<Corner, 4>& corners, const Look& look);
    // The look's colour tints those of the corners, if there is one for each; between them they run into each other.
    void Draw(const Texture* texture, std::span<const Corner> corners, std::span<const int> triangles, const Look& look,
              std::span<const Color> colors = {});

    // What was drawn since such a moment can be taken back, as long as the masks are the same.
    struct Mark {
        size_t vertices, indices, batches;
    };
    Mark Now() const { return {frame.vertices.size(), frame.indices.size(), frame.batches.size()}; }
    void TakeBack(const Mark& mark);

    bool HasChanged() const { return frame != lastFrame; }  // Since the last frame that went to OpenGL.
    void Flush();                                           // Hands the frame to OpenGL.

    // Of all that is drawn: the groups around the object whose turn it is, and the camera that shows it.
    float alpha = 1, zoom = 1;
    Vector2 shift;

    // Masks are levels, one inside the other. What is drawn as the shape of a level only marks where it stands.
    void ClearMasks();  // Before the first of a frame, too.
    // Each of the others holds for all that is drawn until the next. Level 1 is the outermost.
    void DrawMaskShapes(int level);
    void DrawInsideMask(int level) { mask = {MaskMode::Inside, level}; }
    void DrawOutsideMask(int level) { mask = {MaskMode::Outside, level}; }  // Still inside the level around it.
    void IgnoreMasks() { mask = {}; }

private:
    struct Vertex {
        Corner corner;
        std::array<uint8_t, 4> color;
        float glow, edge, softness;
        bool operator==(const Vertex&) const = default;
    };
    enum class Paint { Sprite, Letter, Mask };
    enum class MaskMode { Ignore, Clear, Shape, Inside, Outside };
    struct MaskState {
        MaskMode mode = MaskMode::Ignore;
        int level = 0;
        bool operator==(const MaskState&) const = default;
    };
    // Triangles that follow each other and look alike to OpenGL.
    struct Batch {
        unsigned texture = 0, textureVersion = 0;
        Paint paint = Paint::Sprite;
        MaskState mask;
        size_t firstIndex = 0;  // The next batch begins where it ends.
        bool operator==(const Batch&) const = default;
        bool IsLike(const Batch& o) const { return texture == o.texture && paint == o.paint && mask == o.mask; }
        bool ChangesMasks() const { return mask.mode == MaskMode::Clear || mask.mode == MaskMode::Shape; }
    };
    // One or more like batches, or parts of them.
    struct DrawCall {
        struct Part {
            Rectangle area;
            std::span<const uint32_t> indices;
        };
        const Batch* batch;
        std::vector<Part> parts{};
        size_t indexCount = 0;
    };
    struct Frame {
        Rectangle shownWorld;
        Vector2 windowSize;
        Color background;
        std::vector<Vertex> vertices;
        std::vector<uint32_t> indices;  // Three for each triangle.
        std::vector<Batch> batches;
        bool operator==(const Frame&) const = default;
        bool IsSameView(const Frame& o) const
        {
            return shownWorld == o.shownWorld && windowSize == o.windowSize && background == o.background;
        }
        Rectangle AreaOf(std::span<const uint32_t> someIndices) const;
    };

    size_t CountSame() const;  // Indices until something is drawn otherwise than in the last frame.
    std::vector<Rectangle> FindSmallChanges() const;
    void Repaint(const Rectangle& area);
    void DrawIndices(size_t from, size_t to, const Rectangle& area);
    std::vector<DrawCall> PlanCalls(size_t from, size_t to, const Rectangle& area) const;
    static void Join(std::vector<DrawCall>& calls, const Batch& batch, const DrawCall::Part& part);
    size_t EndOf(size_t batch) const;
    bool NeedsMasks(size_t batch, size_t from, size_t to) const;
    bool IsSeen(std::span<const Corner> corners) const;
    void Prepare(const Texture* texture, const Look& look);
    void SetColor(Color color);
    void Add(const Corner& corner);
    void PrepareState() const;
    static void Apply(const MaskState& mask);

    std::array<unsigned, 3> programs{};
    unsigned vertexArray = 0, vertexBuffer = 0, indexBuffer = 0;
    Texture white;
    MaskState mask;
    std::vector<Rectangle> openings;  // The shown world, then what the shapes of each mask level reach.
    Vertex pattern{};                 // Colour and look of what is being added.
    Frame frame, lastFrame;
    std::vector<uint32_t> planned;  // Indices in the order of the draw calls; kept for its memory.
    StillPicture still;
    int lastChange = 0;  // The step of the last frame that went to OpenGL.
};

}  // namespace quillow
