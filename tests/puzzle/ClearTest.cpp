/*
 * Follows a level from the move that wins or loses it to its end: the show in which moves that are
 * left turn into rockets, skipping it, the record and stars, and going on after a loss. Most tests
 * ask for two blue tiles and lay them side by side, so that one tap wins with a known number of
 * moves left. `Play` goes through the whole turn, while `Tap` leaves the steps to the test, which
 * can then act in the middle of the show.
 */
#include <doctest/doctest.h>

#include "engine/input/Input.h"
#include "tests/puzzle/PuzzleFixture.h"

using namespace quillow;

TEST_CASE_FIXTURE(PuzzleFixture, "moves that are left become rockets")
{
    level.missionInfo.clear();
    AddMission(BlockType::NORMAL, 2, BlockColor::BLUE);
    level.touchLimit = 3;
    // The score passes 2000 but can't come near the last number, so the stars are two whatever the
    // rockets hit.
    level.starCondition = {1000, 2000, 99999999};
    int movesLeft = 0;  // Daily missions ask for some.
    const auto cleared = PuzzleCtrlEventHandler::played.onPuzzleClear.Subscribe(
        [&](const LevelClear& clear, int) { movesLeft = clear.score.remainCount; });
    Begin("RGRGR BBGRG RGRGR");
    Play({0, 1});
    // The first tap leaves two of three moves, and the show then counts them down to 0.
    CHECK(story.starts_with("moves 2BB, touch 1, success, before clear 0 1 2, left 2, skippable, moves 1, moves 0"));
    CHECK(story.ends_with("not skippable, clear"));
    CHECK(puzzle->GetOutcome() == PuzzleCtrl::Outcome::Clear);
    CHECK(puzzle->Score().score > 20 + 2 * 2200);  // With the tiles that the rockets hit.
    CHECK(puzzle->Score().star == 2);
    CHECK(movesLeft == 2);
}

TEST_CASE_FIXTURE(PuzzleFixture, "a worse result leaves the best one as it was")
{
    level.missionInfo.clear();
    AddMission(BlockType::NORMAL, 2, BlockColor::BLUE);
    LevelRecord best;
    best.bestScore = 99999999;
    best.starCount = 3;
    level.starCondition = {5000, 6000, 7000};
    LevelRecord after;
    const auto cleared = PuzzleCtrlEventHandler::played.onPuzzleClear.Subscribe(
        [&](const LevelClear& clear, int) { after = clear.after; });
    Load("RGRGR BBGRG RGRGR");
    puzzle->LoadLevel(level, {.record = best, .showsEnd = false});
    WaitForTap();
    Play({0, 1});
    CHECK(story.find("skippable") == std::string::npos);  // Nobody watches, so there is no show.
    // The small score of this game stays far below the old record, and neither number may go down.
    CHECK(after.bestScore == best.bestScore);
    CHECK(after.starCount == best.starCount);

    // The only move wins, so none is left for the show. The pair brings 20 points, and the record
    // is lifted to 5000, the score of the first star.
    level.touchLimit = 1;
    Begin("RGRGR BBGRG RGRGR");
    Play({0, 1});
    CHECK(after.isClear);
    CHECK(after.bestScore == 5000);  // Each clear has one star at least.
    CHECK(after.starCount == 1);
    CHECK(puzzle->Score().star == 1);
}

TEST_CASE_FIXTURE(PuzzleFixture, "a tap ends the show, and brings what it would have brought")
{
    level.missionInfo.clear();
    AddMission(BlockType::NORMAL, 2, BlockColor::BLUE);
    level.touchLimit = 4;
    for (const int stage : {2, 0}) {
        level.stage = stage;
        Begin("RRRRR BBGRG RGRGR");
        Tap({0, 1});
        // The show can be skipped only some steps after the winning tap. At stage 0 this never
        // happens, and the loop runs through all its 300 steps.
        for (int i = 0; i < 300 && !puzzle->IsSkipable(); ++i) GameLoop::Step();
        CHECK(At(4, 2).Hint() == BlockItem::NONE);   // There is nothing more to make.
        CHECK(puzzle->IsSkipable() == (stage > 0));  // The first level shows all of it.
        if (stage == 0) break;
        Input::Press(Vector2{5, 5});
        Input::Release(Vector2{5, 5});
        GameLoop::Steps(300);
        // 20 for the pair and 2200 for each of the three moves left make 6620. Nothing is added
        // for tiles, as the tap came before a rocket had hit one.
        CHECK(puzzle->Score().score == 20 + 3 * 2200);
        CHECK(puzzle->TouchLimit() == 0);
        // The first "clear" after "skippable" is also the last one, so skipping doesn't end the
        // level twice.
        CHECK(story.find("clear", story.find("skippable")) == story.rfind("clear"));
    }
    level.stage = 2;
    Begin("RRRRR BBGRG RGRGR");
    Tap({0, 1});
    // Goes on until the score is above the 6620 of an early skip. A tap from then on must not take
    // back what the player has already seen.
    for (int i = 0; i < 2000 && puzzle->Score().score <= 20 + 3 * 2200; ++i) GameLoop::Step();
    const int shown = puzzle->Score().score;  // The rockets have brought more by now.
    REQUIRE(puzzle->IsSkipable());
    Input::Press(Vector2{5, 5});
    Input::Release(Vector2{5, 5});
    GameLoop::Steps(300);
    CHECK(puzzle->Score().score >= shown);
}

