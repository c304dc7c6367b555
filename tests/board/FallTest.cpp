/*
 * Plays falling, refilling, spawn rules, balloons and sinkers on small boards drawn as text, top
 * row first. SetMoveBlockPoint sends the blocks on the board down, then SetRemainMoveBlockPoint
 * fills the cells left empty; puzzle->MoveBlock runs the whole course for tests that need no
 * single steps. Cells change hands at once, while the nodes take frames to follow, so tests of the
 * cells may read Picture() right away and tests of the movement step the GameLoop. Where refilling
 * would disturb a test, it holds the ribbonLock until its end.
 */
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
    // Each picture is read from the top. In "R # . B" the red one drops from row 3 past the hole
    // into row 1. The large sinker is two cells wide and high: with a single row under a hole it
    // stops above the hole, while with three rows there it goes through to the bottom.
    const Case cases[] = {
        {"straight down", "RB .. GY", ".. RB GY"},
        {"across a hole when a cell is free below it", "R # . B", ". # R B"},
        {"not into a hole", "R # B", "R # B"},
        {"a cage holds its block and what is above it", "R b . G", "R b . G"},
        {"but not under a food cover", "RR .. __ __", ".. RR __ __"},
        {"a large sinker with all its cells", "qq Qq .. ..", ".. .. qq Qq"},
        {"it needs both columns free", "qq Qq .. .B", ".. qq Qq .B"},
        {"a cage over any of its cells holds it", "qk Qq .. ..", "qk Qq .. .."},
        {"also beside a hole", "qq Qq #b .. ..", "qq Qq #b .. .."},
        {"it doesn't rest on a hole below it", "qq Qq .. #. ..", ".. qq Qq #. .."},
        {"but passes one and the row above", "qq Qq .. #. .. .. ..", ".. .. .. #. .. qq Qq"},
    };
    // The upper right cell of the large sinker gets the cage, not the cell with its head, to show
    // that any of its cells holds the whole.
    signs['k'] = {signs['q'].block, MakeLayer(LayerType::FIX_AROUND_COVER)};
    for (const Case& one : cases) {
        CAPTURE(one.what);
        Load(one.before);
        Grid().SetMoveBlockPoint();
        CHECK(Picture() == one.after);
    }
}

TEST_CASE_FIXTURE(BoardFixture, "a fall takes its time, and ends where the board says")
{
    const auto greeting = puzzle->ribbonLock.Take();  // Until then no new blocks come.
    Load("R . . . . . . . .");
    Grid().SetMoveBlockPoint();
    int frames = 0;
    for (; Grid().IsMovingBlock(); ++frames) GameLoop::Step();
    // Eight rows in 32 frames, at 60 frames a second. The tolerance lets 31 to 33 pass.
    CHECK(frames == doctest::Approx(32).epsilon(0.04));  // 0.53 s
    CHECK(At(0, 0).GetNode().LocalPosition() == Grid().PositionByOrder({0, 0}));
}

TEST_CASE_FIXTURE(BoardFixture, "a fall ends, whatever designers have made of its speed")
{
    auto& values = DudeDadovConstant::Instance().generalValues;
    // Without gravity and without a time limit nothing would pull the block down or end its fall.
    // The loop below stops after 1000 frames, so that a failure shows as a failed check and not as
    // a hang.
    values.blockGravityScaleNormal = values.blockLimitTimeNormal = 0;
    const auto greeting = puzzle->ribbonLock.Take();  // Until then no new blocks come.
    Load("R .");
    Grid().SetMoveBlockPoint();
    for (int frames = 0; frames < 1000 && Grid().IsMovingBlock(); ++frames) GameLoop::Step();
    CHECK(!Grid().IsMovingBlock());
}

TEST_CASE_FIXTURE(BoardFixture, "a fast block doesn't fall through one that begins later")
{
    const auto greeting = puzzle->ribbonLock.Take();  // Until then no new blocks come.
    Load("R . . . . G . . .");
    // These references stay with their blocks, not with the cells, so they still hold after both
    // have moved.
    BlockHandler &upper = At(0, 8), &lower = At(0, 3);
    // While the lower one is held, the upper one heads for row 4, right above it. After 18 frames
    // both get new goals, rows 1 and 0, and the upper one already has speed. It must never come
    // closer than about one cell.
    lower.isHeld = true;
    Grid().SetMoveBlockPoint();
    GameLoop::Steps(18);
    lower.isHeld = false;
    Grid().SetMoveBlockPoint();
    for (; Grid().IsMovingBlock(); GameLoop::Step())
        CHECK(upper.GetNode().LocalPosition().y - lower.GetNode().LocalPosition().y > 0.99f);
    CHECK(Picture() == ". . . . . . . R G");
}

