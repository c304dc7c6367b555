/*
 * Checks that LevelCheck names the faults of a level and that the puzzle can still play what is
 * left of it. Two kinds of findings are kept apart: problems and spawnRules are there once a
 * LevelCheck is made, while FindTraps looks for what would keep a sound level from being won. The
 * tests draw a board with Load, which writes it into the level, then spoil or extend the level and
 * compare the first message. The last one fills levels with random numbers and plays them.
 */
#include <doctest/doctest.h>

#include "board/LevelCheck.h"
#include "engine/data/FieldVisitor.h"
#include "puzzle/TapRatings.h"
#include "tests/QuietLog.h"
#include "tests/board/BoardFixture.h"

using namespace quillow;

namespace {

// Fills a level with whatever numbers a broken file may hold. Most are small, so that many of them mean something.
class AnyNumbers : public FieldVisitor {
    // Four of five numbers are from 0 to 9. The rest are one below zero, one rather large, or so
    // large that careless sums with them overflow.
    void Value(const char*, int& value) override
    {
        constexpr std::array bounds{-1, 100, 2'000'000'000, -2'000'000'000};
        value = gameRandom.Below(5) > 0 ? gameRandom.Below(10) : bounds[size_t(gameRandom.Below(4))];
    }
    // Each field counts as given, so that none keeps its default.
    bool IsGiven(const char*, bool) override { return true; }
    bool BeginGroup(const char*) override { return true; }
    bool BeginList(const char*, size_t& count, bool) override
    {
        // Up to 99 entries, whether or not that fits the size of the board.
        count = size_t(gameRandom.Below(100));
        return true;
    }
};

}  // namespace

