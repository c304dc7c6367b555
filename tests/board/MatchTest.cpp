/*
 * Checks crushes and item hints on small boards written as text: rows run from top to bottom,
 * parted by spaces, and y counts up from the bottom row. The crush table compares the board left
 * behind and its score, while the hint tests load a board and read the hint that its blocks carry.
 * A sign must be set before the Load that uses it.
 */
#include <doctest/doctest.h>

#include "tests/board/BoardFixture.h"

using namespace quillow;

TEST_CASE_FIXTURE(BoardFixture, "a crush takes its group and hits what is beside it")
{
    struct Case {
        const char* what;
        const char* before;
        Point tap;
        const char* after;
        int score;
    };
    const Case cases[] = {
        {"a lone block stays, and so does what touches it", "Rc BR", {0, 1}, "Rc BR", 0},
        {"touching reds go together", "RR BR", {0, 1}, ".. B.", 30},
        {"not across a corner or a hole", "RR# BBR R#R", {0, 2}, "..# BBR R#R", 20},
        {"a cage takes the hit and leaves its block", "RRr BGB", {0, 1}, "..R BGB", 30},
        {"a strong cage needs more of them", "RR1 BGB", {0, 1}, "..r BGB", 20},
        {"a bubble breaks with what it covers, but not with a blocker", "B2 R3 RG", {0, 1}, "B2 .4 .G", 520},
        {"a block in a cage belongs to no group", "Rr BG", {0, 1}, "Rr BG", 0},
        {"a chocoball is hit once by many", "RRR BcB", {0, 1}, "... B.B", 530},
        {"the cage of a chocoball, too", "RRR BGB", {0, 1}, "... BGB", 30},
    };
    // A cage of life 1 stands for two hits: the first turns '1' into 'r', the second would free
    // the tile. The cage scores when it breaks, so "RRr" gives 2 * 10 + 10 and "RR1" just 2 * 10.
    signs['1'] = {signs['R'].block, MakeLayer(LayerType::FIX_AROUND_COVER, 1)};
    signs['2'] = {signs['R'].block, MakeLayer(LayerType::FIX_MATCH_COVER)};
    signs['3'] = {signs['c'].block, MakeLayer(LayerType::FIX_MATCH_COVER)};
    signs['4'] = {{}, MakeLayer(LayerType::FIX_MATCH_COVER)};
    for (const Case& one : cases) {
        CAPTURE(one.what);
        Load(one.before);
        Crush(one.tap);
        CHECK(Picture() == one.after);
        CHECK(puzzle->Score().score == one.score);
    }
}

TEST_CASE_FIXTURE(BoardFixture, "blocks show the item that their group would make")
{
    const auto hintOf = [this](const char* board) {
        Load(board);
        return At(0, 0).Hint();
    };
    CHECK(hintOf("RRRR") == BlockItem::NONE);
    CHECK(hintOf("RRRRR") == BlockItem::ROW);
    CHECK(hintOf("RRRRRRR") == BlockItem::BOMB);
    CHECK(hintOf("RRRRRRRRR") == BlockItem::POP);
    CHECK(hintOf("@|") == BlockItem::COLROW);
    CHECK(hintOf("@B") == BlockItem::NONE);
    signs['x'] = {signs['@'].block, MakeLayer(LayerType::FIX_AROUND_COVER)};
    CHECK(hintOf("|x") == BlockItem::NONE);
    level.stage = 1;  // The first levels make no items.
    CHECK(hintOf("RRRRRRRRR") == BlockItem::NONE);
}

TEST_CASE_FIXTURE(BoardFixture, "hints follow a block that leaves")
{
    Load("RRRRRR");
    // Of six in a row, one and four are left, both below the five that make a ROW.
    puzzle->DestroyBlock(At(1, 0));
    CHECK(At(0, 0).Hint() == BlockItem::NONE);
    CHECK(At(5, 0).Hint() == BlockItem::NONE);
    Load("RRRRRR");
    puzzle->DestroyBlock(At(0, 0));
    CHECK(At(5, 0).Hint() == BlockItem::ROW);
}