TEST_CASE_FIXTURE(BoardFixture, "new blocks fill the columns from above")
{
    // Only orange is drawn, so each O in the result is a new block. In the first column the red
    // one falls through the hole to the bottom, and new ones take the three cells above the hole.
    level.rate = {0, 0, 0, 0, 0, 1};
    Load("..#__ .#.__ RB... #.... .p...");
    puzzle->MoveBlock();
    Settle();
    CHECK(Picture() == "OO#__ O#O__ OOO.. #BO.. RpO..");  // Nothing comes past a food cover.
}

TEST_CASE_FIXTURE(BoardFixture, "a column fills block by block, each a row higher and a little later")
{
    const auto greeting = puzzle->ribbonLock.Take();  // Until then the board isn't shuffled.
    Load(". . . . . . . . B");
    std::vector<int> intervals;
    // Without rules or missions only tiles come. The block for row 1 + i starts at row 10 + i, so
    // all eight fall nine rows, each 0.02 later than the one below it.
    Grid().SetRemainMoveBlockPoint(intervals, {}, {});
    for (int i = 0; i < 8; ++i) {
        CAPTURE(i);
        const BlockHandler& block = At(0, 1 + i);
        CHECK(block.moveDelay == doctest::Approx(0.02 * i));
        CHECK(block.GetNode().LocalPosition().y == doctest::Approx(Grid().PuzzleToWorld({0, 10 + i}).y));
    }
    Grid().BlockDestroy({0, 0});
    Grid().SetMoveBlockPoint();
    Grid().SetRemainMoveBlockPoint(intervals, {}, {});  // The next one queues up behind them.
    CHECK(At(0, 8).moveDelay == doctest::Approx(0.02 * 8));
    GameLoop::Steps(6);
    // Falling together they would be 7 apart. Six frames are 0.1 s, less than the delay of 0.16,
    // so the top one still hangs while the lower one is on its way.
    CHECK(At(0, 8).GetNode().LocalPosition().y - At(0, 1).GetNode().LocalPosition().y > 7.1f);  // It waits.

    Settle();
    Grid().BlockDestroy({0, 0});
    Grid().SetMoveBlockPoint();
    GameLoop::Steps(3);  // The next time they fall together.
    // Delays must not outlive the first fall: after three frames all still keep their distance of
    // seven rows.
    CHECK(At(0, 7).GetNode().LocalPosition().y - At(0, 0).GetNode().LocalPosition().y == doctest::Approx(7));
}

TEST_CASE_FIXTURE(BoardFixture, "new blocks begin above the board, however high it is")
{
    for (const int height : {3, 9, 16}) {
        // Each cell takes a character and a space between two: height 3 gives ". . B", five
        // characters. Half a cell above the centre of the top row is the upper edge of the board.
        std::string column = "B";
        while (int(column.size()) < 2 * height - 1) column = ". " + column;
        Load(column);
        std::vector<int> intervals;
        Grid().SetRemainMoveBlockPoint(intervals, {}, {});
        CHECK(At(0, 1).GetNode().LocalPosition().y > Grid().PuzzleToWorld({0, height - 1}).y + 0.5f);
    }
}

TEST_CASE_FIXTURE(BoardFixture, "a spawn rule keeps its number and its interval")
{
    Load("BBB");
    SpawnInfo rule;
    rule.blockType = BlockType::BLOCKER;  // A chocoball
    rule.min = 1;
    rule.max = 2;
    rule.spawnCount = 1;
    rule.interval = 3;
    Mission mission;
    // The mission asks for five, more than the two that the rule allows, so it never limits what
    // comes.
    mission.Init({.missionType = MissionType::PIECE,
                  .type = 4,
                  .blockColor = BlockColor::RANDOM,
                  .detailType = 0,
                  .missionCount = 5,
                  .blockLife = 0});

    std::vector<int> intervals{rule.interval};
    std::string story;
    for (int pass = 1; pass <= 10; ++pass) {
        // This comes before the count is taken, so that a plus stands only for a block the rule
        // has brought.
        if (pass == 7) puzzle->DestroyBlock(*Grid().GetBlockTypes(BlockBlocker::AROUND).front());
        const int before = Grid().GetBlockTypeCount(BlockBlocker::AROUND);
        for (const BlockHandler* block : Grid().GetBlockTypes(BlockType::NORMAL)) Grid().BlockDestroy(block->point);
        Grid().SetRemainMoveBlockPoint(intervals, {&rule, 1}, {&mission, 1});
        story += Grid().GetBlockTypeCount(BlockBlocker::AROUND) > before ? "+" : "";
        story += std::to_string(intervals[0]);
    }
    // One character group for each pass: +3, 2, 1, +3, 4, 4, 3, 2, 1, +3. The first comes at once,
    // as fewer than min are there. The next is due three passes later and reaches max. While max
    // is reached the counter waits at 4, one above the interval, so after the loss in pass 7 a
    // whole interval goes by before another comes.
    CHECK(story == "+321+344321+3");
}