TEST_CASE_FIXTURE(BoardFixture, "faults of a level are named with their cell, and the rest is played")
{
    struct Case {
        const char* what;
        // Runs on a level that is still sound. Some of these capture signs by reference and read
        // 'D' and 'd' only when they run, so it is enough that those are set after the table.
        std::function<void(LevelData&)> spoil;
        const char* problem;
        const char* board;
    };
    constexpr int unknown = 4007;
    // Lists of cells go up one column after the other. On this board of two rows, entry 0 is
    // [0,0], entry 1 is [0,1] and entry 2 is [1,0]. So a list cut to three entries keeps R, Y and
    // P, and an unknown kind in entry 2 empties the cell of the P.
    const Case cases[] = {
        {"nothing", [](LevelData&) {}, "", "RBG YPO"},
        {"short lists", [](LevelData& data) { data.blockInfo.resize(3); },
         "level 10: blockInfo has fewer entries than the board has cells", "R.. YP."},
        {"an unknown kind", [](LevelData& data) { data.blockInfo[2].blockType = BlockType(unknown); },
         "level 10, cell [1,0]: unknown block 4007.0", "RBG Y.O"},
        {"half a large piece", [](LevelData& data) { data.blockInfo[0] = MakeBlock(BlockSinker::SQUARE_ARRIVE); },
         "level 10, cell [0,0]: Queen without the rest of its piece", "RBG .PO"},
        {"a piece over a hole",
         [&](LevelData& data) {
             data.blockInfo[0] = signs['D'].block;
             data.blockInfo[2] = signs['d'].block;
             // The second half would lie in a hole, so the first half has to go as well.
             data.layerInfo[2] = MakeLayer(LayerType::EMPTY);
         },
         "level 10, cell [0,0]: Cookies row without the rest of its piece", "RBG .#O"},
        {"two pieces that share a cell",
         [&](LevelData& data) {
             data.blockInfo[1] = signs['D'].block;
             // These pieces keep their direction in the field for the colour. This one stands
             // upright and the other lies flat, and both claim [1,1]. The flat one keeps the cell,
             // and the upright one is taken off the board.
             data.blockInfo[2] = MakeBlock(BlockBlocker::FIX_LIFE2_RECT_AROUND, 1, BlockColor(RECT_DIRECTION::COL));
             data.blockInfo[3] = signs['d'].block;
         },
         "level 10, cell [1,0]: Cookies row without the rest of its piece", "DdG Y.O"},
        {"more lives than a kind has",
         [&](LevelData& data) { data.blockInfo[0] = MakeBlock(BlockBlocker::AROUND, 101); },
         "level 10, cell [0,0]: blockLife is 101, not 0 to 100", "RBG ?PO"},
        {"no colours", [](LevelData& data) { data.rate = {}; }, "level 10: no colour has a rate", "RBG YPO"},
        {"a cage with nothing in it",
         [](LevelData& data) {
             // A cage around nothing is dropped, and the cell is left empty.
             data.blockInfo[0] = {};
             data.layerInfo[0] = MakeLayer(LayerType::FIX_AROUND_COVER);
         },
         "level 10, cell [0,0]: a cage with nothing in it", "RBG .PO"},
        {"a cover that collects nothing",
         [](LevelData& data) { data.layerInfo[0] = MakeLayer(LayerType::FOODCOVER, 3); },
         "level 10, cell [0,0]: a cloth without a colour", "RBG YPO"},
        {"a tutorial that says nothing",
         [](LevelData& data) {
             data.tutorial.resize(1);
             data.tutorial[0].pointArray.resize(1);
         },
         "level 10: tutorial step 1 has no message", "RBG YPO"},
        {"a tutorial that lights nothing",
         [](LevelData& data) {
             data.tutorial.assign(1, {});
             data.tutorial[0].message = "Tap here!";
         },
         "level 10: tutorial step 1 lights nothing", "RBG YPO"},
        {"a tutorial that lets the player tap what no tap plays",
         [](LevelData& data) {
             data.tutorial.assign(2, {});
             for (TutorialModel& step : data.tutorial) {  // By the second one, the board may be another.
                 step.message = "Tap here!";
                 // The first point is a tile and does no harm, so the check has to look at the
                 // second one, too.
                 step.pointArray = {{0, 1}, {0, 0}};
             }
             data.blockInfo[0] = MakeBlock(BlockBlocker::AROUND);
         },
         "level 10, cell [0,0]: tutorial step 1 lights Chocoball, which no tap plays", "RBG cPO"},
        {"a spawn rule without a kind",
         [](LevelData& data) {
             // The first rule is sound, which shows that the message counts rules from 1 and names
             // the right one.
             data.spawnInfo.resize(2);
             data.spawnInfo[0].blockType = BlockType::SINKER;
         },
         "level 10: spawn rule 2 brings nothing", "RBG YPO"},
        {"a spawn rule for a large piece",
         [](LevelData& data) {
             data.spawnInfo.resize(1);
             data.spawnInfo[0].blockType = BlockType::SINKER;
             data.spawnInfo[0].detailType = int(BlockSinker::SQUARE_ARRIVE);
         },
         "level 10: spawn rule 1 brings Queen, which cannot fall in", "RBG YPO"},
        {"one with a number below nothing",
         [](LevelData& data) {
             data.spawnInfo.resize(1);
             data.spawnInfo[0].blockType = BlockType::BLOCKER;
             data.spawnInfo[0].max = -1;
         },
         "level 10: a number of spawn rule 1 is -1, not 0 to 9999", "RBG YPO"},
        {"a cover one cell wide",
         [](LevelData& data) {
             data.layerInfo[0] = MakeLayer(LayerType::FOODCOVER, 3);
             data.layerInfo[0].layerColor = BlockColor::RED;
             // Entries 0 and 2 are neighbours in the bottom row, so this cloth is two cells wide
             // but only one high.
             data.layerInfo[2] = data.layerInfo[0];
         },
         "level 10, cell [0,0]: a cloth is at least two cells wide and high", "RBG ??O"},
        {"four missions", [](LevelData& data) { data.missionInfo.resize(4, data.missionInfo[0]); }, "", "RBG YPO"},
        {"five missions", [](LevelData& data) { data.missionInfo.resize(5, data.missionInfo[0]); },
         "level 10: more than four missions", "RBG YPO"},
    };
    signs['D'] = {MakeBlock(BlockBlocker::FIX_LIFE2_RECT_AROUND, 1), {}};
    signs['d'] = {MakeBlock(BlockBlocker::FIX_LIFE2_RECT_AROUND_NEIGHBOR), {}};
    const QuietLog quiet;
    for (const Case& one : cases) {
        CAPTURE(one.what);
        // What the last case did to missions, rules, tutorial and rates is undone here. Load takes
        // care of the cells, so it has to come before the fault goes in.
        level.missionInfo.resize(1);
        level.spawnInfo.clear();
        level.tutorial.clear();
        level.rate = {1, 1, 1, 1, 1, 1};
        Load("RBG YPO");
        one.spoil(level);
        const std::vector<std::string> problems = LevelCheck(level).problems;
        // Only the first problem is compared, and an empty text stands for none.
        CHECK((problems.empty() ? "" : problems.front()) == one.problem);
        puzzle->LoadLevel(level);
        CHECK(Picture() == one.board);
        CHECK(puzzle->Missions().size() <= 4);
    }
}

