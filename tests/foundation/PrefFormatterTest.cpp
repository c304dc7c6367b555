/*
 * Checks that the index of the next daily reward can be set, backwards too.
 */
#include <doctest/doctest.h>

#include "engine/data/Preferences.h"
#include "foundation/PrefFormatter.h"

using namespace quillow;

TEST_CASE("the next reward is the first that was not given")
{
    CHECK(PrefFormatter::GetDay7RewardIndex() == 0);
    for (const int day : {7, 3, 0}) {
        PrefFormatter::SetDay7Reward(day);
        CHECK(PrefFormatter::GetDay7RewardIndex() == day);
    }
    // Rewards 0 and 2 are given, so the gap at 1 is next.
    Preferences::SetInt("Day7Reward0", 1);
    Preferences::SetInt("Day7Reward2", 1);
    CHECK(PrefFormatter::GetDay7RewardIndex() == 1);
}