TEST_CASE_FIXTURE(BoardFixture, "a spawn rule brings what the one of two missions still asks for")
{
    Load("BBB");
    SpawnInfo rule;
    rule.blockType = BlockType::BLOCKER;  // A chocoball
    rule.max = rule.spawnCount = 2;
    std::array<Mission, 2> missions;
    const MissionInfo chocoballs{.missionType = MissionType::PIECE, .type = int(BlockType::BLOCKER)};
    for (Mission& mission : missions) mission.Init(chocoballs);
    // Two cells are free and the rule would bring two, but only one more is asked for. The
    // finished mission for the same kind must neither add to that nor stop it.
    missions[0].SetCount(1);  // The other is done.
    for (const int column : {0, 1}) Grid().BlockDestroy({column, 0});
    std::vector<int> intervals{0};
    Grid().SetRemainMoveBlockPoint(intervals, {&rule, 1}, missions);
    CHECK(Grid().GetBlockTypeCount(BlockBlocker::AROUND) == 1);

    missions[0].SetCount(9);
    // Now the mission and the count at a time leave plenty, and max alone limits. It includes the
    // one already on the board, so only one more comes.
    rule.spawnCount = 9;
    for (const BlockHandler* block : Grid().GetBlockTypes(BlockType::NORMAL)) Grid().BlockDestroy(block->point);
    intervals = {0};
    Grid().SetRemainMoveBlockPoint(intervals, {&rule, 1}, missions);
    CHECK(Grid().GetBlockTypeCount(BlockBlocker::AROUND) == rule.max);
}

TEST_CASE_FIXTURE(BoardFixture, "a spawn rule brings its blocks where and as it says")
{
    const struct {
        const char* what;
        BlockBlocker kind;
        int life, max;
        const char* before;
        const char* after;
    } cases[] = {
        {"in its columns, in a colour of the level", BlockBlocker::COLOR_AROUND, 0, 5, ".........", "GG11111GG"},
        {"a strawberry counts behind its leaf, too", BlockBlocker::AROUND_SWITCHING_OPEN, 0, 1, "2........",
         "2GGGGGGGG"},
        {"with its lives", BlockBlocker::LIFE3_AROUND, 2, 5, ".........", "GG33333GG"},
    };
    signs['1'] = {MakeBlock(BlockBlocker::COLOR_AROUND, 0, BlockColor::GREEN), {}};
    signs['2'] = {MakeBlock(BlockBlocker::AROUND_SWITCHING_CLOSE), {}};
    signs['3'] = {MakeBlock(BlockBlocker::LIFE3_AROUND, 2, BlockColor::GREEN), {}};
    // With green as the only colour drawn, BY_RATE must give green blocks, although the rule
    // itself names red.
    level.rate = {0, 0, 0, 0, 1, 0};
    for (const auto& one : cases) {
        CAPTURE(one.what);
        Load(one.before);
        SpawnInfo rule;
        rule.blockType = BlockType::BLOCKER;
        rule.detailType = int(one.kind);
        rule.blockLife = one.life;
        rule.blockColor = BlockColor::RED;
        rule.spawnColor = SpawnColor::BY_RATE;
        rule.max = rule.spawnCount = one.max;
        // The cells in the other four columns are refilled with plain tiles, which shows that a
        // rule doesn't spill over.
        rule.cols = {2, 3, 4, 5, 6};
        std::vector<int> intervals{0};
        Grid().SetRemainMoveBlockPoint(intervals, {&rule, 1}, {});
        CHECK(Picture() == one.after);
    }
}

