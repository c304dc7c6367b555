/*
 * Checks what is put on a board before and between the moves: chosen and free boosters, extra
 * moves and shuffles. The fixture reads a board from a string, its top row first, while points
 * count their rows from the bottom. A test loads a level with its options, waits until a tap is
 * possible, plays, and then looks at the grid and at `story`, which lists the events in order.
 * Whoever compares only later events has to clear `story` first.
 */
#include <doctest/doctest.h>

#include <set>

#include "tests/puzzle/PuzzleFixture.h"
#include "ui/sound/SoundHelper.h"

using namespace quillow;

TEST_CASE_FIXTURE(PuzzleFixture, "a booster without a free block waits, and is paid when it comes")
{
    constexpr BoosterType item = BoosterType::ITEM;
    level.touchLimit = 5;
    Load("BcGr");
    // Only B and G are free, so two of the three boosters find a place. The third waits, unpaid,
    // until the first turn brings new tiles.
    story.clear();
    puzzle->LoadLevel(level, {.boosters = {.chosen = {item, item, item}}});
    WaitForTap();
    CHECK(story == "booster_colrow paid, booster_bomb paid, touch 0, start");
    story.clear();
    Play({0, 0});
    CHECK(story.find("booster_pop paid") != std::string::npos);

    // The third one is got by a video here. It comes just as late, but nothing is paid for it.
    puzzle->LoadLevel(level, {.boosters = {.chosen = {item, item, BoosterType::VIDEO}}});
    WaitForTap();
    story.clear();
    Play({0, 0});
    CHECK(Grid().GetBlockTypeCount(BlockItem::POP) == 1);
    CHECK(story.find("booster") == std::string::npos);

    // G takes the first booster and the bomb has to wait. The second turn is a tool's, and must
    // not bring another bomb.
    Load("|ccG");
    puzzle->LoadLevel(level, {.boosters = {.chosen = {item, item}}});
    WaitForTap();
    Play({0, 0});
    puzzle->UseItemDrill();
    Play({1, 0});
    CHECK(Grid().GetBlockTypeCount(BlockItem::BOMB) == 1);  // It came in the first of these turns, and only once.
}

TEST_CASE_FIXTURE(PuzzleFixture, "the free booster comes in a box")
{
    Load("RGR GRG");
    puzzle->LoadLevel(level, {.boosters = {.free = 2}});
    GameLoop::Steps(20);
    CHECK(Grid().GetBlockTypeCount(BlockItemBox::FreeBooster) == 1);
    WaitForTap();
    CHECK(Grid().GetBlockTypeCount(BlockItemBox::FreeBooster) == 0);
    CHECK(Grid().GetBlockTypeCount(BlockItem::POP) == 1);

    std::set<std::string> places;
    // If the six tiles are equally likely, twenty loads stay within three of them about twice in
    // 100,000 runs, so a failure here is hardly bad luck.
    for (int i = 0; i < 20; ++i) {
        puzzle->LoadLevel(level, {.boosters = {.free = 2}});
        GameLoop::Steps(20);
        places.insert(Grid().GetBlockTypePoints(BlockItemBox::FreeBooster).at(0).ToString());
    }
    CHECK(places.size() > 3);  // Anywhere.

    Load("|c");
    puzzle->LoadLevel(level, {.boosters = {.free = 2}});
    WaitForTap();
    Play({0, 0});  // Only now there is a tile for it.
    CHECK(Grid().GetBlockTypeCount(BlockItem::POP) == 1);
}

TEST_CASE_FIXTURE(PuzzleFixture, "who has come back has more moves than the level gives")
{
    Load("BBR GRG");
    puzzle->LoadLevel(level, {.extraMoves = 5});
    CHECK(puzzle->TouchLimit() == 25);
}

TEST_CASE_FIXTURE(PuzzleFixture, "boosters and taps wait until the greeting is over")
{
    // It's taken before the level loads, so that nothing can slip in at the start. The 100 steps
    // below are five times what the box needs once the lock is gone.
    TurnLock::Hold ribbon = puzzle->ribbonLock.Take();
    Load("BBR GRG");
    puzzle->LoadLevel(level, {.boosters = {.free = 0}});
    GameLoop::Steps(100);
    Tap({0, 1});
    CHECK(puzzle->TouchLimit() == 20);
    CHECK(Grid().GetBlockTypeCount(BlockItemBox::FreeBooster) == 0);
    ribbon.reset();
    GameLoop::Steps(20);
    CHECK(Grid().GetBlockTypeCount(BlockItemBox::FreeBooster) == 1);
}

TEST_CASE_FIXTURE(PuzzleFixture, "a board without a group is shuffled, and by the tool always")
{
    // No two neighbours are alike on this board, so only the shuffle at the start can make a
    // group.
    level.isNotRunFirstShuffle = false;
    Begin("RGR GRG");
    CHECK(Grid().CheckValid());

    Begin("BBBBB GGGGG");
    const std::string before = Picture();
    CHECK(puzzle->UseItemShuffle());
    CHECK_FALSE(puzzle->UseItemDrill());  // A second choice only takes the first back.
    CHECK(puzzle->UseItemShuffle());
    Play({0, 0});
    CHECK(SoundHelper::IsPlaying("shuffle"));
    CHECK(Picture() != before);
    // The tiles have new neighbours, so each hint must fit the group that its tile is in now, not
    // the one before the shuffle.
    for (const BlockHandler* tile : Grid().GetBlockTypes(BlockType::NORMAL))
        CHECK(tile->Hint() == Grid().ItemOfGroup(Grid().GetNormalMatchBlock(*tile).size()));
    CHECK(Grid().CheckValid());
    // No touch is told, as the tool takes no move.
    CHECK(story == "tool 4");
}
