/*
 * Tests how a board without a move is told apart from one that no shuffle can save, and what
 * shuffling and recolouring may touch. CheckValid looks at the board as it stands, IsGameOverBoard
 * at what another order of its free blocks could give.
 */
#include <doctest/doctest.h>

#include "tests/board/BoardFixture.h"

using namespace quillow;

TEST_CASE_FIXTURE(BoardFixture, "a board without a move is known")
{
    struct Case {
        const char* what;
        const char* board;
        bool isValid, isGameOver;
    };
    const Case cases[] = {
        {"two that touch", "RR GB", true, false},
        {"a colour twice, to be shuffled together", "RG BR", false, false},
        {"all colours once", "RG BY", false, true},
        {"an item", "RG B@", false, false},
        {"an item in a cage cannot be tapped", "RG Bx", false, true},
        {"a caged pair", "rr GB", false, true},
        {"no neighbours", "R#R", false, true},
    };
    signs['x'] = {MakeBlock(BlockItem::BOMB), MakeLayer(LayerType::FIX_AROUND_COVER)};
    for (const Case& one : cases) {
        CAPTURE(one.what);
        Load(one.board);
        CHECK(Grid().CheckValid() == one.isValid);
        CHECK(Grid().IsGameOverBoard() == one.isGameOver);
    }
}

TEST_CASE_FIXTURE(BoardFixture, "a shuffle brings a pair together and moves nothing else")
{
    Load("RGr cYP POR");
    const auto shuffle = puzzle->StartRoutine(Grid().CoShuffle());
    // Taken before the first step: the new order stands as soon as the routine starts, and the
    // steps then bring the nodes to their places. 61 steps are just over a second.
    const std::string board = Picture();
    CHECK(Grid().CheckValid());
    CHECK(board[2] == 'r');
    CHECK(board[4] == 'c');
    CHECK(std::ranges::count(board, 'R') == 2);
    GameLoop::Steps(61);
    CHECK_FALSE(shuffle.IsRunning());
    CHECK(At(0, 0).GetNode().LocalPosition() == Grid().PositionByOrder({0, 0}));
}

TEST_CASE_FIXTURE(BoardFixture, "a shuffle ends where no order helps, and helps where chance can't be trusted")
{
    Load("R#R");
    puzzle->StartRoutine(Grid().CoShuffle());
    CHECK(Picture() == "R#R");
    // Seven tiles share these places and just the two reds match, so a random order puts them side
    // by side in 1 of 21 cases.
    for (uint64_t seed = 1; seed <= 500; ++seed) {
        CAPTURE(seed);
        gameRandom.Seed(seed);
        Load("RB#G#Y#P#O#R");  // Only the first two places touch.
        puzzle->StartRoutine(Grid().CoShuffle());
        REQUIRE(Grid().CheckValid());
    }
}

TEST_CASE_FIXTURE(BoardFixture, "new colours are for free tiles only")
{
    level.rate = {0, 0, 0, 0, 0, 1};
    signs['1'] = {MakeBlock(BlockBlocker::COLOR_AROUND, 0, BlockColor::RED), {}};
    Load("RGr 1B*");
    Grid().ResetBlock();
    CHECK(Picture() == "OOr 1O*");
}