TEST_CASE_FIXTURE(BoardFixture, "a balloon trades places with the blocks above it")
{
    struct Case {
        const char* what;
        const char* before;
        int times;
        const char* after;
    };
    const Case cases[] = {
        {"once", "R G Z", 1, "R Z G"},
        {"and once more", "R G Z", 2, "Z R G"},
        {"not with a caged one", "R g Z", 1, "R g Z"},
        {"nor does it leave a cage", "R G z", 1, "R G z"},
        {"nor with another balloon", "R 2 Z", 1, "R 2 Z"},
        {"nor with a part of a large piece", "qq Qq ZR", 1, "qq Qq ZR"},
        {"nor with what never falls", "R F Z", 1, "R F Z"},
    };
    signs['Z'] = {MakeBlock(BlockSinker::BALLOON_SINKER), {}};
    signs['z'] = {MakeBlock(BlockSinker::BALLOON_SINKER), MakeLayer(LayerType::FIX_AROUND_COVER)};
    // Another life gives the second balloon a sign of its own. Two equal signs would hide it if
    // they traded places.
    signs['2'] = {MakeBlock(BlockSinker::BALLOON_SINKER, 2), {}};
    signs['F'] = {MakeBlock(BlockBlocker::FIX_LIFE3_AROUND), {}};
    for (const Case& one : cases) {
        CAPTURE(one.what);
        Load(one.before);
        BlockHandler& balloon = At(0, 0);
        // The calls come in the same frame. The second must wait for the first swap and then go on
        // from the new cell, not get lost.
        for (int i = 0; i < one.times; ++i) Grid().SwapWithTop(balloon);
        Settle();
        CHECK(Picture() == one.after);
    }
}

TEST_CASE_FIXTURE(BoardFixture, "a balloon that has just fallen stays")
{
    const auto greeting = puzzle->ribbonLock.Take();  // Until then no new blocks come.
    signs['Z'] = {MakeBlock(BlockSinker::BALLOON_SINKER), {}};
    Load("R G Z .");
    BlockHandler& balloon = At(0, 1);
    Grid().SetMoveBlockPoint();
    Settle();
    // On the boards above, the same call lifts a balloon that has not fallen since loading. This
    // one has just dropped a row, so it keeps its cell.
    Grid().SwapWithTop(balloon);
    Settle();
    CHECK(Picture() == ". R G Z");
}

TEST_CASE_FIXTURE(BoardFixture, "a column that loses a block while a balloon rises in it closes up")
{
    signs['Z'] = {MakeBlock(BlockSinker::BALLOON_SINKER), {}};
    Load("R G Z P B");
    Grid().SwapWithTop(At(0, 2));
    // Five frames in, the balloon and the green one are still trading places. Their cells have
    // already changed, so the column closes up in the new order.
    GameLoop::Steps(5);
    puzzle->DestroyBlock(At(0, 0));
    puzzle->MoveBlock();
    Settle();
    // The top cell holds a new tile of any colour, so only the rest is compared.
    CHECK(Picture().ends_with("R Z G P"));
}

TEST_CASE_FIXTURE(BoardFixture, "spawns come after tools, too, however long the player has thought")
{
    SpawnInfo rule;
    rule.blockType = BlockType::BLOCKER;
    rule.min = rule.max = rule.spawnCount = 1;
    level.spawnInfo.push_back(rule);
    Load("BBRG");
    WaitForTap();
    GameLoop::Steps(60 * 60);
    puzzle->UseItemDrill();
    Tap({0, 0});
    WaitForTap();
    // A minimum of 1 makes the first refill bring the chocoball, and the only cell to refill is
    // the one the drill has emptied.
    CHECK(Picture().starts_with('c'));
}

TEST_CASE_FIXTURE(BoardFixture, "the first interval of a spawn rule begins with the level")
{
    SpawnInfo rule;
    rule.blockType = BlockType::BLOCKER;  // A chocoball
    rule.max = rule.spawnCount = 1;
    rule.interval = 3;
    level.spawnInfo.push_back(rule);
    Load("BBRG");
    std::string counts;
    for (int refill = 0; refill < 4; ++refill) {
        puzzle->DestroyBlock(At(3, 0));
        puzzle->MoveBlock();
        Settle();
        counts += std::to_string(Grid().GetBlockTypeCount(BlockBlocker::AROUND));
    }
    // The third refill brings the chocoball into the last cell, and the fourth begins by
    // destroying it there, so the count drops to 0 again.
    CHECK(counts == "0010");
}

