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
        int rate;
    } cases[] = {
        {"a rocket with three blocks that count", "BBBRGRG- RGRGRGRG RGRGRGRG", {7, 2}, 10 * (1 + 50 + 8 + 3) + 7},
        {"a group that makes a bomb", "RRRRRRRR RBBBBBBB GRGRGRGR", {1, 1}, 10 * (1 + 4 + 7) + 8},
        {"a lone block", "RGBB", {0, 0}, 9},
        {"a caged block", "bBB", {0, 0}, 9},
        {"a cell beyond the board", "BB", {5, 3}, 6},
    };
    level.missionInfo.clear();
    AddMission(BlockType::NORMAL, 20, BlockColor::BLUE);
    const HeuristicChoice choice;
    for (const auto& one : cases) {
        CAPTURE(one.what);
        Begin(one.board);
        const auto rates = TapRatings(*puzzle, choice).GetRecommendRates();
        CHECK(rates[size_t(one.cell.y * 9 + one.cell.x)] == one.rate);
    }
    level.missionInfo[0].missionCount = 2;
    Begin("BBR");
    CHECK(TapRatings(*puzzle, choice).GetRecommendRates()[0] == 100009);
}

TEST_CASE_FIXTURE(PuzzleFixture, "whatever the weights are, a tap does something")
{
    HeuristicChoice choice;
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