TEST_CASE_FIXTURE(BoardFixture, "a piece is covered with all its cells or not at all")
{
    const LayerInfo cover{.layerType = LayerType::FOODCOVER, .layerLife = 3, .layerColor = BlockColor::RED};
    signs['D'] = {MakeBlock(BlockBlocker::FIX_LIFE2_RECT_AROUND, 1, BlockColor(RECT_DIRECTION::COL)), {}};
    signs['d'] = {MakeBlock(BlockBlocker::FIX_LIFE2_RECT_AROUND_NEIGHBOR, 0, BlockColor(RECT_DIRECTION::COL)), {}};
    signs['C'] = {signs['D'].block, cover};
    signs['u'] = {signs['B'].block, cover};
    const QuietLog quiet;
    // The upright piece has its head in [0,1] and its other half in [0,2]. The cloth lies on the
    // four cells at the lower left, so it covers the head alone. It is taken off the piece and
    // stays on the three tiles.
    Load("dGB CuB uuB");
    CHECK(Picture() == "dGB DuB uuB");
    CHECK(LevelCheck(level).problems ==
          std::vector<std::string>{"level 10, cell [0,1]: Cookies row half under a cloth"});
}

TEST_CASE_FIXTURE(BoardFixture, "spawn rules keep the columns into which their blocks can fall")
{
    const BlockKind chocoball = BlockBlocker::AROUND, sinker = BlockSinker::ARRIVE;
    using Columns = std::vector<int>;
    // An empty list of columns asks for all of them. A column is lost to every kind when its top
    // is closed for good or it has only holes, or when it isn't on the board. A sinker also needs
    // a way to the ground: the 'T' at the bottom shuts column 1 for it but not for a chocoball.
    // What can be cleared, or leaves after its mission, is no obstacle.
    const struct {
        const char* board;
        BlockKind kind;
        Columns asked, left;
        const char* problem;
    } cases[] = {
        {"RGB YPO", chocoball, {}, {0, 1, 2}, ""},
        {"RGB YTO", chocoball, {1, 1}, {1, 1}, ""},
        {"RTB YPO", chocoball, {1, 2}, {2}, "spawn rule 1: no Chocoball can fall into column 1"},
        {"R#B Y#O", chocoball, {1}, {}, "spawn rule 1: no Chocoball can fall into column 1"},
        {"RGB YPO", chocoball, {3}, {}, "spawn rule 1: no Chocoball can fall into column 3"},
        {"RGB YTO", sinker, {}, {0, 2}, ""},
        {"RGB YcO", sinker, {}, {0, 1, 2}, ""},
        {"RGB MMM", sinker, {}, {0, 1, 2}, ""},
        {"RGB TTT", sinker, {}, {}, "spawn rule 1: no column lets Bunny in"},
    };
    signs['T'] = {MakeBlock(BlockBlocker::FIX_NOLIFE_AROUND_COLLECT), {}};
    signs['M'] = {MakeBlock(BlockBlocker::FIX_NOLIFE_POLYGON_AROUND_COLLECT), {}};
    AddMission(BlockBlocker::FIX_NOLIFE_POLYGON_AROUND_COLLECT, 3);  // After that they leave.
    for (const auto& one : cases) {
        CAPTURE(one.board);
        Load(one.board);
        SpawnInfo rule;
        rule.blockType = one.kind.type;
        rule.cols.assign(one.asked.begin(), one.asked.end());
        level.spawnInfo = {rule};
        const LevelCheck check(level);
        Columns left;
        for (const SpawnInfo& kept : check.spawnRules) left = kept.cols;
        // An empty result alone wouldn't tell a rule that was dropped from one kept without
        // columns.
        CHECK(check.spawnRules.empty() == one.left.empty());
        CHECK(left == one.left);
        CHECK((check.problems.empty() ? "" : check.problems.front()) ==
              (*one.problem ? std::string("level 10: ") + one.problem : ""));
        // Otherwise the next Load would start its board with this rule.
        level.spawnInfo.clear();
    }
}

