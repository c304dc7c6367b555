// What the effects of a large cascade cost, beside the same quads drawn by nothing but OpenGL.
#pragma once
#include <GLES3/gl3.h>

#include <memory>
#include <vector>

#include "board/BlockAnimation.h"
#include "board/Coordinate.h"
#include "board_view/EffectPlayer.h"
#include "engine/Node.h"
#include "engine/Random.h"
#include "programs/Comparison.h"
#include "ui/ObjectPoolManager.h"

namespace quillow {

// What the last frame handed to OpenGL. To be drawn again while that frame's state is still set.
class RecordedQuads {
public:
    RecordedQuads() : vertices(Read(GL_ARRAY_BUFFER)), indices(Read(GL_ELEMENT_ARRAY_BUFFER)) {}
    void Draw() const
    {
        glClear(GL_COLOR_BUFFER_BIT);
        glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices.size()), vertices.data(), GL_STREAM_DRAW);
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size()), indices.data(), GL_STREAM_DRAW);
        glDrawElements(GL_TRIANGLES, GLsizei(indices.size() / sizeof(uint32_t)), GL_UNSIGNED_INT, nullptr);
        glFinish();
    }

private:
    static std::vector<uint8_t> Read(GLenum buffer)
    {
        GLint size = 0;
        glGetBufferParameteriv(buffer, GL_BUFFER_SIZE, &size);
        const auto* bytes = static_cast<const uint8_t*>(glMapBufferRange(buffer, 0, size, GL_MAP_READ_BIT));
        std::vector<uint8_t> copy(bytes, bytes + size);
        glUnmapBuffer(buffer);
        return copy;
    }

    std::vector<uint8_t> vertices, indices;
};

// A board full of tiles bursts at once.
class EffectComparison {
public:
    static constexpr int frames = 24;  // Until the last splinter is gone.

    explicit EffectComparison(void (*drawFrame)()) : drawFrame(drawFrame)
    {
        Node::Root().AddChild("Pools").Add<ObjectPoolManager>();
        Node::Root().AddChild("Effects").Add<EffectPlayer>();
        Burst([this] { recorded.emplace_back(); });
    }

    static Comparison Make(void (*drawFrame)())
    {
        const auto shared = std::make_shared<EffectComparison>(drawFrame);
        return {[shared] { shared->Burst([] {}); },
                [shared] {
                    for (const RecordedQuads& quads : shared->recorded) quads.Draw();
                }};
    }

private:
    template <class AfterFrame>
    void Burst(AfterFrame afterFrame) const
    {
        looksRandom.Seed(1);
        for (const Point p : AllCells())
            BlockAnimation::Play({.name = "NormalCrash",
                                  .position = Coordinate::PuzzleToWorld(p),
                                  .info = MakeBlock(BlockType::NORMAL, 0, BlockColor(1 + (p.x + p.y) % colorCount))});
        for (int i = 0; i < frames; ++i) {
            drawFrame();
            afterFrame();
        }
    }

    void (*drawFrame)();
    std::vector<RecordedQuads> recorded;
};

}  // namespace quillow
