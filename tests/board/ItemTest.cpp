/*
 * Checks which cells an item or a bottle reaches, what touching items turn into, and how rockets
 * choose their direction. The reach tests ask the grid for a list of blocks without destroying
 * any, and Reached turns that list into a picture to compare. Compose changes the tapped item
 * itself, so there the block is read afterwards.
 */
#include <doctest/doctest.h>

#include "tests/board/BoardFixture.h"

using namespace quillow;

namespace {

// The board with a number for each cell: how often the list holds it.
std::string Reached(const BlockGrid& grid, const Blocks& blocks)
{
    // Rows go from top to bottom as in Load, so both pictures can be laid side by side. One digit
    // for a cell is enough up to nine hits.
    std::string picture;
    for (int y = grid.height - 1; y >= 0; --y) {
        for (int x = 0; x < grid.width; ++x)
            picture += char('0' + std::ranges::count_if(blocks, [&](auto* b) { return b->point == Point{x, y}; }));
        if (y > 0) picture += ' ';
    }
    return picture;
}

}  // namespace

TEST_CASE_FIXTURE(BoardFixture, "items reach their cells")
{
    struct Case {
        const char* what;
        const char* board;
        Point item;
        BlockItem as;
        const char* reached;
    };
    // The item counts among the blocks it reaches. A bomb in a corner loses what lies outside:
    // three cells to each side leave 4 by 4. In the wide cross three rows and three columns share
    // nine cells. Seven are listed twice, the item and the caged sinker once.
    const Case cases[] = {
        {"a column with a caged block and a hole", "BRB BrB B#B B|B", {1, 0}, BlockItem::COL, "010 010 000 010"},
        {"a row, but no sinker", "BBB -SB", {0, 0}, BlockItem::ROW, "000 101"},
        {"the cage of a sinker", "BBB -sB", {0, 0}, BlockItem::ROW, "000 111"},
        {"a bomb in a corner", "BBB BBB @BB", {0, 0}, BlockItem::BOMB, "000 110 110"},
        {"two bombs three cells to each side",
         "BBBBB BBBBB BBBBB BBBBB @BBBB",
         {0, 0},
         BlockItem::BIGBOMB,
         "00000 11110 11110 11110 11110"},
        {"tiles of its colour", "BR2 b*B", {1, 0}, BlockItem::POP, "100 111"},
        {"a wide cross hits its middle twice, but a caged sinker once",
         "BBBBB BBsBB BB@BB BBBBB BBBBB",
         {2, 2},
         BlockItem::BIGCOLROW,
         "01110 12121 12121 12221 01110"},
    };
    signs['s'] = {MakeBlock(BlockSinker::ARRIVE), MakeLayer(LayerType::FIX_AROUND_COVER)};
    signs['2'] = {MakeBlock(BlockBlocker::COLOR_AROUND, 0, BlockColor::BLUE), {}};
    for (const Case& one : cases) {
        CAPTURE(one.what);
        Load(one.board);
        CHECK(Reached(Grid(), Grid().GetItemMatchBlock(At(one.item.x, one.item.y), one.as)) == one.reached);
    }
}

TEST_CASE_FIXTURE(BoardFixture, "a bottle reaches what lies ahead of it")
{
    const struct {
        BlockRocket head;
        const char* board;
        const char* reached;
    } cases[] = {
        {BlockRocket::UP, "B x X B B", "1 0 1 0 0"},
        {BlockRocket::RIGHT, "BBXxB", "00101"},
        {BlockRocket::DOWN, "B B X x B", "0 0 1 0 1"},
        {BlockRocket::LEFT, "BxXBB", "10100"},
    };
    signs['x'] = {MakeBlock(BlockRocket::NEIGHBOR), {}};
    for (const auto& one : cases) {
        CAPTURE(int(one.head));
        signs['X'] = {MakeBlock(one.head, 3, BlockColor::BLUE), {}};
        Load(one.board);
        // The head is in the middle of each board, in {2, 0} or {0, 2}. The list holds the head
        // and what lies beyond its second cell, but not that cell.
        BlockHandler& bottle = At(Grid().width / 2, Grid().height / 2);
        CHECK(Reached(Grid(), Grid().GetRocketIceTargetBlocks(bottle)) == one.reached);
    }
}

TEST_CASE_FIXTURE(BoardFixture, "touching items make a stronger one")
{
    const struct {
        const char* board;
        BlockItem result;
    } cases[] = {
        {"-|", BlockItem::COLROW},       {"-@", BlockItem::BIGCOLROW},   {"@@|", BlockItem::BIGBOMB},
        {"-*", BlockItem::EXTENDCOLROW}, {"|*@", BlockItem::EXTENDBOMB}, {"*-*", BlockItem::BIGPOP},
        {"-B|", BlockItem::ROW},         {"-x", BlockItem::ROW},
    };
    // A caged bomb doesn't join, just as an item behind a tile doesn't.
    signs['x'] = {MakeBlock(BlockItem::BOMB), MakeLayer(LayerType::FIX_AROUND_COVER)};
    for (const auto& one : cases) {
        CAPTURE(one.board);
        Load(one.board);
        BlockHandler& item = At(0, 0);
        Grid().Compose(item, Grid().GetItemCompose(item));
        CHECK(item == one.result);
        const bool hasPop = std::string(one.board).find('*') != std::string::npos;
        // Only the tile-coloured item '*' has a colour, and whatever it goes into keeps it.
        CHECK(item.Color() == (hasPop ? BlockColor::BLUE : BlockColor::RANDOM));
    }
}

TEST_CASE_FIXTURE(BoardFixture, "no more than three rockets in a row point the same way")
{
    Load("B");
    const auto drawEight = [this](int same) {
        uint64_t seed = 1;  // With it, chance says eight times the same.
        // The outer loop adds one to the seed even after the try that succeeds, so the seed wanted
        // is one less than where it ends.
        for (int draws = 0; draws < 8; ++seed) {
            gameRandom.Seed(seed);
            for (draws = 0; draws < 8 && gameRandom.Below(2) == same;) ++draws;
        }
        gameRandom.Seed(seed - 1);
        std::string rockets;
        for (int i = 0; i < 8; ++i) rockets += Grid().GetRocketValue() == BlockItem::COL ? '|' : '-';
        return rockets;
    };
    CHECK(drawEight(0) == "|||-|||-");
    // Loading forgets the last rockets. Otherwise the '-' that ended the first eight would count,
    // and the new run would break after two.
    Load("B");
    CHECK(drawEight(1) == "---|---|");
}