TEST_CASE_FIXTURE(PuzzleFixture, "nothing is won before the first tap, not even a mission for nothing")
{
    level.missionInfo.clear();
    // A mission for 0 is fulfilled from the start, so only the rule about the first tap holds the
    // level open.
    AddMission(BlockType::NORMAL, 0);
    for (int play = 0; play < 2; ++play) {
        Begin("BBG");
        GameLoop::Steps(60);
        CHECK(story == "");
        Play({0, 0});
        CHECK(story.ends_with("clear"));
    }
}

TEST_CASE_FIXTURE(PuzzleFixture, "the show can be seen without a clear")
{
    level.touchLimit = 3;
    Begin("RGRGR BBGRG RGRGR");
    const Routine show = puzzle->Test();
    // The bound keeps a show that never ends from stopping the whole test run.
    for (int i = 0; i < 2000 && show.IsRunning(); ++i) GameLoop::Step();
    CHECK_FALSE(puzzle->IsSkipable());  // A tap would win the level.
    CHECK(story.starts_with("moves 2, moves 1, moves 0"));
    CHECK(puzzle->GetOutcome() == PuzzleCtrl::Outcome::Playing);
}

TEST_CASE_FIXTURE(PuzzleFixture, "the last move clears the level when the board is still")
{
    level.missionInfo.clear();
    AddMission(BlockSinker::ARRIVE, 1);
    level.touchLimit = 1;
    // The sinker lies on the two B of the left column and gets down only after the last move has
    // crushed them. A verdict at the moment when the moves run out would be "fail".
    Begin("SRG BGR BRG");
    Play({0, 0});
    CHECK(story.find("fail") == std::string::npos);
    CHECK(story.find("left") == std::string::npos);
    CHECK(puzzle->GetOutcome() == PuzzleCtrl::Outcome::Clear);
}

TEST_CASE_FIXTURE(PuzzleFixture, "who goes on again and again gets more items with the moves")
{
    // One row for each retry: rockets of either direction, bombs and POPs. From the fifth time on
    // there are two of each in place of one.
    const int items[][3] = {{0, 0, 0}, {1, 0, 0}, {1, 1, 0}, {1, 1, 1}, {2, 2, 2}};
    level.touchLimit = 1;
    level.stage = 1;
    for (int retry = 1; retry <= 5; ++retry) {
        CAPTURE(retry);
        Begin("BBRGR GRGRG RGRGR GRGRG");
        Play({0, 3});
        // Drops the lost game, so that the last check sees only what going on has told.
        story.clear();
        puzzle->AddMove(retry, 5);
        WaitForTap();
        const auto count = [this](BlockItem item) { return Grid().GetBlockTypeCount(item); };
        const auto& expected = items[retry - 1];
        CHECK(count(BlockItem::COL) + count(BlockItem::ROW) == expected[0]);
        CHECK(count(BlockItem::BOMB) == expected[1]);
        CHECK(count(BlockItem::POP) == expected[2]);
        CHECK(story == "moves 5");  // Nothing is paid.
    }
}

TEST_CASE_FIXTURE(PuzzleFixture, "who goes on can tap at once")
{
    level.touchLimit = 1;
    Begin("BBRR");
    Play({0, 0});
    puzzle->AddMove(1, 5);
    // Two steps are far too few for a show, so the tap proves that nothing blocks the board: 5 new
    // moves, less this one, are 4.
    GameLoop::Steps(2);
    Tap({2, 0});
    CHECK(puzzle->TouchLimit() == 4);
}
