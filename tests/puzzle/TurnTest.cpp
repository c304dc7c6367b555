/*
 * Plays whole turns on small drawn boards and checks what they leave: blocks, moves, score, goals,
 * events and the outcome. A test sets signs, goals and colour rates, then Begin loads them, so
 * changes to these have to come before it. Play runs until the board waits again or the level has
 * ended; tests that look into the middle of a turn use Tap and step the game themselves. Pictures
 * list rows from the top, but a point counts its row from the bottom.
 */
#include <doctest/doctest.h>

#include <algorithm>
#include <set>

#include "puzzle/TapRatings.h"
#include "tests/puzzle/PuzzleFixture.h"

using namespace quillow;

TEST_CASE_FIXTURE(PuzzleFixture, "a tap does what the group deserves")
{
    const struct {
        const char* what;
        int stage;
        const char* board;
        Point tap;
        // A block of the group gives 10, so five give 50. The cage that is hit adds 10 to the
        // pair's 20, and the bubble adds 500.
        int moves, score;
        const char* after;  // New blocks are orange.
    } cases[] = {
        {"a lone block stays", 2, "BBR", {2, 0}, 20, 0, "BBR"},
        {"two go together", 2, "BBR", {0, 0}, 19, 20, "OOR"},
        {"five make a rocket where it was tapped", 2, "BBBBB", {1, 0}, 19, 50, "O/OOO"},
        {"and hit what is beside them", 2, "cBBBBB", {1, 0}, 19, 550, "O/OOOO"},
        {"seven make a bomb", 2, "BBBBBBB", {0, 0}, 19, 70, "XOOOOOO"},
        {"nine make a POP of their colour", 2, "BBBBBBBBB", {8, 0}, 19, 90, "OOOOOOOO*"},
        {"the first levels have no items", 1, "BBBBBBBBB", {8, 0}, 19, 90, "OOOOOOOOO"},
        {"a cage takes the hit for its block", 2, "BBr", {0, 0}, 19, 30, "OOR"},
        {"a bubble goes with what it covers", 2, "Bu", {0, 0}, 19, 520, "OO"},
        {"a caged block takes no tap", 2, "BBbb", {3, 0}, 20, 0, "BBbb"},
        {"nor does a caged item", 2, "BBx", {2, 0}, 20, 0, "BBx"},
    };
    // The rates follow the colour order blue, red, purple, yellow, green, orange. With just the
    // last one set, new blocks can be told from old ones.
    level.rate = {0, 0, 0, 0, 0, 1};
    signs['/'] = {MakeBlock(BlockItem::COL, 0, BlockColor::BLUE), {}};
    signs['\\'] = {MakeBlock(BlockItem::ROW, 0, BlockColor::BLUE), {}};
    signs['X'] = {MakeBlock(BlockItem::BOMB, 0, BlockColor::BLUE), {}};
    signs['x'] = {signs['@'].block, MakeLayer(LayerType::FIX_AROUND_COVER)};
    signs['u'] = {MakeBlock(BlockType::NORMAL, 0, BlockColor::BLUE), MakeLayer(LayerType::FIX_MATCH_COVER)};
    for (const auto& one : cases) {
        CAPTURE(one.what);
        level.stage = one.stage;
        Begin(one.board);
        Play(one.tap);
        std::string picture = Picture();
        // A rocket may point either way, so both signs are read as one.
        std::ranges::replace(picture, '\\', '/');
        CHECK(picture == one.after);
        CHECK(puzzle->TouchLimit() == one.moves);
        CHECK(Gained() == one.score);
    }
}

TEST_CASE_FIXTURE(PuzzleFixture, "a tap that comes while a group becomes an item is lost, and does not wait")
{
    level.rate = {0, 0, 0, 0, 0, 1};
    Begin("GPPRY BBBBB RGGRP");
    Tap({0, 1});
    // The same tap is made twice. The first comes 7 steps after the group was tapped, while the
    // rocket forms, and leaves 19 moves. The second finds a calm board and leaves 18, which shows
    // that the tap itself was good.
    for (const int moves : {19, 18}) {
        GameLoop::Steps(7);
        Tap({1, 0});
        GameLoop::Steps(60);
        WaitForTap();
        CHECK(puzzle->TouchLimit() == moves);
    }
}

TEST_CASE_FIXTURE(PuzzleFixture, "events tell a turn in order")
{
    Begin("BBBBBB RGRGRG");
    Play({0, 1});
    // The move is taken off before the group goes, the six letters are its collected blocks, and
    // the touch is counted last.
    CHECK(story == "moves 19, match 6BBBBBB, touch 1");
}

