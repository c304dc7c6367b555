#include <doctest/doctest.h>

#include "board/LevelCheck.h"
#include "foundation/Root.h"
#include "puzzle/AutoPlayer.h"
#include "tests/board/BoardFixture.h"

using namespace quillow;

namespace {

constexpr int mostTries = 30;  // The hardest level is won in about half of them.

}  // namespace

TEST_CASE_FIXTURE(BoardFixture, "every level of the game is sound and can be won")
{
    Root::SetPostfix("MASTER");
    REQUIRE(Root::Data());
    for (const LevelData& shipped : Root::Data()->levelData) {
        CAPTURE(shipped.stage);
        for (const std::string& problem : LevelCheck(shipped).problems) FAIL_CHECK(problem);
        for (const std::string& trap : LevelCheck(shipped).FindTraps()) FAIL_CHECK(trap);
        int tries = 0;
        do {
            gameRandom.Seed(uint64_t(++tries));
            puzzle->LoadLevel(shipped);
            AutoPlayer::PlayToEnd(*puzzle);
        } while (puzzle->GetOutcome() == PuzzleCtrl::Outcome::Fail && tries < mostTries);
        CHECK(puzzle->GetOutcome() == PuzzleCtrl::Outcome::Clear);
    }
}

TEST_CASE("the first level cannot be lost")
{
    Root::SetPostfix("MASTER");
    REQUIRE(Root::Data());
    const LevelData& first = Root::Data()->levelData.at(0);
    const int leastGroup = 2;
    for (const MissionInfo& mission : first.missionInfo) {
        CHECK(mission.type == int(BlockType::NORMAL));
        CHECK(mission.blockColor == BlockColor::RANDOM);  // Whatever the player taps counts.
        CHECK(mission.missionCount <= first.touchLimit * leastGroup);
    }
}