TEST_CASE_FIXTURE(BoardFixture, "what could keep a level from ever being won is named")
{
    // Returns the first trap of the level with this board, or an empty text. Missions and rules
    // stay as the lines before have set them, so the order of the checks below matters.
    const auto trap = [this](const char* board) {
        Load(board);
        const std::vector<std::string> traps = LevelCheck(level).FindTraps();
        return traps.empty() ? "" : traps.front();
    };
    // Replaces all rules of the level by this one, which brings one block at a time.
    const auto spawn = [this](BlockKind kind, int max) {
        SpawnInfo rule;
        rule.blockType = kind.type;
        rule.detailType = kind.detail;
        rule.max = max;
        rule.spawnCount = 1;
        level.spawnInfo = {rule};
    };
    signs['T'] = {MakeBlock(BlockBlocker::FIX_NOLIFE_AROUND_COLLECT), {}};
    signs['u'] = {{}, MakeLayer(LayerType::FIX_MATCH_COVER)};
    signs['>'] = {MakeBlock(BlockRocket::RIGHT, 3, BlockColor::BLUE), {}};
    signs['='] = {MakeBlock(BlockRocket::NEIGHBOR, 0, BlockColor::BLUE), {}};
    CHECK(trap("RBG YPO") == "");
    CHECK(trap("RBG YSO") == "level 10, cell [1,0]: a sinker that no mission asks for");
    AddMission(BlockSinker::ARRIVE, 2);
    // The left sinker can come down, but the one in [1,1] stands on something that never leaves.
    CHECK(trap("SSG YTO") == "level 10, cell [1,1]: a sinker that cannot reach the ground");
    CHECK(trap("RSG YPO") == "level 10: a mission for 2 of Bunny, of which there are only 1");
    level.missionInfo.back().missionCount = 0;
    CHECK(trap("RSG YPO") == "level 10: a mission for 0 of Bunny, which is done from the start");
    level.missionInfo.back().missionCount = 2;
    spawn(BlockSinker::ARRIVE, 2);
    // One sinker is on the board and the rule brings the others, so the mission for two can be
    // done.
    CHECK(trap("RSG YPO") == "");
    spawn(BlockSinker::ARRIVE, 6);
    // Six sinkers could fill all six cells.
    CHECK(trap("RSG YPO") == "level 10: the spawn rules leave no room for tiles");
    spawn(BlockSinker::ARRIVE, 2);
    // The same two sinkers are fine when they may fall anywhere. Kept to one column, they are
    // measured against its two cells, and fill them.
    level.spawnInfo.front().cols = {2};
    CHECK(trap("RSG YPO") == "level 10: the spawn rules leave no room for tiles");
    spawn(BlockBlocker::FIX_NOLIFE_AROUND_COLLECT, 1);
    // The board now has both sinkers that the mission needs, so that the rule is the first thing
    // to complain about.
    CHECK(trap("RSS YPO") == "level 10: a spawn rule for Toaster, which stays for ever");
    spawn(BlockItem::COLROW, 1);
    CHECK(trap("RSS YPO") == "level 10: a spawn rule for COLROW, which has no picture");

    // Missions for one colour.
    level.spawnInfo.clear();
    signs['X'] = {MakeBlock(BlockBlocker::COLOR_AROUND, 0, BlockColor::RED), {}};
    signs['Z'] = {MakeBlock(BlockBlocker::CHANGE_LIFE2_AROUND, 1), {}};
    signs['D'] = {MakeBlock(BlockBlocker::FIX_NOLIFE_POLYGON_AROUND, 2), {}};
    // Asks whether a mission for two of a kind runs into any trap. The board has two red 'X', two
    // 'Z' and a single 'D' with two lives.
    const auto lacks = [&](BlockKind kind, BlockColor color) {
        level.missionInfo.clear();
        AddMission(kind, 2, color);
        return !trap("RRR XZD XZR").empty();
    };
    CHECK_FALSE(lacks(BlockBlocker::COLOR_AROUND, BlockColor::RED));
    CHECK(lacks(BlockBlocker::COLOR_AROUND, BlockColor::BLUE));
    CHECK_FALSE(lacks(BlockBlocker::CHANGE_LIFE2_AROUND, BlockColor::RANDOM));
    CHECK(lacks(BlockBlocker::CHANGE_LIFE2_AROUND, BlockColor::BLUE));  // They may leave in another colour.
    // One piece is enough for a mission for two here, because each of its lives counts.
    CHECK_FALSE(lacks(BlockBlocker::FIX_NOLIFE_POLYGON_AROUND, BlockColor::RANDOM));
    signs['D'].block.blockLife = 0;
    spawn(BlockBlocker::FIX_NOLIFE_POLYGON_AROUND, 1);  // They come without a life, too, and never count.
    CHECK(lacks(BlockBlocker::FIX_NOLIFE_POLYGON_AROUND, BlockColor::RANDOM));

    level.spawnInfo.clear();
    level.missionInfo = {{.missionType = MissionType::LAYER, .type = int(LayerType::FIX_MATCH_COVER)}};
    // The empty bubble is under a 'T', which lets nothing fall past it.
    CHECK(trap("RTG YuO") == "level 10, cell [1,0]: a bubble that no block may reach");
    CHECK(trap("TTT YPO") == "level 10: no column lets new blocks in");
    level.missionInfo.clear();
    AddMission(BlockType::NORMAL, 0);
    CHECK(trap("RPG YBO") == "level 10: nothing is left to do");
    AddMission(BlockType::NORMAL, 9, BlockColor::RED);
    // The finished mission is named only now that another one is left. As long as it was alone,
    // the level as a whole had nothing to do.
    CHECK(trap("RPG YBO") == "level 10: a mission for 0 of Any, which is done from the start");
    level.missionInfo.erase(level.missionInfo.begin());
    CHECK(trap("RcR cYc") == "level 10: no first move without a tool");
    // The gap will be filled, and the new tile may match a red one beside it.
    CHECK(trap("R.R cYc") == "");
    signs['I'] = {MakeBlock(BlockBlocker::PAPER_STAR, 1), {}};
    CHECK(trap("III ...") == "level 10: no first move without a tool");  // Their ice holds them.
    // An item can be tapped without a match.
    CHECK(trap("@cR cYc") == "");
    // Blue no longer comes, and the bottle in the bottom row is a blue one.
    level.rate[0] = 0;
    CHECK(trap("RPG >=O") == "level 10, cell [0,0]: a bottle for a colour that never comes");
}

