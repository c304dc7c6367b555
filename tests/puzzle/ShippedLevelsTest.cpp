/*
 * Loads the game's own level data and checks it without playing: each level goes through
 * LevelCheck, and the goals of the first are compared with its moves.
 */
#include <doctest/doctest.h>

#include "board/LevelCheck.h"
#include "foundation/Root.h"

using namespace quillow;

TEST_CASE("every level of the game is sound")
{
    Root::SetPostfix("MASTER");
    REQUIRE(Root::Data());
    for (const LevelData& shipped : Root::Data()->levelData) {
        CAPTURE(shipped.stage);
        // Unlike REQUIRE, FAIL_CHECK goes on, so one run lists the problems of every level.
        for (const std::string& problem : LevelCheck(shipped).problems) FAIL_CHECK(problem);
        for (const std::string& trap : LevelCheck(shipped).FindTraps()) FAIL_CHECK(trap);
    }
}

TEST_CASE("the first level cannot be lost")
{
    Root::SetPostfix("MASTER");
    REQUIRE(Root::Data());
    const LevelData& first = Root::Data()->levelData.at(0);
    // A group has at least two blocks, so 20 moves would allow a goal of up to 40.
    const int leastGroup = 2;
    for (const MissionInfo& mission : first.missionInfo) {
        CHECK(mission.type == int(BlockType::NORMAL));
        CHECK(mission.blockColor == BlockColor::RANDOM);  // Whatever the player taps counts.
        CHECK(mission.missionCount <= first.touchLimit * leastGroup);
    }
}