TEST_CASE_FIXTURE(PuzzleFixture, "a second board lives beside the played one, and only its own listeners hear of it")
{
    Begin("BBR RGR");
    auto& other = Node::Root().AddChild("Other").Add<PuzzleCtrl>();
    PuzzleCtrlEventHandler events;
    std::vector<int> touches;
    // Subscribed before the level is loaded, because loading already reports a touch count of 0.
    const Subscription counting = events.onTouchCount.Subscribe([&](int count) { touches.push_back(count); });
    other.events = &events;
    other.LoadLevel(level);
    while (!other.IsWaitingForTap()) GameLoop::Step();
    TapRatings::TapBest(other);
    GameLoop::Steps(120);
    // Both boards ran in the same game loop, so an empty story shows that the other's tap didn't
    // reach the shared handler.
    CHECK(story == "");
    CHECK(touches == std::vector{0, 1});
    CHECK(Picture() == "BBR RGR");
}

TEST_CASE_FIXTURE(PuzzleFixture, "touching ice pops break one after another, and each counts once")
{
    signs['i'] = {MakeBlock(BlockBlocker::ICEPOP), {}};
    level.missionInfo.clear();
    AddMission(BlockBlocker::ICEPOP, 5);
    Begin("BBiii GRGRG");
    const auto times = LeavingTimes({0, 1}, {{2, 1}, {3, 1}, {4, 1}});
    CHECK(times[0] == 0);
    CHECK(times[1] == doctest::Approx(0.12).epsilon(0.15));
    CHECK(times[2] == doctest::Approx(0.24).epsilon(0.15));
    // The goal counts down: 5 less the three pops is 2.
    CHECK(puzzle->Missions()[0].Count() == 2);

    Begin("BBi RRi GYG");  // One crush hits both.
    // Painting the red pair blue joins it to the pair above. The group of four touches both pops,
    // and 5 - 2 leaves 3.
    Grid().Block({1, 1})->info.blockColor = Grid().Block({0, 1})->info.blockColor = BlockColor::BLUE;
    Play({0, 2});
    CHECK(puzzle->Missions()[0].Count() == 3);
}

TEST_CASE_FIXTURE(PuzzleFixture, "an ice pop whose cage was hit doesn't keep the last move waiting")
{
    signs['i'] = {MakeBlock(BlockBlocker::ICEPOP), {}};
    signs['j'] = {MakeBlock(BlockBlocker::ICEPOP), MakeLayer(LayerType::FIX_AROUND_COVER)};
    level.touchLimit = 1;
    Begin("BBij GRGR");
    Play({0, 1});
    // The first pop's break takes the cage but not the pop inside. Nothing more is due to break,
    // so the turn has to end, and with it the level.
    CHECK(Grid().Layer({3, 1})->Type() == LayerType::NONE);
    CHECK(At(3, 1) == BlockBlocker::ICEPOP);
    CHECK(puzzle->GetOutcome() == PuzzleCtrl::Outcome::Fail);
}

TEST_CASE_FIXTURE(PuzzleFixture, "an oven or butterfly heals in a turn without a hit")
{
    level.stage = 1;
    // With blue alone coming in, both sides can be tapped again and again. Stage 1 keeps the big
    // groups from making items.
    level.rate = {1, 0, 0, 0, 0, 0};
    for (const auto& [kind, points] :
         {std::pair(BlockBlocker::LIFE2_AROUND_DUALATTACK, 500), {BlockBlocker::FIX_LIFE2_AROUND_DUALATTACK, 0}}) {
        signs['f'] = {MakeBlock(kind, 1), {}};
        Begin("BB#BB fB#BB");
        const BlockHandler& oven = At(0, 0);
        std::string lives;
        // Column 1 is beside the oven and column 3 is behind the wall. The life goes from 1 to 0
        // by a hit, back to 1 in the turn without one, and to 0 again.
        for (const int column : {1, 3, 1}) {
            Play({column, 0});
            lives += std::to_string(oven.info.blockLife);
        }
        CHECK(lives == "010");
        const int score = puzzle->Score().score;
        Play({1, 0});
        // The oven is at 0 from the turn before, so this hit pays its points. The other 30 are for
        // the three blues around it.
        CHECK(puzzle->Score().score == score + 30 + points);
    }
}

