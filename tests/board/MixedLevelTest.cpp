/*
 * Plays random levels and, after each attempt that finds a block, checks that the board is settled
 * and consistent. One generator makes the level and chooses the cells, so a reported seed and hit
 * lead back to the same failure.
 */
#include <doctest/doctest.h>

#include "scripting/RandomLevel.h"
#include "tests/board/BoardFixture.h"

using namespace quillow;

namespace {

// Returns the first fault in cell order, or an empty string. The hint is compared only for extant
// tiles outside cages, since a caged one belongs to no group.
std::string FaultOf(const BlockGrid& grid)
{
    for (const Point p : grid.AllCells()) {
        const BlockHandler* block = grid.Block(p);
        if (!block) continue;
        if (block->point != p) return p.ToString() + " holds a block of another cell";
        if (block->GetNode().LocalPosition() != grid.PositionByOrder(p)) return p.ToString() + " shows none";
        const bool isFreeTile = block->Type() == BlockType::NORMAL && block->IsExtant() && !grid.IsInCage(*block);
        if (isFreeTile && block->Hint() != grid.ItemOfGroup(grid.GetNormalMatchBlock(*block).size()))
            return p.ToString() + " shows another item than its group makes";
    }
    return "";
}

}  // namespace

TEST_CASE_FIXTURE(BoardFixture, "boards with all kinds of blocks always come to rest")
{
    for (int seed = 1; seed <= 100; ++seed) {
        CAPTURE(seed);
        gameRandom.Seed(uint64_t(seed));
        level = MakeRandomLevel(gameRandom);
        puzzle->LoadLevel(level);
        WaitForTap();  // It may begin with a shuffle.
        for (int hit = 0; hit < 30 && !puzzle->isClearBlocker; ++hit) {
            CAPTURE(hit);
            // Braces fix the order of the two draws, x before y; replaying a seed depends on it.
            const Point p{gameRandom.Below(Grid().width), gameRandom.Below(Grid().height)};
            BlockHandler* block = Grid().ExtantBlock(p);
            if (!block) continue;
            if (block->Type() == BlockType::NORMAL)
                Crush(p);
            else if (Grid().CanDestroyWithSpecialBlock(p))
                puzzle->DestroyBlock(*block);
            puzzle->MoveBlock();
            Settle();
            REQUIRE(puzzle->IsSettled());
            REQUIRE(FaultOf(Grid()) == "");
        }
    }
}
