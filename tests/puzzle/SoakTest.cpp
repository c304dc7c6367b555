/*
 * Lets Soak play sixty seeded levels at random, without and with pictures, and sixty more to win,
 * and reports each fault it finds.
 */
#include <doctest/doctest.h>

#include "scripting/Soak.h"
#include "tests/board/BoardFixture.h"

using namespace quillow;

// programs/Soak.cpp plays thousands.
TEST_CASE_FIXTURE(BoardFixture, "random levels end, whatever the player does, with the same result with pictures")
{
    const auto play = [this] {
        Soak soak(*puzzle);
        for (uint64_t seed = 1; seed <= 60; ++seed) soak.PlayRandom(seed);
        for (const std::string& fault : soak.faults) FAIL_CHECK(fault);
        CHECK(soak.clears > 0);
        CHECK(soak.fails > 0);
        return soak.result;
    };
    // Both runs use the same seeds, so a different result means that showing pictures changed the
    // play. The run without them has to come first.
    const uint64_t unseen = play();
    ShowPictures();
    CHECK(play() == unseen);
}

TEST_CASE_FIXTURE(BoardFixture, "a sound level can be won with enough moves and tools")
{
    Soak soak(*puzzle);
    for (uint64_t seed = 1; seed <= 60; ++seed) soak.Win(seed);
    for (const std::string& fault : soak.faults) FAIL_CHECK(fault);
    CHECK(soak.wins > 30);
}
