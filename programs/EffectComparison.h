// What the effects of a large cascade cost, beside the same quads drawn by nothing but OpenGL.
#pragma once
#include <memory>
#include <vector>

#include "board/BoardView.h"
#include "board/Coordinate.h"
#include "board_view/BlockAnimation.h"
#include "engine/data/Random.h"
#include "engine/scene/Node.h"
#include "programs/Comparison.h"
#include "programs/RecordedQuads.h"
#include "ui/ObjectPoolManager.h"

namespace quillow {

// A board full of tiles bursts at once.
class EffectComparison {
public:
    static constexpr int frames = 24;  // Until the last splinter is gone.

    explicit EffectComparison(void (*drawFrame)()) : drawFrame(drawFrame)
    {
        Node::Root().AddChild("Pools").Add<ObjectPoolManager>();
        view = &Node::Root().AddChild("Effects").Add<BlockAnimation>();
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
        const Coordinate board;
        for (const Point p : board.AllCells())
            view->Play({.name = "NormalCrash",
                        .position = board.PuzzleToWorld(p),
                        .info = MakeBlock(BlockType::NORMAL, 0, BlockColor(1 + (p.x + p.y) % colorCount))});
        for (int i = 0; i < frames; ++i) {
            drawFrame();
            afterFrame();
        }
    }

    void (*drawFrame)();
    BlockAnimation* view;
    std::vector<RecordedQuads> recorded;
};

}  // namespace quillow
