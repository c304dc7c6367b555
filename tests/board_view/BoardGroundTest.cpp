/*
 * Builds a board with a ground under its grid and checks how the ground and the mask follow the
 * level. Ground adds the Mask to the grid's node and the BoardGround object below it once, before
 * any level is there. The tests then load levels into that same pair, so shape and size have to
 * come with Load.
 */
#include <doctest/doctest.h>

#include "board/BlockGrid.h"
#include "engine/draw/Mask.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/scene/Resources.h"
#include "tests/board/BoardFixture.h"

using namespace quillow;

namespace {

struct Ground : BoardFixture {
    Ground()
    {
        mask = &Grid().GetNode().Add<Mask>();
        ground = &Resources::Instantiate("BoardGround", Grid().GetNode());
    }
    bool IsBlockAbove() const
    {
        const float top = Grid().PuzzleToWorld(Point{0, Grid().height}).y;
        return std::ranges::any_of(Grid().AllCells(), [&](Point p) {
            const BlockHandler* block = Grid().Block(p);
            return block && block->GetNode().LocalPosition().y > top;
        });
    }

    Mask* mask;
    Node* ground;
};

}  // namespace

TEST_CASE_FIXTURE(Ground, "new blocks are cut at the rim, and a still board has no mask")
{
    Load("RRR BGB GBG");
    GameLoop::Step();
    CHECK_FALSE(mask->IsEnabled());
    Crush({1, 2});
    puzzle->MoveBlock();
    int framesAbove = 0, framesCut = 0;
    for (int i = 0; i < 200; ++i) {
        GameLoop::Step();
        if (!IsBlockAbove()) continue;
        ++framesAbove;
        framesCut += mask->IsEnabled();
    }
    // With no frame above the rim, the next check would pass as 0 == 0 and prove nothing.
    CHECK(framesAbove > 0);
    CHECK(framesCut == framesAbove);
    CHECK_FALSE(mask->IsEnabled());
}

TEST_CASE_FIXTURE(Ground, "the ground takes the shape and size of each level, whose cells stand in the middle")
{
    const auto size = [this] { return ground->FindNode("Window")->Find<MeshRenderer>()->mesh.Bounds().Size(); };
    Load("#RB #BR");
    CHECK(At(1, 0).GetNode().Position().x == -At(2, 0).GetNode().Position().x);
    // Two open columns and 0.12 on either side: 2 + 2 * 0.12 = 2.24.
    CHECK(size().x == doctest::Approx(2.24));
    Load("RBR ###");
    CHECK(size().x == doctest::Approx(3.24));
    CHECK(size().y == doctest::Approx(1.24));
}