TEST_CASE_FIXTURE(PuzzleFixture, "a balloon rises after each turn, but not after one in which it has fallen")
{
    signs['Z'] = {MakeBlock(BlockSinker::BALLOON_SINKER), {}};
    Begin("RGP ZPG BBP GYY");
    // The blue pair goes from under the balloon, which falls from row 2 to row 1 and stays there.
    // The yellow pair isn't in its column, so after that turn it rises to row 2 again.
    Play({0, 1});
    CHECK(At(0, 1) == BlockSinker::BALLOON_SINKER);
    Play({1, 0});
    CHECK(At(0, 2) == BlockSinker::BALLOON_SINKER);
}

TEST_CASE_FIXTURE(PuzzleFixture, "strawberries and lemonade change after each turn")
{
    // New blocks are red or yellow. The lemonade skips purple on its way from red to yellow, then
    // goes to blue and on to red.
    level.rate = {0, 1, 0, 1, 0, 0};
    signs['l'] = {MakeBlock(BlockBlocker::LEMONADE, 0, BlockColor::RED), {}};
    signs['s'] = {MakeBlock(BlockBlocker::AROUND_SWITCHING_OPEN), {}};
    Begin("BB#lR GG#sR PP#RR");
    puzzle->UseItemDrill();
    Play({4, 0});  // A tool is no turn.
    std::string story;
    // From the top down, so that the pairs still to be tapped stay where they were drawn.
    for (const int row : {2, 1, 0}) {
        Play({0, row});
        story += "wbrpygo"[size_t(At(3, 2).Color())];
        story += At(3, 1) == BlockBlocker::AROUND_SWITCHING_OPEN ? "+" : "-";
    }
    CHECK(story == "y-b+r-");  // After the last colour comes blue, which this level doesn't have.
}

TEST_CASE_FIXTURE(PuzzleFixture, "blockers that have just come wait for the next turn")
{
    using enum BlockBlocker;
    for (const BlockBlocker kind : {FIX_AROUND_VIRUS, AROUND_SWITCHING_OPEN, LEMONADE}) {
        CAPTURE(int(kind));
        SpawnInfo rule;
        rule.blockType = BlockType::BLOCKER;
        rule.detailType = int(kind);
        rule.blockColor = BlockColor::RED;
        rule.min = rule.max = rule.spawnCount = 1;
        level.spawnInfo = {rule};
        // One check serves three kinds: a cloud that spreads makes two, a strawberry that closes
        // is no longer of this kind, and lemonade changes its colour.
        const auto isAsItCame = [&] {
            const Blocks all = Grid().GetBlockTypes(kind);
            return all.size() == 1 && all[0]->Color() == BlockColor::RED;
        };
        Begin("BRG BGR RPP GYY");
        Play({0, 3});
        CHECK(isAsItCame());
        Play({1, 1});
        CHECK_FALSE(isAsItCame());
    }
}

TEST_CASE_FIXTURE(PuzzleFixture, "a cloud spreads after a turn in which none went")
{
    signs['v'] = {MakeBlock(BlockBlocker::FIX_AROUND_VIRUS), {}};
    signs['V'] = {MakeBlock(BlockBlocker::FIX_AROUND_VIRUS, 2), {}};
    signs['w'] = {signs['v'].block, MakeLayer(LayerType::FIX_AROUND_COVER)};
    level.missionInfo.clear();
    AddMission(BlockBlocker::FIX_AROUND_VIRUS, 4);
    const struct {
        const char* what;
        const char* board;
        Point tap;
        // A new cloud raises the goal too: 4 becomes 5 when one is added, and 3 when one is
        // cleared and none spreads.
        int clouds, left;
    } cases[] = {
        {"over a tile", "vRGRG RGRGR GRGBB", {4, 0}, 2, 5},
        {"into an empty cell", "v#BB .#RG", {2, 1}, 2, 5},
        {"not out of a cage", "wRGRG RGRGR GRGBB", {4, 0}, 1, 4},
        {"one went", "vBB vRG", {1, 1}, 1, 3},
        {"one was hit, but is still on the board", "VBB RYG", {1, 1}, 2, 5},
    };
    for (const auto& one : cases) {
        CAPTURE(one.what);
        Begin(one.board);
        Play(one.tap);
        CHECK(Grid().GetBlockTypeCount(BlockBlocker::FIX_AROUND_VIRUS) == one.clouds);
        CHECK(puzzle->Missions()[0].Count() == one.left);
    }
    std::set<std::string> boards;
    // The side is drawn at random, so the board is played often enough to see the cloud go left,
    // down and right.
    for (int i = 0; i < 20; ++i) {
        Begin("RGvGR BBRGR");
        Play({0, 0});
        std::string clouds;
        for (const Point p : Grid().GetBlockTypePoints(BlockBlocker::FIX_AROUND_VIRUS)) clouds += p.ToString();
        boards.insert(clouds);
    }
    CHECK(boards == std::set<std::string>{"[1,1][2,1]", "[2,0][2,1]", "[2,1][3,1]"});  // To any side.
}

