#include <doctest/doctest.h>

#include "tests/board/BoardFixture.h"

using namespace quillow;

TEST_CASE_FIXTURE(BoardFixture, "blocks fall into the gaps below them")
{
    struct Case {
        const char* what;
        const char* before;
        const char* after;
    };
    const Case cases[] = {
        {"straight down", "RB .. GY", ".. RB GY"},
        {"across a hole when a cell is free below it", "R # . B", ". # R B"},
        {"not into a hole", "R # B", "R # B"},
        {"a cage holds its block and what is above it", "R b . G", "R b . G"},
    };
    for (const Case& one : cases) {
        CAPTURE(one.what);
        Load(one.before);
        Grid().SetMoveBlockPoint();
        CHECK(Picture() == one.after);
    }
}