TEST_CASE_FIXTURE(BoardFixture, "sinkers that a mission asks for leave at the bottom, but not through a cage")
{
    Load("SB");
    puzzle->MoveBlock();
    Settle();
    CHECK(At(0, 0) == BlockSinker::ARRIVE);
    level.missionInfo.clear();
    AddMission(BlockSinker::ARRIVE, 3);
    signs['s'] = {MakeBlock(BlockSinker::ARRIVE), MakeLayer(LayerType::FIX_AROUND_COVER)};
    // The blue tile keeps two sinkers off the ground and the cage holds the third, so the count
    // stays at 3 at first. Once the tile is gone, both leave within one MoveBlock: the second
    // drops into the place of the first.
    Load("SBG SGB B.s");
    puzzle->MoveBlock();
    Settle();
    CHECK(puzzle->Missions()[0].Count() == 3);
    puzzle->DestroyBlock(At(0, 0));
    puzzle->MoveBlock();
    Settle();
    CHECK(puzzle->Missions()[0].Count() == 1);
    CHECK(At(2, 0) == BlockSinker::ARRIVE);

    // A bubble, unlike a cage, doesn't keep a sinker from leaving. The mission starts again at 3
    // with the new board.
    signs['T'] = {signs['S'].block, MakeLayer(LayerType::FIX_MATCH_COVER)};
    Load("T");
    puzzle->MoveBlock();
    Settle();
    CHECK(puzzle->Missions()[0].Count() == 2);
    CHECK(puzzle->Score().score == 2500);
    CHECK(Grid().Layer({0, 0})->IsBubble());  // Only what is crushed breaks it.
}

TEST_CASE_FIXTURE(BoardFixture, "a large sinker leaves where no step below it is wide enough")
{
    level.missionInfo.clear();
    AddMission(BlockSinker::SQUARE_ARRIVE, 1);
    // The number is what the mission still asks for, so 0 means the sinker has left. One row under
    // a broad hole is too low for it, and it leaves above the hole. Two rows would take it, so it
    // waits, even though tiles fill them now.
    const std::pair<const char*, int> cases[] = {
        {"qq Qq", 0}, {"qq Qq .#", 0}, {"qq Qq #.", 0}, {"qq Qq ## ..", 0}, {"qq Qq ## BG RB", 1}, {"qq Qq BG", 1},
    };
    for (const auto& [board, left] : cases) {
        CAPTURE(board);
        Load(board);
        puzzle->MoveBlock();
        Settle();
        CHECK(puzzle->Missions()[0].Count() == left);
    }
}

TEST_CASE_FIXTURE(BoardFixture, "a board without a level falls and refills beside one that is played")
{
    Load("RRB BRB RBR");
    auto& other = Node::Root().AddChild("Other").Add<BlockGrid>();
    other.width = 2;
    other.height = 5;
    other.rates = {1, 0, 0, 0, 0, 0};
    other.Init();
    // The grid gets its size and rates before Init, and each cell its layer before a block is put
    // in. That is all it has: no level, no puzzle, no missions.
    for (const Point p : other.AllCells()) other.CreateLayer(p, {});
    other.CreateBlock({0, 4}, MakeBlock(BlockBlocker::AROUND));
    other.Join();
    other.SetMoveBlockPoint();
    std::vector<int> intervals;
    other.SetRemainMoveBlockPoint(intervals, {}, {});
    GameLoop::Steps(120);
    CHECK_FALSE(other.IsMovingBlock());
    CHECK(*other.Block({0, 0}) == BlockBlocker::AROUND);
    // Ten cells less the chocoball, which has fallen from row 4 to the ground.
    CHECK(other.GetBlockTypes(BlockType::NORMAL).size() == 9);
    CHECK(Picture() == "RRB BRB RBR");
}

TEST_CASE_FIXTURE(BoardFixture, "a balloon that leaves the board as it would rise once more does nothing")
{
    signs['Z'] = {MakeBlock(BlockSinker::BALLOON_SINKER), {}};
    const auto greeting = puzzle->ribbonLock.Take();  // Until then no new blocks come.
    Load("R G Z");
    // The grid comes in as a parameter, not as a capture: the lambda is gone after this statement,
    // while the coroutine still needs the reference when it wakes up.
    Grid().StartRoutine([](BlockGrid& grid) -> Task<> {
        co_await Seconds(0.4);
        // After the first swap the balloon is in row 1, so this takes the balloon itself away
        // while its second rise is still to come.
        grid.BlockDestroy({0, 1});
    }(Grid()));
    BlockHandler& balloon = At(0, 0);
    for (int i = 0; i < 2; ++i) Grid().SwapWithTop(balloon);
    Settle();
    GameLoop::Steps(60);
    CHECK(Picture() == "R . G");
}