TEST_CASE_FIXTURE(PuzzleFixture, "a food cover bursts when it is full, and its blocks can be tapped")
{
    LayerInfo cover = MakeLayer(LayerType::FOODCOVER, 3);
    cover.layerColor = BlockColor::BLUE;
    signs['y'] = {MakeBlock(BlockType::NORMAL, 0, BlockColor::YELLOW), cover};
    cover.layerLife = 9;
    signs['z'] = {MakeBlock(BlockType::NORMAL, 0, BlockColor::YELLOW), cover};  // The fuller one comes first.
    Begin("BRG#zz BRG#zz Byy#RG Ryy#GR");
    // A covered block takes no tap, so the moves stay at 20.
    Tap({1, 1});
    CHECK(puzzle->TouchLimit() == 20);
    Tap({0, 1});
    // The three blues fill the cover that needs 3 and not the one that needs 9. Any of its four
    // cells shows the count.
    CHECK(Grid().Layer({1, 0})->info.layerLife == 0);
    // A full cover stays for about 1.9 seconds at 60 steps a second. It is looked at just before
    // that time and again four steps later.
    GameLoop::Steps(int((0.9 + 1) * 60) - 2);
    CHECK(Grid().Layer({2, 1})->Type() == LayerType::FOODCOVER);
    GameLoop::Steps(4);
    CHECK(Grid().Layer({2, 1})->Type() == LayerType::NONE);
    WaitForTap();
    Play({1, 1});
    CHECK(puzzle->TouchLimit() == 18);
}

TEST_CASE_FIXTURE(PuzzleFixture, "a food cover that a bottle fills bursts in the same turn")
{
    LayerInfo cover = MakeLayer(LayerType::FOODCOVER, 1);
    cover.layerColor = BlockColor::GREEN;
    signs['y'] = {MakeBlock(BlockType::NORMAL, 0, BlockColor::YELLOW), cover};
    signs['>'] = {MakeBlock(BlockRocket::RIGHT, 2, BlockColor::BLUE), {}};
    signs['='] = {MakeBlock(BlockRocket::NEIGHBOR, 0, BlockColor::BLUE), {}};
    level.touchLimit = 1;
    Begin("BBRyy >=Gyy RGR..");
    // A chain in one turn: two blues fill the bottle, its shot takes the green block, and that one
    // green fills the cover. With a single move in the level, a later turn couldn't do it.
    Play({0, 2});
    CHECK(Grid().Layer({3, 1})->Type() == LayerType::NONE);
    CHECK(SignAt({3, 0}) == 'Y');  // What it held falls.
}

TEST_CASE_FIXTURE(PuzzleFixture, "the last move ends the level, also when it leaves a dead board")
{
    level.touchLimit = 1;
    for (const char* board : {"BBR GYG", "BB"}) {
        CAPTURE(board);
        level.rate = {1, 1, 1, 1, 1, 1};
        Begin(board);
        // The blue pair is in the top row of both boards, which is row 1 or row 0.
        Play({0, int(level.height) - 1});
        CHECK(story.ends_with("touch 1, before fail, fail 0"));
        // After the fail a tap takes no move, so the limit doesn't go below 0.
        Play({0, 0});
        CHECK(puzzle->TouchLimit() == 0);
        // Added moves resume play, and then some tap must work, even if the last turn left none.
        puzzle->AddMove(1, 5);
        WaitForTap();
        CHECK(Grid().CheckValid());
    }
}

TEST_CASE_FIXTURE(PuzzleFixture, "who gives up after the last move is not asked for more")
{
    level.touchLimit = 1;
    Begin("BBR GYG");
    Tap({0, 1});
    // Stepped by hand to stop between the two fail events, which WaitForTap would run past. The
    // bound ends the loop if the first one doesn't come.
    for (int i = 0; i < 1000 && !story.ends_with("before fail"); ++i) GameLoop::Step();
    puzzle->isClearBlocker = true;
    // Two seconds are enough for the fail to be told if it were still coming.
    GameLoop::Steps(120);
    CHECK(story.ends_with("before fail"));
}

