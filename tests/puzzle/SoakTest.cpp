#include <doctest/doctest.h>

#include "scripting/Soak.h"
#include "tests/board/BoardFixture.h"

using namespace quillow;

// programs/Soak.cpp plays thousands.
TEST_CASE_FIXTURE(BoardFixture, "random levels end, whatever the player does, and play the same again")
{
    uint64_t results[2];
    for (uint64_t& result : results) {
        Soak soak(*puzzle);
        for (uint64_t seed = 1; seed <= 60; ++seed) soak.PlayRandom(seed);
        for (const std::string& fault : soak.faults) FAIL_CHECK(fault);
        CHECK(soak.clears > 0);
        CHECK(soak.fails > 0);
        result = soak.result;
    }
    CHECK(results[0] == results[1]);
}
