/*
 * Checks how new tiles get their colours: from the rates of the level, from the neighbours of a
 * cell, and from the difficulty steps passed to LoadLevel. Boards are text with the top row first,
 * so {0, 0} is the bottom left cell. Rates stand in the order B, R, P, Y, G, O. Tests change the
 * level first and load it afterwards, since loading draws the colours that the board leaves open.
 */
#include <doctest/doctest.h>

#include "tests/QuietLog.h"
#include "tests/board/BoardFixture.h"

using namespace quillow;

TEST_CASE_FIXTURE(BoardFixture, "new blocks like the colours around them")
{
    level.rate = {10, 20, 0, 30, 0, 5};
    level.cascade = 25;
    Load("BRY");
    // Colours beside the cell gain 25 percent and the others lose as much: 10 becomes 12.5, 20
    // becomes 15, 30 becomes 37.5 and 5 becomes 3.75. Halves go to the even number, hence 12 and
    // 38. The cell's own red doesn't count.
    CHECK(Grid().ColorWeights({1, 0}) == std::vector{12, 15, 0, 38, 0, 4});
    Load(".Y BR");
    // Blue lies below the cell and yellow to its right. The red one touches it only at a corner
    // and gets no bonus.
    CHECK(Grid().ColorWeights({0, 1}) == std::vector{12, 15, 0, 38, 0, 4});
    level.cascade = 0;
    Load("B.Y");
    CHECK(Grid().ColorWeights({0, 0}) == std::vector{10, 20, 0, 30, 0, 5});
}

TEST_CASE_FIXTURE(BoardFixture, "only colours with a rate are drawn")
{
    // Three to one over 36 cells: about 27 red and 9 green ones.
    level.rate = {0, 3, 0, 0, 1, 0};
    signs['?'] = {MakeBlock(BlockType::NORMAL), {}};
    Load("????????? ????????? ????????? ?????????");
    const std::string board = Picture();
    CHECK(board.find_first_not_of("RG ") == std::string::npos);
    CHECK(std::ranges::count(board, 'R') > std::ranges::count(board, 'G'));
    CHECK(std::ranges::count(board, 'G') > 0);
    level.rate = {};  // Then all are.
    const QuietLog quiet;
    Load("????????? ????????? ????????? ?????????");
    for (const char color : {'B', 'R', 'P', 'Y', 'G', 'O'}) CHECK(std::ranges::count(Picture(), color) > 0);
}

TEST_CASE_FIXTURE(BoardFixture, "what has a colour comes in one of the level when its designer chose none")
{
    using enum BlockBlocker;
    level.rate = {0, 0, 0, 0, 1, 0};
    const BlockKind kinds[] = {BlockType::NORMAL, BlockItem::POP, COLOR_AROUND, COLOR_FIX_AROUND, LEMONADE};
    for (const BlockKind kind : kinds) {
        CAPTURE(BlockKinds::DetailName(kind));
        signs['X'] = {MakeBlock(kind), {}};
        Load("X");
        CHECK(At(0, 0).Color() == BlockColor::GREEN);
    }
}

TEST_CASE_FIXTURE(BoardFixture, "the easiest step doubles the most frequent colours")
{
    // Loads the level with these rates and returns what the grid made of them, without the zeros
    // at the end. At least one rate must be above zero, or the loop would run past the front.
    const auto easyRates = [this](std::vector<int> rates, int cascade = 0, int step = 8) {
        static_cast<std::vector<int>&>(level.rate) = rates;
        level.cascade = cascade;
        puzzle->LoadLevel(level, {.steps = {.easy = step}});
        rates = Grid().rates;
        while (rates.back() == 0) rates.pop_back();
        return rates;
    };
    Load("BR");
    // Of four colours the first two double, of three only the first.
    CHECK(easyRates({40, 30, 20, 10}) == std::vector{80, 60, 20, 10});
    CHECK(easyRates({30, 30, 20, 20}) == std::vector{60, 60, 20, 20});
    CHECK(easyRates({50, 30, 20}) == std::vector{100, 30, 20});
    // A cascade above zero turns the doubling off, and so does any step below 8.
    CHECK(easyRates({40, 30, 20, 10}, 5) == std::vector{40, 30, 20, 10});
    CHECK(easyRates({40, 30, 20, 10}, 0, 7) == std::vector{40, 30, 20, 10});
    CHECK(easyRates({40, 30, 20, 10}, 0, 99) == std::vector{80, 60, 20, 10});
}

TEST_CASE_FIXTURE(BoardFixture, "a hard board begins without a group that makes an item, given three colours")
{
    level.stage = 2;
    signs['?'] = {MakeBlock(BlockType::NORMAL), {}};
    Load("????????? ????????? ????????? ????????? ?????????");
    const auto makesItem = [this](const BlockHandler* block) {
        return Grid().ItemOfGroup(Grid().GetNormalMatchBlock(*block).size()) != BlockItem::NONE;
    };
    // Each load draws the open colours again, so this counts on how many of 50 boards no tile
    // belongs to a group big enough for an item.
    const auto countHard = [&](PlayerSteps steps) {
        int count = 0;
        for (int i = 0; i < 50; ++i) {
            puzzle->LoadLevel(level, {.steps = steps});
            count += std::ranges::none_of(Grid().GetBlockTypes(BlockType::NORMAL), makesItem);
        }
        return count;
    };
    level.rate = {10, 10, 10, 0, 0, 0};
    CHECK(countHard({.isHardMode = true}) == 50);
    const int few = countHard({.hard = 2}), half = countHard({.hard = 3}), most = countHard({.hard = 4});
    CHECK(few < half);
    CHECK(half < most);
    for (const int step : {1, 5}) CHECK(countHard({.hard = step}) < few);  // By chance.
    // An explicit false wins over the step, so it must differ from a flag that isn't given.
    CHECK(countHard({.hard = 4, .isHardMode = false}) < few);
    level.rate = {10, 10, 0, 0, 0, 0};
    CHECK(countHard({.isHardMode = true}) < few);
}
