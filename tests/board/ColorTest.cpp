#include <doctest/doctest.h>

#include "tests/board/BoardFixture.h"

using namespace quillow;

TEST_CASE_FIXTURE(BoardFixture, "new blocks like the colours around them")
{
    level.rate = {10, 20, 0, 30, 0, 5};
    level.cascade = 25;
    Load("BRY");
    CHECK(Grid().ColorWeights({1, 0}) == std::vector{12, 15, 0, 38, 0, 4});
    level.cascade = 0;
    Load("B.Y");
    CHECK(Grid().ColorWeights({0, 0}) == std::vector{10, 20, 0, 30, 0, 5});
}

TEST_CASE_FIXTURE(BoardFixture, "only colours with a rate are drawn")
{
    level.rate = {0, 3, 0, 0, 1, 0};
    signs['?'] = {MakeBlock(BlockType::NORMAL), {}};
    Load("????????? ????????? ????????? ?????????");
    const std::string board = Picture();
    CHECK(board.find_first_not_of("RG ") == std::string::npos);
    CHECK(std::ranges::count(board, 'R') > std::ranges::count(board, 'G'));
    CHECK(std::ranges::count(board, 'G') > 0);
}

TEST_CASE_FIXTURE(BoardFixture, "the easiest step doubles the most frequent colours")
{
    const auto easyRates = [this](std::vector<int> rates, int cascade = 0, int step = 8) {
        static_cast<std::vector<int>&>(level.rate) = rates;
        level.cascade = cascade;
        puzzle->LoadLevel(level, {.steps = {.easy = step}});
        rates = Grid().rates;
        while (rates.back() == 0) rates.pop_back();
        return rates;
    };
    Load("BR");
    CHECK(easyRates({40, 30, 20, 10}) == std::vector{80, 60, 20, 10});
    CHECK(easyRates({30, 30, 20, 20}) == std::vector{60, 60, 20, 20});
    CHECK(easyRates({50, 30, 20}) == std::vector{100, 30, 20});
    CHECK(easyRates({40, 30, 20, 10}, 5) == std::vector{40, 30, 20, 10});
    CHECK(easyRates({40, 30, 20, 10}, 0, 7) == std::vector{40, 30, 20, 10});
    CHECK(easyRates({40, 30, 20, 10}, 0, 99) == std::vector{80, 60, 20, 10});
}

TEST_CASE_FIXTURE(BoardFixture, "a hard board begins without a group that makes an item, given three colours")
{
    level.stage = 2;
    signs['?'] = {MakeBlock(BlockType::NORMAL), {}};
    Load("????????? ????????? ????????? ????????? ?????????");
    const auto hasItemGroup = [this](PlayerSteps steps) {
        bool isFound = false;
        for (int i = 0; i < 10; ++i) {
            puzzle->LoadLevel(level, {.steps = steps});
            for (const BlockHandler* block : Grid().GetBlockTypes(BlockType::NORMAL))
                isFound |= Grid().ItemOfGroup(Grid().GetNormalMatchBlock(*block).size()) != BlockItem::NONE;
        }
        return isFound;
    };
    level.rate = {10, 10, 10, 0, 0, 0};
    CHECK_FALSE(hasItemGroup({.isHardMode = true}));
    CHECK(hasItemGroup({.hard = 4, .isHardMode = false}));
    CHECK(hasItemGroup({.hard = 5}));
    level.rate = {10, 10, 0, 0, 0, 0};
    CHECK(hasItemGroup({.isHardMode = true}));
}