TEST_CASE_FIXTURE(PuzzleFixture, "a board on which no tap can ever do anything ends the level")
{
    Begin("R#B");
    CHECK(puzzle->GetOutcome() == PuzzleCtrl::Outcome::Fail);
    Begin(".. ..");  // Here blocks come in.
    CHECK(Grid().CheckValid());
    level.touchLimit = 1;
    Begin("|#B");
    // The rocket leaves two single cells with a wall between, so no pair can form. The moves are
    // used up as well, but the reason told is the dead board.
    Play({0, 0});
    CHECK(story.ends_with("fail 2"));  // More moves wouldn't help, so none are offered.
}

TEST_CASE_FIXTURE(PuzzleFixture, "a board without any tap goes on while the player has a tool that does something")
{
    bool hasTool = true;
    for (const UseItem owned : {UseItem::ROW, UseItem::COL, UseItem::DRILL}) {
        CAPTURE(int(owned));
        Load("R#B");
        // hasTool is held by reference, so the test can take the tool away later without loading
        // the level again.
        puzzle->LoadLevel(level, {.canUse = [&hasTool, owned](UseItem tool) { return hasTool && tool == owned; }});
        WaitForTap();
        CHECK(puzzle->GetOutcome() == PuzzleCtrl::Outcome::Playing);
    }
    puzzle->UseItemDrill();
    hasTool = false;  // It was the last.
    Play({0, 0});
    GameLoop::Steps(120);
    // The drill takes the red block without counting a touch. With no tool left, the board is then
    // found dead.
    CHECK(story.ends_with("tool 1R, touch 0, before fail, fail 2"));
}

TEST_CASE_FIXTURE(PuzzleFixture, "a tool that would do nothing is kept")
{
    signs['D'] = {MakeBlock(BlockBlocker::FIX_NOLIFE_POLYGON_AROUND, 1), {}};
    signs['d'] = {MakeBlock(BlockBlocker::FIX_NOLIFE_POLYGON_AROUND), {}};
    signs['k'] = {MakeBlock(BlockBlocker::AROUND_SWITCHING_CLOSE), {}};
    for (const char* board : {"SBB", "dDBB", "kBB"}) {
        CAPTURE(board);
        Begin(board);
        puzzle->UseItemDrill();
        Play({0, 0});
        CHECK(puzzle->CurrentUseItem() == UseItem::DRILL);
    }
    signs['T'] = {MakeBlock(BlockBlocker::FIX_NOLIFE_AROUND_COLLECT), {}};
    signs['C'] = {MakeBlock(BlockBlocker::FIX_LIFE2_RECT_AROUND, 1), {}};
    signs['c'] = {MakeBlock(BlockBlocker::FIX_LIFE2_RECT_AROUND_NEIGHBOR), {}};
    AddMission(BlockBlocker::FIX_NOLIFE_AROUND_COLLECT, 1);
    Begin("TCcBB");
    // Hit directly and not by a tap, so the drill later meets both in their used state.
    for (const int x : {0, 1}) puzzle->DestroyBlock(At(x, 0));  // The toaster closes, and one cookie is gone.
    puzzle->UseItemDrill();
    // The drill isn't chosen again between the taps, since a tap that does nothing leaves it in
    // hand. The second cookie is still there, so the last tap uses it up.
    for (const int x : {0, 1}) Play({x, 0});
    CHECK(puzzle->CurrentUseItem() == UseItem::DRILL);
    Play({2, 0});
    CHECK(puzzle->CurrentUseItem() == UseItem::NONE);
}

TEST_CASE_FIXTURE(PuzzleFixture, "a level that teaches a tool begins as it was laid out")
{
    for (const bool hasDrill : {true, false}) {
        // No two neighbours are alike, so without a tool this board has no tap and has to be
        // changed.
        Load("RGR GRG");
        puzzle->LoadLevel(level, {.canUse = [=](UseItem) { return hasDrill; }});
        WaitForTap();
        CHECK((Picture() == "RGR GRG") == hasDrill);  // Without it he must be able to play all the same.
    }
}

TEST_CASE_FIXTURE(PuzzleFixture, "the last move fails a second after the board is still, whatever it leaves")
{
    level.touchLimit = 1;
    // New blocks are random, so several rounds can leave a pair as well as a dead board. The wait
    // must be the same for both.
    for (int i = 0; i < 5; ++i) {
        Begin("BB");
        Tap({0, 0});
        while (!puzzle->IsSettled()) GameLoop::Step();
        const double still = gameTime.Now();
        WaitForTap();
        CHECK(puzzle->GetOutcome() == PuzzleCtrl::Outcome::Fail);
        // One second and three steps of 1/60 to spare.
        CHECK(gameTime.Now() < still + 1.05);
    }
}