TEST_CASE_FIXTURE(BoardFixture, "what comes decides whether a mission can be done and tiles have room")
{
    using enum BlockBlocker;
    // The colour RANDOM stands for a mission that takes any colour.
    const auto piece = [](BlockKind kind, int count, BlockColor color = BlockColor::RANDOM) {
        return MissionInfo{.missionType = MissionType::PIECE,
                           .type = int(kind.type),
                           .blockColor = color,
                           .detailType = kind.detail,
                           .missionCount = count};
    };
    const auto spawn = [](BlockKind kind, int max) {
        SpawnInfo rule;
        rule.blockType = kind.type;
        rule.detailType = kind.detail;
        rule.max = max;
        rule.spawnCount = 1;
        return std::vector{rule};
    };
    const MissionInfo tiles = piece(BlockType::NORMAL, 9);
    // The rule names its colour, and blue is the one that the level doesn't draw. A rule without a
    // colour draws from the others, so red ones come from it some time.
    auto spawnBlue = spawn(COLOR_AROUND, 1);
    spawnBlue.front().blockColor = BlockColor::BLUE;
    const MissionInfo bubbles{.missionType = MissionType::LAYER, .type = int(LayerType::FIX_MATCH_COVER)};
    // Each case plays a mission and rules against a board. In "SS RR" two sinkers are there and
    // two chocoballs may come, which fills all four cells. The mixed crate has three lives but one
    // blue bottle, so a mission for two blue ones lacks one.
    const struct {
        const char* what;
        const char* board;
        MissionInfo mission;
        std::vector<SpawnInfo> rules;
        const char* trap;
    } cases[] = {
        {"a cover for tiles that never come",
         "RRG CCG CCG",
         tiles,
         {},
         "level 10, cell [0,0]: a cloth for a colour that never comes"},
        {"tiles below a cover are no first move", "ccG cc#", tiles, {}, "level 10: no first move without a tool"},
        {"a colour that never comes",
         "RRB",
         piece(BlockType::NORMAL, 2, BlockColor::BLUE),
         {},
         "level 10: a mission for 2 of Blue, of which there are only 1"},
        {"houses leave as items",
         "RRH",
         piece(COOKIE_HOUSE, 1),
         {},
         "level 10: a mission for 1 of Gingerbread, of which there are only 0"},
        {"a crate has one bottle of each colour",
         "Rkk RKk",
         piece(MULTI_FIX_LIFE5_SQUARE_AROUND, 2, BlockColor::BLUE),
         {},
         "level 10: a mission for 2 of Mixed crate, of which there are only 1"},
        {"what only its own colour reaches", "RRG", tiles, spawnBlue,
         "level 10: a spawn rule for Iced choco of a colour that never comes"},
        {"some time a red one comes", "RRG", piece(COLOR_AROUND, 9, BlockColor::RED), spawn(COLOR_AROUND, 1), ""},
        {"gum makes bubbles", "RRU", bubbles, {}, ""},
        {"but not without end", "RRU", bubbles, spawn(AROUND_SPAWNMULTILAYER, 1),
         "level 10: a spawn rule for Bubble gum, which brings ever more bubbles"},
        {"a bubble that nobody asks for", "RRT RGu", tiles, {}, ""},
        {"a bottle closes its columns", ">= RR", tiles, {}, "level 10: no column lets new blocks in"},
        {"so does a biscuit that comes", "R R", tiles, spawn(FIX_LIFE3_AROUND, 1),
         "level 10: the spawn rules leave no room for tiles"},
        {"sinkers make no room for sweets", "SS RR", piece(BlockSinker::ARRIVE, 2), spawn(AROUND, 2),
         "level 10: the spawn rules leave no room for tiles"},
    };
    LayerInfo cover = MakeLayer(LayerType::FOODCOVER, 3);
    cover.layerColor = BlockColor::BLUE;
    signs['C'] = {signs['R'].block, cover};
    // The sign 'C' has its own copy of the cover and stays blue. Only 'c' gets the red one, a
    // colour that does come.
    cover.layerColor = BlockColor::RED;
    signs['c'] = {signs['R'].block, cover};
    signs['K'] = {MakeBlock(MULTI_FIX_LIFE5_SQUARE_AROUND, 3), {}};
    signs['k'] = {MakeBlock(MULTI_FIX_LIFE5_SQUARE_AROUND_NEIGHBOR), {}};
    signs['H'] = {MakeBlock(COOKIE_HOUSE), {}};
    signs['U'] = {MakeBlock(AROUND_SPAWNMULTILAYER), {}};
    signs['T'] = {MakeBlock(FIX_NOLIFE_AROUND_COLLECT), {}};
    signs['u'] = {signs['Y'].block, MakeLayer(LayerType::FIX_MATCH_COVER)};
    signs['>'] = {MakeBlock(BlockRocket::RIGHT, 3, BlockColor::RED), {}};
    signs['='] = {MakeBlock(BlockRocket::NEIGHBOR, 0, BlockColor::RED), {}};
    level.rate[0] = 0;  // Blue.
    for (const auto& one : cases) {
        CAPTURE(one.what);
        // Missions and rules go in before Load, which starts a game with them.
        level.missionInfo = {one.mission, tiles};
        level.spawnInfo.assign(one.rules.begin(), one.rules.end());
        Load(one.board);
        const std::vector<std::string> traps = LevelCheck(level).FindTraps();
        CHECK((traps.empty() ? "" : traps.front()) == one.trap);
    }
}

TEST_CASE_FIXTURE(BoardFixture, "a level of any numbers can be played")
{
    const QuietLog quiet;
    ShowPictures();
    for (int seed = 1; seed <= 200; ++seed) {
        CAPTURE(seed);
        // The same draws fill the level and then decide its colours, so this comes before
        // Describe, and a seed that fails can be played again.
        gameRandom.Seed(uint64_t(seed));
        AnyNumbers numbers;
        // Describe hands each field to the visitor by reference, so that AnyNumbers can write
        // where another would read.
        level.Describe(numbers);
        // Set after Describe, which would put any number in its place. It keeps a game to five
        // moves.
        level.touchLimit = 5;
        puzzle->LoadLevel(level);
        for (int tap = 0; tap < 5 && puzzle->GetOutcome() == PuzzleCtrl::Outcome::Playing; ++tap) {
            WaitForTap();
            TapRatings::TapBest(*puzzle);
        }
        WaitForTap();
        // Whatever the numbers were, the board must come to rest: it waits for a tap or the game
        // is over. The second pair of parentheses is needed because doctest doesn't take a bare ||
        // in a check.
        CHECK((puzzle->IsWaitingForTap() || puzzle->GetOutcome() != PuzzleCtrl::Outcome::Playing));
    }
}
