/*
 * Checks the questions a board answers about its cells, on maps chosen so that the order of an
 * answer and its gaps show. CellsOf turns blocks or layers into a string of cells, which lets one
 * comparison cover membership, order, repeats and nulls.
 */
#include <doctest/doctest.h>

#include "tests/board/BoardFixture.h"

using namespace quillow;

namespace {

template <class T>
std::string CellsOf(const std::vector<T*>& objects)
{
    std::string cells;
    for (const T* object : objects) cells += object ? object->point.ToString() : "-";
    return cells;
}

}  // namespace

TEST_CASE_FIXTURE(BoardFixture, "the board finds what stands where")
{
    signs['Z'] = {MakeBlock(BlockSinker::BALLOON_SINKER), {}};
    signs['u'] = {{}, MakeLayer(LayerType::FIX_MATCH_COVER)};
    signs['>'] = {MakeBlock(BlockRocket::RIGHT, 0, BlockColor::BLUE), {}};
    signs['='] = {MakeBlock(BlockRocket::NEIGHBOR, 0, BlockColor::BLUE), {}};
    Load("Z.Z#. >=b## S#Z## @.u##");
    CHECK(CellsOf(Grid().GetSinkerBlock(BlockSinker::BALLOON_SINKER)) == "[0,3][2,3][2,1]");
    // Its own layer comes first, and once more in its turn among the 3 x 3 cells around it. Holes
    // are left out, and so is [2,0] with its bubble.
    CHECK(CellsOf(Grid().GetNeighborLayers({2, 1})) == "[2,1][1,0][1,2][2,1]");
    CHECK(CellsOf(Grid().GetNeighborLayers({1, 1})).starts_with("-[0,0]"));  // A hole itself.
    // The lowest cell that is no hole, per column: column 4 has just its top cell, and column 3,
    // all holes, falls back to y = 0.
    CHECK(Grid().GetBottomPoints() == Points{{0, 0}, {1, 0}, {2, 0}, {3, 0}, {4, 3}});
    CHECK(Grid().IsNeighborItem({0, 1}));
    CHECK_FALSE(Grid().IsNeighborItem({0, 0}));
    CHECK(Grid().ExistRocketIce(BlockColor::BLUE));  // Though it is full.
    CHECK_FALSE(Grid().ExistRocketIce(BlockColor::RED));
    CHECK_FALSE(Grid().ExistFoodCover());

    std::string free;
    for (const Point p : Grid().AllCells()) free += Grid().IsFillable(p) ? p.ToString() : "";
    CHECK(free == "[1,0][1,3][2,0][4,3]");
    Grid().LayerDestroy({1, 0});
    CHECK_FALSE(Grid().IsFillable({1, 0}));
    CHECK(SignAt({1, 0}) == '#');
}

TEST_CASE_FIXTURE(BoardFixture, "a cell knows from which side a cloud would come")
{
    using enum CloudDirectionType;
    signs['v'] = {MakeBlock(BlockBlocker::FIX_AROUND_VIRUS), {}};
    Load("RRR vRR RRv");
    // The side is seen from the cell: the virus at [0,1] lies below [0,2], left of [1,1] and above
    // [0,0].
    const std::pair<Point, CloudDirectionType> cells[] = {
        {{0, 2}, DOWN}, {{1, 1}, LEFT}, {{1, 0}, RIGHT}, {{0, 0}, UP}, {{2, 2}, NONE},
    };
    for (const auto& [cell, side] : cells) {
        CAPTURE(cell.ToString());
        CHECK(Grid().GetCloudDirection(cell) == side);
    }
}

TEST_CASE_FIXTURE(BoardFixture, "a new colour may leave out the old one")
{
    level.rate = {3, 1, 0, 0, 0, 0};
    Load("BP");
    for (int i = 0; i < 20; ++i) CHECK(Grid().DrawColor(At(0, 0), BlockGrid::OwnColor::Excluded) == BlockColor::RED);
    Grid().rates = {3, 0, 0, 0, 0, 0};
    CHECK(Grid().DrawColor(At(0, 0), BlockGrid::OwnColor::Excluded) == BlockColor::BLUE);  // There is no other.
}
