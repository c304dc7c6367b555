/*
 * Checks the numbers that TapRatings gives to cells, and that rating is free of side effects. Most
 * boards here are rated without a tap: Begin loads the picture, and the rate of one cell is
 * compared with a sum worked out by hand. The other tests let TapBest choose a tap, or look at the
 * board and the next random number after rating.
 */
#include <doctest/doctest.h>

#include "puzzle/TapRatings.h"
#include "tests/puzzle/PuzzleFixture.h"

using namespace quillow;

TEST_CASE_FIXTURE(PuzzleFixture, "taps are rated by what they bring")
{
    const struct {
        const char* what;
        const char* board;
        Point cell;
        // The bomb case: 1, plus 4 for the bomb, plus 7 blues that count, is 12; times 10 and plus
        // 9 - 1 for row 1 gives 128. A cell whose tap does nothing keeps just the row part, so row
        // 3 gives 6.
        int rate;  // 10 * (1 + the item made + what counts) + 9 - the row. No item is worth 1, a rocket 2 and so on.
    } cases[] = {
        {"a rocket with three blocks that count", "BBBRGRG- RGRGRGRG RGRGRGRG", {7, 2}, 10 * (1 + 50 + 8 + 3) + 7},
        {"a group that makes a bomb", "RRRRRRRR RBBBBBBB GRGRGRGR", {1, 1}, 10 * (1 + 4 + 7) + 8},
        {"a group that makes a rocket", "BBBBBR", {0, 0}, 10 * (1 + 2 + 5) + 9},
        {"one whose rocket will touch a bomb", "BBBBB@", {4, 0}, 10 * (1 + 7 + 5) + 9},
        {"one whose rocket adds nothing to two that touch", "BBBBB|-", {4, 0}, 10 * (1 + 1 + 5) + 9},
        {"a POP and a bomb", "*@BR", {0, 0}, 10 * (1 + 7 + 2) + 9},
        {"a cage beside the group", "RRg", {0, 0}, 10 * (1 + 1 + 1) + 9},
        {"a gingerbread house", "RRH", {0, 0}, 10 * (1 + 1 + 1) + 9},
        {"a box of chocoballs", "RRX", {0, 0}, 10 * (1 + 1 + 1) + 9},
        {"two tiles for a bottle", "RR>=", {0, 0}, 10 * (1 + 1 + 2) + 9},
        {"a tile below a sinker", "SG RR", {0, 0}, 10 * (1 + 1 + 1) + 9},
        {"a tray that two tiles touch", "Rmm RMm", {0, 0}, 10 * (1 + 1 + 2) + 9},
        {"a lone block", "RGBB", {0, 0}, 9},
        {"a caged block", "bBB", {0, 0}, 9},
        {"a cell beyond the board", "BB", {5, 3}, 6},
    };
    level.missionInfo.clear();
    // No board of the table has twenty blues, so no case meets this goal and gets the far higher
    // rate checked at the end.
    AddMission(BlockType::NORMAL, 20, BlockColor::BLUE);
    AddMission(BlockBlocker::FIX_LIFE8_SQUARE_AROUND, 8);
    signs['H'] = {MakeBlock(BlockBlocker::COOKIE_HOUSE), {}};
    signs['X'] = {MakeBlock(BlockBlocker::FIX_NOLIFE_AROUND_SPAWNPIECE), {}};
    signs['>'] = {MakeBlock(BlockRocket::RIGHT, 9, BlockColor::RED), {}};
    signs['='] = {MakeBlock(BlockRocket::NEIGHBOR), {}};
    signs['M'] = {MakeBlock(BlockBlocker::FIX_LIFE8_SQUARE_AROUND, 7), {}};
    signs['m'] = {MakeBlock(BlockBlocker::FIX_LIFE8_SQUARE_AROUND_NEIGHBOR), {}};
    const HeuristicChoice choice;
    for (const auto& one : cases) {
        CAPTURE(one.what);
        Begin(one.board);
        const auto rates = TapRatings(*puzzle, choice).GetRecommendRates();
        // Rates lie row by row from the bottom, nine to a row whatever the board's width: cell {5,
        // 3} is at 3 * 9 + 5 = 32.
        CHECK(rates[size_t(one.cell.y * 9 + one.cell.x)] == one.rate);
    }
    level.missionInfo.resize(1);
    // The two blues now meet the one goal left, which rates 100000, plus 9 for row 0.
    level.missionInfo[0].missionCount = 2;
    Begin("BBR");
    CHECK(TapRatings(*puzzle, choice).GetRecommendRates()[0] == 100009);
}

TEST_CASE_FIXTURE(PuzzleFixture, "whatever the weights are, a tap does something")
{
    HeuristicChoice choice;
    // A negative weight can pull the rate of the orange pair below that of the lone blocks, yet
    // the pair is the one tap that counts as a touch.
    choice.createItemMul = -9;
    for (int turn = 0; turn < 5; ++turn) {
        Begin("RGBYOO");
        TapRatings::TapBest(*puzzle, choice);
        WaitForTap();
        CHECK(puzzle->Score().touchCount == 1);
    }
}

TEST_CASE_FIXTURE(PuzzleFixture, "a rating changes neither the board nor what follows")
{
    // Gives the board and the next random number as one text. If rating or the item search drew
    // from gameRandom, the number after the same seed would change. With 0 ratings both are left
    // out, which gives the text to compare with.
    const auto nextDraw = [this](int ratings) {
        gameRandom.Seed(5);
        for (int i = 0; i < ratings; ++i) TapRatings(*puzzle, {}).GetRecommendRates();
        for (const BlockItem item : {BlockItem::EXTENDBOMB, BlockItem::EXTENDCOLROW})
            if (ratings > 0) Grid().GetItemMatchBlock(At(0, 0), item);
        return Picture() + std::to_string(gameRandom.Below(1000));
    };
    Begin("BRBRB RBRBR *-RBB");
    CHECK(nextDraw(0) == nextDraw(2));
}
