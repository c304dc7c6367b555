/*
 * Pins down the rules by kind: how many hits a piece takes, what it scores and counts, what
 * reaches it, whether it falls and what it leaves behind. The tests on boards give signs to their
 * pieces, set the missions, load a text board and hit it, by crushing a group or by DestroyBlock
 * on one cell. Both leave holes; MoveBlock and then Settle are needed for what follows a hit, such
 * as the leaving of finished doughnut boards. Time runs in steps of the game loop, 60 to a second,
 * so flights and chains need Steps before their results show.
 */
#include <doctest/doctest.h>

#include <set>

#include "board/BlockScore.h"
#include "engine/data/JsonFields.h"
#include "tests/board/BoardFixture.h"

using namespace quillow;

namespace {

// The signs X and x are a kind's root and its other cells.
struct RulesFixture : BoardFixture {
    // Loads a board that holds nothing but one piece, with its root at [0,0]: 2 x 2 cells for a
    // square, one for a single, two in a row for the rest. The signs and the mission must be in
    // place before Load reads them. The mission asks for 100, far more than these tests take, so
    // its count doesn't run out.
    void LoadPiece(BlockKind kind, int life, BlockColor color = BlockColor::RANDOM)
    {
        const KindRow& row = BlockKinds::Get(kind);
        signs['X'] = {MakeBlock(kind, life, color), {}};
        signs['x'] = {MakeBlock(row.neighbor, 99, color), {}};
        level.missionInfo.clear();
        AddMission(kind, 100);
        Load(row.shape == PieceShape::Square ? "xx Xx" : row.shape == PieceShape::Single ? "X" : "Xx");
    }
    // Pieces collected since LoadPiece, read from how far its mission of 100 has come down.
    int Counted() const { return 100 - puzzle->Missions()[0].Count(); }
    // The kind of layer goes into the same int field as a type of block would; missionType tells
    // which of the two it is.
    static MissionInfo CageMission(int count)
    {
        MissionInfo mission;
        mission.missionType = MissionType::LAYER;
        mission.type = int(LayerType::FIX_AROUND_COVER);
        mission.missionCount = count;
        return mission;
    }
};

}  // namespace

TEST_CASE_FIXTURE(RulesFixture, "every blocker wears down, scores and counts")
{
    struct Case {
        BlockBlocker kind;
        // The last two are totals over the whole life of the piece, and scored is in units of what
        // its kind is worth.
        int life, hits, scored, counted;
    };
    // Life counts the hits a piece survives, so life 2 usually takes 3 hits. The tray with life 7
    // scores and counts at all 8 hits, whereas LIFE3_AROUND scores and counts once for its three.
    // COOKIE_HOUSE counts 0, since it turns into an item.
    const Case cases[] = {
        {BlockBlocker::AROUND, 0, 1, 1, 1},
        {BlockBlocker::COLOR_AROUND, 0, 1, 1, 1},
        {BlockBlocker::COLOR_FIX_AROUND, 0, 1, 1, 1},
        {BlockBlocker::FIX_LIFE3_AROUND, 2, 3, 1, 1},
        {BlockBlocker::FIX_LIFE4_AROUND, 3, 4, 1, 1},
        {BlockBlocker::LIFE3_AROUND, 2, 3, 1, 1},
        {BlockBlocker::FRUIT_TRIFLE, 3, 4, 1, 1},
        {BlockBlocker::LEMONADE, 0, 1, 1, 1},
        {BlockBlocker::LIFE2_AROUND, 1, 2, 2, 1},  // Both hits score, the last one counts.
        {BlockBlocker::AROUND_SWITCHING_OPEN, 0, 1, 1, 1},
        {BlockBlocker::ITEMMATCH, 2, 1, 1, 1},  // Its life is of no use.
        {BlockBlocker::FIX_ITEMMATCH, 2, 3, 1, 1},
        {BlockBlocker::FIX_AROUND_VIRUS, 0, 1, 1, 1},
        {BlockBlocker::MOVABLE_LIFE2_AROUND, 1, 2, 1, 1},
        {BlockBlocker::PAPER_STAR, 1, 2, 1, 1},
        {BlockBlocker::LIFE2_AROUND_DUALATTACK, 1, 2, 1, 1},
        {BlockBlocker::FIX_LIFE2_AROUND_DUALATTACK, 1, 2, 0, 1},
        {BlockBlocker::CHANGE_LIFE2_AROUND, 1, 2, 1, 1},
        {BlockBlocker::ICEPOP, 4, 5, 0, 1},
        {BlockBlocker::AROUND_SPAWNMULTILAYER, 0, 1, 0, 1},
        {BlockBlocker::COOKIE_HOUSE, 2, 3, 1, 0},
        {BlockBlocker::FIX_LIFE8_SQUARE_AROUND, 7, 8, 8, 8},
        {BlockBlocker::COLOR_FIX_LIFE4_SQUARE_AROUND, 3, 4, 4, 4},
        {BlockBlocker::MULTI_FIX_LIFE5_SQUARE_AROUND, 4, 5, 5, 5},
        {BlockBlocker::FIX_LIFE3_SQUARE_ITEMMATCH, 2, 3, 1, 1},
    };
    // Keeps the table complete: a new blocker with takesItems set must be added above, unless it
    // spawns, is a part of a larger piece, grows together with others or is a rectangle.
    for (const KindRow& row : BlockKinds::All()) {
        // The others have tests of their own.
        const bool isOneThing = !row.growsTogether && row.shape != PieceShape::Rect;
        if (row.kind.type == BlockType::BLOCKER && row.takesItems && !row.isSpawner && !row.isPart && isOneThing)
            CHECK_MESSAGE(std::ranges::any_of(cases, [&](const Case& one) { return row.kind == one.kind; }),
                          BlockKinds::DetailName(row.kind), " is missing in this table");
    }
    for (const Case& one : cases) {
        CAPTURE(BlockKinds::DetailName(one.kind));
        LoadPiece(one.kind, one.life);
        int hits = 0;
        // The limit of 20 turns a piece that won't go into a failed check instead of an endless
        // loop. The count is tested first, so At isn't asked for a cell that the last hit has
        // emptied.
        for (; hits < 20 && Grid().GetBlockTypeCount(one.kind) > 0; ++hits) puzzle->DestroyBlock(At(0, 0));
        CHECK(hits == one.hits);
        CHECK(puzzle->Score().score == one.scored * BlockScore::GetScore(MakeBlock(one.kind)));
        CHECK(Counted() == one.counted);
        // No cell of a larger piece may stay behind once its root is gone.
        CHECK(Grid().GetBlockTypeCount(BlockKinds::Get(one.kind).neighbor) == 0);
    }
}

TEST_CASE_FIXTURE(RulesFixture, "each hit is seen, and the last one to be the last")
{
    // Writes down the names in the order of the calls, so a missing, doubled or swapped effect
    // changes the string.
    struct SeenEffects : BoardView {
        void Play(const BlockEffect& effect) override { names += std::string(effect.name) + " "; }
        void Shake(BoardShake, float) override { names += "Shake "; }
        std::string names;
    } seen;
    Grid().view = &seen;
    // Life 1 takes two hits: the tray shows AcornCrash twice, then MacaronHouseCrash because it is
    // gone. An ice pop with life 1 shows IcePopOneCrash at first, and IcePopChainCrash with
    // IcePopFish at the end.
    const struct {
        BlockKind kind;
        int life;
        const char* effects;
    } cases[] = {
        {BlockBlocker::FIX_LIFE8_SQUARE_AROUND, 1, "AcornCrash AcornCrash MacaronHouseCrash "},
        {BlockBlocker::MULTI_FIX_LIFE5_SQUARE_AROUND, 3,
         "MushroomCrash MushroomCrash MushroomCrash MushroomCrash MushroomHouseCrash "},
        {BlockBlocker::FIX_LIFE2_RECT_AROUND, 0, "MugrackCrash "},
        {BlockBlocker::CHANGE_LIFE2_AROUND, 1, "PuddingCrash PuddingCrash "},
        {BlockBlocker::ICEPOP, 1, "IcePopOneCrash IcePopChainCrash IcePopFish "},
        {BlockRocket::RIGHT, 0, "Shake ColorFixNolifeRectCollectRocket "},
    };
    for (const auto& one : cases) {
        CAPTURE(one.effects);
        LoadPiece(one.kind, one.life);
        // The record starts after loading, so that it holds the effects of the hits alone.
        seen.names.clear();
        while (Grid().GetBlockTypeCount(one.kind) > 0) puzzle->DestroyBlock(At(0, 0));
        CHECK(seen.names == one.effects);
    }
    // The cage takes the hit for its tile, so no effect of the tile may follow.
    Load("r");
    seen.names.clear();
    puzzle->DestroyBlock(At(0, 0));
    CHECK(seen.names == "CageCrash ");
}

TEST_CASE_FIXTURE(RulesFixture, "missions count what leaves the board, down to nothing")
{
    // RANDOM stands for no particular colour: "RB" fulfils such a mission, while one for BLUE
    // still has one to go.
    const auto tiles = [](BlockColor color) {
        return MissionInfo{
            .missionType = MissionType::PIECE, .type = int(BlockType::NORMAL), .blockColor = color, .missionCount = 2};
    };
    const MissionInfo bubbles{
        .missionType = MissionType::LAYER, .type = int(LayerType::FIX_MATCH_COVER), .missionCount = 2};
    const struct {
        const char* what;
        MissionInfo mission;
        const char* board;
        int left;
    } cases[] = {
        {"tiles of any colour", tiles(BlockColor::RANDOM), "RB", 0},
        {"tiles of one", tiles(BlockColor::BLUE), "RB", 1},
        {"more than it asks for", tiles(BlockColor::BLUE), "BBB", 0},
        {"bubbles over rockets", bubbles, "uR", 1},
        {"more of them", bubbles, "uuu", 0},
        {"no tiles", tiles(BlockColor::RANDOM), "uu", 2},
        {"cages", CageMission(2), "rB", 1},
        {"more cages", CageMission(2), "rbp", 0},
    };
    signs['u'] = {signs['|'].block, MakeLayer(LayerType::FIX_MATCH_COVER)};
    for (const auto& one : cases) {
        CAPTURE(one.what);
        level.missionInfo = {one.mission};
        Load(one.board);
        // One hit for each cell. The third blue leaves the count at 0, not at -1, and a caged tile
        // loses just its cage, so "rB" brings two cages down to one.
        for (const Point p : Grid().AllCells()) puzzle->DestroyBlock(At(p.x, p.y));
        CHECK(puzzle->Missions()[0].Count() == one.left);
    }
}

TEST_CASE_FIXTURE(RulesFixture, "what any colour counts for flies to its mission in its own")
{
    Load("R");
    BlockColor flying{};
    // The subscriber gets the piece in the colour of the tile, not in the mission's, and gets it
    // within DestroyBlock: no step of the game loop is needed before the check.
    const auto collecting = puzzle->Missions()[0].onCollect.Subscribe(
        [&](const MissionInfo& piece, const IconStart&) { flying = piece.blockColor; });
    puzzle->DestroyBlock(At(0, 0));
    CHECK(flying == BlockColor::RED);
}

TEST_CASE_FIXTURE(RulesFixture, "star thresholds know what pieces are worth whose hits don't score")
{
    using enum BlockBlocker;
    // GetScore gives 500 even where the hits add nothing in play, as with the ice pop, which has 0
    // under scored in the table of blockers.
    for (const BlockBlocker kind : {ICEPOP, FIX_NOLIFE_POLYGON_AROUND, FIX_LIFE2_AROUND_DUALATTACK,
                                    AROUND_SPAWNMULTILAYER, FIX_NOLIFE_POLYGON_AROUND_COLLECT})
        CHECK(BlockScore::GetScore(MakeBlock(kind)) == 500);
    // A tray fills four cells but is worth something once, through its root.
    CHECK(BlockScore::GetScore(MakeBlock(FIX_LIFE8_SQUARE_AROUND_NEIGHBOR)) == 0);
}

TEST_CASE_FIXTURE(RulesFixture, "designers tune what each kind is worth, but not tiles")
{
    Problems problems;
    // Describe ties the JSON names to the fields of the shared constants, so the values read here
    // show in GetScore at once. Naming normalBlock is reported as no problem, yet a tile stays at
    // 10.
    const auto describe = [](Fields& fields) { DudeDadovConstant::Instance().score.Describe(fields); };
    ReadJson(R"({"normalBlock": 77, "bomb": 77})", "points", describe, problems);
    CHECK(problems.empty());
    CHECK(BlockScore::GetScore(MakeBlock(BlockType::NORMAL)) == 10);
    CHECK(BlockScore::GetScore(MakeBlock(BlockItem::BOMB)) == 77);
}

TEST_CASE_FIXTURE(RulesFixture, "a crush reaches every blocker beside it, but for cakes, ice and closed leaves")
{
    using enum BlockBlocker;
    // These must give no hit at all, and a blocker outside the set at least one. The check below
    // compares both ways, so a kind that starts or stops feeling crushes shows up.
    const std::set<BlockBlocker> unreached{ITEMMATCH, FIX_ITEMMATCH, FIX_LIFE3_SQUARE_ITEMMATCH,
                                           AROUND_SWITCHING_CLOSE};
    for (const KindRow& row : BlockKinds::All()) {
        if (row.kind.type != BlockType::BLOCKER || row.isPart) continue;
        CAPTURE(BlockKinds::DetailName(row.kind));
        // A rectangle keeps its direction in the colour field, so it can't be red like the group.
        // The others are made red because coloured blockers answer to their own colour alone.
        const BlockColor color = row.shape == PieceShape::Rect ? BlockColor(RECT_DIRECTION::ROW) : BlockColor::RED;
        // At least life 1, because a doughnut board with life 0 is done and feels no more hits.
        signs['X'] = {MakeBlock(row.kind, std::max(row.leastLife, 1), color), {}};
        signs['x'] = {MakeBlock(row.neighbor, 0, color), {}};
        // The group is the two reds in the first column, and the root of the piece lies right
        // beside the lower one.
        Load(row.shape == PieceShape::Square ? "Rxx RXx" : row.shape == PieceShape::Rect ? "RGB RXx" : "RG RX");
        const Blocks hits = Grid().GetAroundMatch(Grid().GetNormalMatchBlock(At(0, 0)));
        CHECK(hits.empty() == unreached.contains(BlockBlocker(row.kind.detail)));
    }
}

TEST_CASE_FIXTURE(RulesFixture, "a crush hits what is beside it by its own rule")
{
    struct Case {
        const char* what;
        const char* before;
        const char* after;
        int score;
    };
    // Picture writes the board back in signs, so a state that a hit leads to needs a sign as well:
    // the tray starts as '8' with life 7 and shows as '7' once its life is 4.
    const auto add = [this](char sign, BlockKind kind, int life = 0, BlockColor color = BlockColor::RANDOM) {
        signs[sign] = {MakeBlock(kind, life, color), {}};
    };
    add('1', BlockBlocker::COLOR_AROUND, 0, BlockColor::RED);
    add('2', BlockBlocker::COLOR_AROUND, 0, BlockColor::BLUE);
    add('3', BlockBlocker::AROUND_SWITCHING_CLOSE);
    add('4', BlockBlocker::AROUND_SWITCHING_OPEN);
    add('5', BlockBlocker::ITEMMATCH);
    add('6', BlockBlocker::COLOR_FIX_AROUND, 0, BlockColor::RED);
    add('W', BlockBlocker::COLOR_FIX_AROUND, 0, BlockColor::BLUE);
    add('J', BlockBlocker::LEMONADE, 0, BlockColor::RED);
    add('j', BlockBlocker::LEMONADE, 0, BlockColor::BLUE);
    add('F', BlockBlocker::CHANGE_LIFE2_AROUND, 1);
    add('f', BlockBlocker::CHANGE_LIFE2_AROUND, 0, BlockColor::RED);
    add('E', BlockBlocker::CHANGE_LIFE2_AROUND, 0, BlockColor::BLUE);
    add('e', BlockBlocker::CHANGE_LIFE2_AROUND);
    add('8', BlockBlocker::FIX_LIFE8_SQUARE_AROUND, 7);
    add('7', BlockBlocker::FIX_LIFE8_SQUARE_AROUND, 4);
    add('9', BlockBlocker::FIX_LIFE8_SQUARE_AROUND_NEIGHBOR, 99);
    add('K', BlockBlocker::COLOR_FIX_LIFE4_SQUARE_AROUND, 3, BlockColor::RED);
    add('L', BlockBlocker::COLOR_FIX_LIFE4_SQUARE_AROUND, 2, BlockColor::RED);
    add('k', BlockBlocker::COLOR_FIX_LIFE4_SQUARE_AROUND_NEIGHBOR, 99, BlockColor::RED);
    add('D', BlockBlocker::FIX_NOLIFE_POLYGON_AROUND, 1);
    add('d', BlockBlocker::FIX_NOLIFE_POLYGON_AROUND, 0);
    // In the tray's case four reds give 40, and three of them touch it, [0,2], [1,2] and [2,1]: 3
    // hits of 250 take its life from 7 to 4 and make 790. The crate is touched by as many but
    // takes one hit, 40 + 250 = 290, and its life goes from 3 to 2.
    const Case cases[] = {
        {"only its own colour reaches a coloured chocoball", "RR 12", ".. .2", 520},
        {"or a biscuit with icing", "RR 6W", ".. .W", 520},
        {"or a jar of lemonade", "RR Jj", ".. .j", 520},
        {"a strawberry behind its leaf feels nothing", "RR 34", ".. 3.", 520},
        {"a cake feels only items", "RR 5B", ".. 5B", 20},
        {"a pudding takes the colour of its first hit", "RR FB", ".. fB", 20},
        {"and then feels only that one", "RR fE", ".. .E", 520},
        {"one that comes open and white feels all", "RR eB", ".. .B", 520},
        {"a tray is hit by each block that touches it", "RRR 99R 89B", "... 99. 79B", 790},
        {"a crate once, and only by its colour", "RRR kkR KkB", "... kk. LkB", 290},
        {"a doughnut board waits for those that touch it", "RR DD", ".. dd", 20},
        {"and feels nothing when it is done", "RR dD", ".. dd", 20},
    };
    for (const Case& one : cases) {
        CAPTURE(one.what);
        Load(one.before);
        // The top left cell, whatever the number of rows; these boards have their reds there.
        Crush({0, Grid().height - 1});
        CHECK(Picture() == one.after);
        CHECK(puzzle->Score().score == one.score);
    }
}

TEST_CASE_FIXTURE(RulesFixture, "doughnut boards that touch leave together")
{
    signs['D'] = {MakeBlock(BlockBlocker::FIX_NOLIFE_POLYGON_AROUND, 1), {}};
    // Finished boards are still there right after the crush. They leave in what MoveBlock and
    // Settle do, so both must come before the count.
    const auto leftAfter = [this](const char* board) {
        Load(board);
        Crush({0, 1});
        puzzle->MoveBlock();
        Settle();
        return Grid().GetBlockTypeCount(BlockBlocker::FIX_NOLIFE_POLYGON_AROUND);
    };
    // The two under the reds are done and leave. The one across the gap isn't part of their group,
    // so it neither holds them back nor goes with them.
    CHECK(leftAfter("RRBB DDBD") == 1);
    // The third touches the other two but has no red beside it, so it isn't done and keeps them on
    // the board.
    CHECK(leftAfter("RRBB DDDB") == 3);
}

TEST_CASE_FIXTURE(RulesFixture, "each half of a cookie board gives one cookie")
{
    for (const auto direction : {RECT_DIRECTION::ROW, RECT_DIRECTION::COL}) {
        const bool isRow = direction == RECT_DIRECTION::ROW;
        // The first cookie takes the life from 1 to 0, which is how 'X' becomes 'Y' in the
        // picture.
        signs['X'] = {MakeBlock(BlockBlocker::FIX_LIFE2_RECT_AROUND, 1, BlockColor(direction)), {}};
        signs['Y'] = {MakeBlock(BlockBlocker::FIX_LIFE2_RECT_AROUND, 0, BlockColor(direction)), {}};
        signs['x'] = {MakeBlock(BlockBlocker::FIX_LIFE2_RECT_AROUND_NEIGHBOR, 99, BlockColor(direction)), {}};
        Load(isRow ? "RRBB RXxB" : "BxB RXB RRB");
        Crush({0, isRow ? 0 : 1});  // Two of the group touch the first half.
        CHECK(Picture() == (isRow ? "..BB .YxB" : "BxB .YB ..B"));
        // Three reds and one hit, 3 * 10 + 500; a hit for each red that touches it would make
        // 1030.
        CHECK(puzzle->Score().score == 530);
        // These blues touch the other half. Their hit meets life 0, so the root and its second
        // cell leave together.
        Crush({isRow ? 3 : 2, 0});
        CHECK(Picture() == (isRow ? ".... ...." : "B.. ... ..."));
    }
}

TEST_CASE_FIXTURE(RulesFixture, "a crate in all colours gives each once")
{
    LoadPiece(BlockBlocker::MULTI_FIX_LIFE5_SQUARE_AROUND, 3);
    // Hits the piece at [1,1], away from its root, and returns the mission's total so far rather
    // than what this hit has added.
    const auto hit = [this](BlockColor color) {
        puzzle->DestroyBlock(At(1, 1), Puzzle::Crush::Shown, color);
        return Counted();
    };
    CHECK(hit(BlockColor::PINK) == 0);  // One of the fifth bottle, which it hasn't.
    CHECK(hit(BlockColor::GREEN) == 1);
    // The green bottle is gone already, so a second green hit counts nothing.
    CHECK(hit(BlockColor::GREEN) == 1);
    CHECK(hit(BlockColor::BLUE) == 2);
    CHECK(hit(BlockColor::RED) == 3);
    // Five hits of 1000 each, including the two that took no bottle.
    CHECK(puzzle->Score().score == 5000);  // Every hit scores.
    CHECK(hit(BlockColor::RANDOM) == 4);   // An item finds the last one.
    CHECK(Picture() == ".. ..");

    LoadPiece(BlockBlocker::MULTI_FIX_LIFE5_SQUARE_AROUND, 3);
    // The mission is narrowed to one colour after the load. The blue hit comes first to show that
    // another bottle doesn't count for it.
    MissionInfo green = puzzle->Missions()[0].Info();
    green.blockColor = BlockColor::GREEN;
    puzzle->Missions()[0].Init(green);
    CHECK(hit(BlockColor::BLUE) == 0);
    CHECK(hit(BlockColor::GREEN) == 1);

    std::set<int> taken;  // By the first hit of an item.
    for (int i = 0; i < 50; ++i) {
        LoadPiece(BlockBlocker::MULTI_FIX_LIFE5_SQUARE_AROUND, 3);
        hit(BlockColor::RANDOM);
        // One bit for each bottle taken. With life 3 there are four bottles, so the fifth bit, 16,
        // must not turn up.
        taken.insert(At(0, 0).usedParts);
    }
    CHECK(taken == std::set{1, 2, 4, 8});
}

TEST_CASE_FIXTURE(RulesFixture, "endless sources give until their mission is done")
{
    for (const auto kind : {BlockBlocker::FIX_NOLIFE_AROUND_COLLECT, BlockBlocker::FIX_NOLIFE_POLYGON_AROUND_COLLECT}) {
        const bool isToaster = kind == BlockBlocker::FIX_NOLIFE_AROUND_COLLECT;
        signs['X'] = {MakeBlock(kind, 0, BlockColor::RED), {}};
        level.missionInfo.clear();
        AddMission(kind, 2);
        Load("XB");
        // One hit more than the mission needs. The toaster scores for two of them, 2 * 500, and
        // stays closed after the third.
        for (int i = 0; i < 3; ++i) puzzle->DestroyBlock(At(0, 0));
        CHECK(puzzle->Missions()[0].IsSuccess());
        CHECK(puzzle->Score().score == (isToaster ? 1000 : 0));
        CHECK_FALSE(At(0, 0).isOpened);
        // Up to here both kinds are still on the board, even though the mission is done; the one
        // that leaves does so in the move that follows.
        puzzle->MoveBlock();
        Settle();
        CHECK((At(0, 0) == kind) == isToaster);  // The other one leaves.
    }
}

TEST_CASE_FIXTURE(RulesFixture, "a box throws as many chocoballs as its mission needs")
{
    signs['X'] = {MakeBlock(BlockBlocker::FIX_NOLIFE_AROUND_SPAWNPIECE), {}};
    level.missionInfo.clear();
    AddMission(BlockBlocker::AROUND, 3);
    Load("XBBBBBBBc");
    // The first hit opens the box, the second closes it and throws. One chocoball lies at [8,0]
    // already and the mission asks for 3, so two are thrown and the third hit adds none.
    puzzle->DestroyBlock(At(0, 0));
    CHECK(At(0, 0).isOpened);
    puzzle->DestroyBlock(At(0, 0));
    CHECK_FALSE(At(0, 0).isOpened);
    puzzle->DestroyBlock(At(0, 0));
    // This count includes the ones in flight, while GetBlockTypes below finds just those that have
    // landed.
    CHECK(Grid().GetChocoballCount() == 3);

    // 65 steps are 1.083 s and 67 are 1.117 s, which puts the landing between the two checks.
    GameLoop::Steps(65);
    CHECK(Grid().GetBlockTypes(BlockBlocker::AROUND).size() == 1);  // The others land after 1.1 s.
    CHECK_FALSE(puzzle->IsSettled());
    GameLoop::Steps(2);
    CHECK(Grid().GetBlockTypes(BlockBlocker::AROUND).size() == 3);
    Settle();
    CHECK(std::ranges::count(Picture(), 'c') == 3);
    for (BlockHandler* chocoball : Grid().GetBlockTypes(BlockBlocker::AROUND)) puzzle->DestroyBlock(*chocoball);
    CHECK(puzzle->Missions()[0].IsSuccess());

    // The food cover takes the 2 x 2 cells on the right and the box takes [0,1], which leaves one
    // place to land.
    Load("X__ B__");
    CHECK(Grid().GetNormalOrEmptyPoints() == Points{{0, 0}});  // Where the player sees them land.
}

TEST_CASE_FIXTURE(RulesFixture, "chocoballs and bubbles fly to any cell, each to another one")
{
    const int bubble = int(LayerType::FIX_MATCH_COVER);
    level.missionInfo = {{.missionType = MissionType::LAYER, .type = bubble, .missionCount = 3}};
    // Both missions ask for 3, more than the two that a throw brings, so the need doesn't cut a
    // throw short.
    AddMission(BlockBlocker::AROUND, 3);
    for (const auto kind : {BlockBlocker::FIX_NOLIFE_AROUND_SPAWNPIECE, BlockBlocker::FIX_NOLIFE_AROUND_SPAWNLAYER}) {
        signs['X'] = {MakeBlock(kind), {}};
        std::set<int> columns;
        for (int i = 0; i < 50; ++i) {
            Load("XBBBB");
            for (int hit = 0; hit < 2; ++hit) puzzle->DestroyBlock(At(0, 0));
            int flying = 0;
            for (const Point p : Grid().AllCells()) {
                // A target is marked in its layer, either as reserved or by the BUBBLE action. If
                // both flew to the same cell, there would be one mark and flying would be 1.
                if (!Grid().Layer(p)->isReserved && Grid().Layer(p)->action != LayerAction::BUBBLE) continue;
                columns.insert(p.x);
                ++flying;
            }
            CHECK(flying == 2);
        }
        // Over the 50 rounds the four other columns are reached, and column 0, where the source
        // stands, is not.
        CHECK(columns == std::set{1, 2, 3, 4});
    }
}

TEST_CASE_FIXTURE(RulesFixture, "bubbles come from gum and a machine, and are to be collected")
{
    signs['X'] = {MakeBlock(BlockBlocker::AROUND_SPAWNMULTILAYER), {}};
    signs['Y'] = {MakeBlock(BlockBlocker::FIX_NOLIFE_AROUND_SPAWNLAYER), {}};
    level.missionInfo = {{.missionType = MissionType::LAYER,
                          .type = int(LayerType::FIX_MATCH_COVER),
                          .blockColor = BlockColor::RANDOM,
                          .detailType = 0,
                          .missionCount = 0,
                          .blockLife = 0}};
    Load("BBB BBB XBY");
    puzzle->DestroyBlock(At(2, 0));
    CHECK(Grid().GetBubbleCount() == 0);  // No mission needs one yet.
    puzzle->DestroyBlock(At(0, 0));
    // The mission began at 0 and now asks for what the gum has made: 2 x 2 bubbles, its own cell
    // included.
    CHECK(puzzle->Missions()[0].Count() == 4);
    Settle();
    const Points expected{{0, 0}, {0, 1}, {1, 0}, {1, 1}};
    CHECK(Grid().GetLayerTypePoints(LayerType::FIX_MATCH_COVER) == expected);
    // The bubble at [1,0] breaks and takes the mission from 4 to 3. The machine has had its
    // opening hit above, so the next one could throw, but the three bubbles left already cover the
    // need.
    puzzle->DestroyBlock(At(1, 0));
    puzzle->DestroyBlock(At(2, 0));  // One goes, and as many are left as are needed.
    CHECK(Grid().GetBubbleCount() == 3);
    CHECK(puzzle->Missions()[0].Count() == 3);

    // In a single row a gum finds two cells instead of four.
    Load("XBBX");
    for (const int column : {0, 3}) puzzle->DestroyBlock(At(column, 0));
    CHECK(puzzle->Missions()[0].Count() == 4);  // Two of each.

    // The count is set to the bubbles at hand, not raised by them; otherwise 9 would become 13.
    level.missionInfo[0].missionCount = 9;
    Load("BBB BBB XBY");
    puzzle->DestroyBlock(At(0, 0));
    CHECK(puzzle->Missions()[0].Count() == 4);  // As many as there are now.
}

TEST_CASE_FIXTURE(RulesFixture, "a gingerbread house becomes an item")
{
    std::set<int> items;
    // The item is drawn at random, so one house proves little; 50 of them are to show all four.
    for (int i = 0; i < 50; ++i) {
        // With life 1 the first hit leaves the house standing, and the second puts the item on the
        // same cell.
        LoadPiece(BlockBlocker::COOKIE_HOUSE, 1);
        puzzle->DestroyBlock(At(0, 0));
        CHECK(At(0, 0) == BlockBlocker::COOKIE_HOUSE);
        puzzle->DestroyBlock(At(0, 0));
        REQUIRE(At(0, 0).Type() == BlockType::ITEM);
        // Of these items just the POP carries a colour, so both sides must be true together or
        // false together.
        CHECK((At(0, 0).Color() != BlockColor::RANDOM) == (At(0, 0) == BlockItem::POP));
        items.insert(At(0, 0).info.detailType);
    }
    CHECK(items == std::set{1, 2, 3, 4});
}

TEST_CASE_FIXTURE(RulesFixture,
                  "a jar that outlives a hit opens next for another colour, and a pudding for one of them")
{
    level.rate = {0, 1, 0, 1, 0, 0};
    signs['X'] = {MakeBlock(BlockBlocker::LEMONADE, 2, BlockColor::RED), {}};
    Load("X");
    std::vector<BlockColor> colors;
    // Life 2 lets the jar outlive two hits, so At still finds it after the second.
    for (int hit = 0; hit < 2; ++hit) {
        puzzle->DestroyBlock(At(0, 0));
        colors.push_back(At(0, 0).Color());
    }
    CHECK(colors == std::vector{BlockColor::YELLOW, BlockColor::BLUE});

    LoadPiece(BlockBlocker::CHANGE_LIFE2_AROUND, 1);
    puzzle->DestroyBlock(At(0, 0));
    // The inner brackets are needed, because doctest can't take an || apart inside CHECK.
    CHECK((At(0, 0).Color() == BlockColor::RED || At(0, 0).Color() == BlockColor::YELLOW));
}

TEST_CASE_FIXTURE(RulesFixture, "crushed blocks fill a bottle and a food cover of their colour")
{
    signs['X'] = {MakeBlock(BlockRocket::RIGHT, 3, BlockColor::RED), {}};
    signs['x'] = {MakeBlock(BlockRocket::NEIGHBOR, 99, BlockColor::RED), {}};
    signs['Y'] = {MakeBlock(BlockRocket::RIGHT, 9, BlockColor::RED), {}};
    signs['_'].layer.layerLife = 9;
    // The life is what is still to be filled: 3 for X, 9 for Y and 9 for the food cover. The blues
    // change nothing. The first two reds take X to 1; of the next two, one fills X and the other
    // goes on to Y, 9 to 8. The cover takes the same four reds as well, 9 to 5.
    Load("RRBBYx__ XxBBRR__");
    Crush({2, 0});
    CHECK(At(0, 0).info.blockLife == 3);
    Crush({0, 1});
    CHECK(At(0, 0).info.blockLife == 1);  // The fuller one comes first.
    CHECK_FALSE(At(0, 0).IsStable());
    Crush({4, 0});
    CHECK(At(0, 0).info.blockLife == 0);
    CHECK(At(4, 1).info.blockLife == 8);
    CHECK(Grid().GetFoodCover(BlockColor::RED)->info.layerLife == 5);
    puzzle->DestroyBlock(At(0, 0));
    // A '?' stands for what no sign describes, here Y with life 8 and the cover with life 5.
    CHECK(Picture() == "....?x__ ......?_");  // Both have collected.
}

TEST_CASE_FIXTURE(RulesFixture, "what falls depends on its kind and its life")
{
    // Life can decide in either direction: MOVABLE_LIFE2_AROUND falls with life 1 but not with 0,
    // PAPER_STAR the other way round.
    const struct {
        BlockBlocker kind;
        int life;
        bool falls;
    } cases[] = {
        {BlockBlocker::MOVABLE_LIFE2_AROUND, 1, true},
        {BlockBlocker::MOVABLE_LIFE2_AROUND, 0, false},
        {BlockBlocker::PAPER_STAR, 1, false},
        {BlockBlocker::PAPER_STAR, 0, true},
        {BlockBlocker::FIX_LIFE4_AROUND, 3, true},
        {BlockBlocker::FIX_LIFE3_AROUND, 2, false},
        {BlockBlocker::LIFE3_AROUND, 2, true},
        {BlockBlocker::FRUIT_TRIFLE, 3, false},
        {BlockBlocker::ITEMMATCH, 0, true},
        {BlockBlocker::FIX_ITEMMATCH, 0, false},
        {BlockBlocker::COLOR_AROUND, 0, true},
        {BlockBlocker::COLOR_FIX_AROUND, 0, false},
        {BlockBlocker::LEMONADE, 0, true},
        {BlockBlocker::FIX_AROUND_VIRUS, 0, false},
        {BlockBlocker::ICEPOP, 0, false},
        {BlockBlocker::FIX_NOLIFE_POLYGON_AROUND, 1, false},
        {BlockBlocker::FIX_NOLIFE_AROUND_COLLECT, 0, false},
        {BlockBlocker::FIX_NOLIFE_POLYGON_AROUND_COLLECT, 0, false},
        {BlockBlocker::FIX_NOLIFE_AROUND_SPAWNPIECE, 0, false},
        {BlockBlocker::FIX_NOLIFE_AROUND_SPAWNLAYER, 0, false},
        {BlockBlocker::LIFE2_AROUND_DUALATTACK, 1, true},
        {BlockBlocker::FIX_LIFE2_AROUND_DUALATTACK, 1, false},
        {BlockBlocker::COOKIE_HOUSE, 2, true},
        {BlockBlocker::AROUND_SPAWNMULTILAYER, 0, true},
    };
    for (const auto& one : cases) {
        CAPTURE(int(one.kind));
        signs['X'] = {MakeBlock(one.kind, one.life, BlockColor::RED), {}};
        Load("X .");
        // This gives the blocks their new cells at once, so Picture shows the result without a
        // step of the game loop.
        Grid().SetMoveBlockPoint();
        CHECK(Picture() == (one.falls ? ". X" : "X ."));
    }
}

TEST_CASE_FIXTURE(RulesFixture, "ice pops break those that touch them, each once")
{
    signs['I'] = {MakeBlock(BlockBlocker::ICEPOP), {}};
    level.missionInfo.clear();
    AddMission(BlockBlocker::ICEPOP, 5);
    // The digits are what the mission still asks for, right after the crush and then four times, 8
    // steps apart. These are 0.13, 0.27, 0.4 and 0.53 s, each just past one more turn of the chain
    // at 0.12, 0.24, 0.36 and 0.48 s.
    const auto countsAfter = [this](const char* board) {
        Load(board);
        Crush({0, 2});
        std::string counts = std::to_string(puzzle->Missions()[0].Count());
        for (int i = 0; i < 4; ++i) {
            GameLoop::Steps(8);  // A little more than 0.12 s.
            counts += std::to_string(puzzle->Missions()[0].Count());
        }
        return counts;
    };
    // The reds touch the left one, so 5 becomes 4 at once. The middle one follows after 0.12 s and
    // the right one after 0.24 s, and then the chain has no more to break.
    CHECK(countsAfter("RBB RBB III") == "43222");
    CHECK(countsAfter("RRB IIB BBB") == "33333");  // The crush hits both.
    signs['J'] = {MakeBlock(BlockBlocker::ICEPOP, 3), {}};
    CHECK(countsAfter("RBB RBB IJI") == "43222");  // However many lives the next one has.
    signs['k'] = {signs['I'].block, MakeLayer(LayerType::FIX_AROUND_COVER)};
    // The chain spends itself on the cage: the middle one stays, the right one isn't reached, and
    // the count stops at 4.
    CHECK(countsAfter("RBB RBB IkI") == "44444");
    puzzle->DestroyBlock(At(2, 0));  // What its cage has kept goes with the next one that breaks.
    GameLoop::Steps(8);
    // The one that was hit and its neighbour, now out of its cage, are both gone: 4 to 2.
    CHECK(puzzle->Missions()[0].Count() == 2);
}

TEST_CASE_FIXTURE(RulesFixture, "a piece that leaves takes the cages of all its cells along")
{
    // Life 2 outlives a single hit, so a cage that is gone after one has left with its piece.
    const LayerInfo cage = MakeLayer(LayerType::FIX_AROUND_COVER, 2);
    const struct {
        const char* what;
        BlockKind kind;
        const char* board;  // 'X' is its root, 'x' another cell, and 'k' one in a cage.
        Point hit;
    } cases[] = {
        {"a tray", BlockBlocker::FIX_LIFE8_SQUARE_AROUND, "xk Xx", {0, 0}},
        {"a crate", BlockBlocker::COLOR_FIX_LIFE4_SQUARE_AROUND, "xx Xk", {0, 0}},
        {"a cookie board", BlockBlocker::FIX_LIFE2_RECT_AROUND, "Xk", {0, 0}},
        {"a large sinker", BlockSinker::SQUARE_ARRIVE, "kx Xx", {0, 0}},
        {"a bottle", BlockRocket::RIGHT, "Xk", {0, 0}},
    };
    for (const auto& one : cases) {
        CAPTURE(one.what);
        signs['X'] = {MakeBlock(one.kind), {}};
        signs['x'] = {MakeBlock(BlockKinds::Get(one.kind).neighbor), {}};
        signs['k'] = {signs['x'].block, cage};
        level.missionInfo = {CageMission(3)};
        Load(one.board);
        // Marks the cage as if its own hit were under way. The mark must go along with the cage,
        // which the last check asks of each cell.
        Grid().Layer(Grid().GetLayerTypePoints(LayerType::FIX_AROUND_COVER)[0])->status = LayerStatus::DESTROY;
        puzzle->DestroyBlock(At(one.hit.x, one.hit.y));
        CHECK(Picture().find_first_not_of(". ") == std::string::npos);
        // The cage counts once, whatever life it had left: 3 to 2.
        CHECK(puzzle->Missions()[0].Count() == 2);
        for (const Point p : Grid().AllCells()) CHECK(Grid().Layer(p)->status == LayerStatus::NONE);
    }
}

TEST_CASE_FIXTURE(RulesFixture, "bubbles go only where a block can still come")
{
    signs['M'] = {MakeBlock(BlockBlocker::FIX_NOLIFE_AROUND_SPAWNLAYER), {}};
    signs['U'] = {MakeBlock(BlockBlocker::AROUND_SPAWNMULTILAYER), {}};
    const auto targets = [this](const char* board, const auto& find) {
        Load(board);
        std::string cells;
        for (const LayerHandler* layer : find()) cells += layer->point.ToString();
        return cells;
    };
    const auto ofMachine = [this] { return Grid().GetTargetPositionBubbles(); };
    // [0,0] is missing, since it is empty and the machine above it doesn't fall. [2,1] is empty as
    // well, but nothing fixed stands over it.
    CHECK(targets("MB. ..B", ofMachine) == "[1,0][1,1][2,0][2,1]");
    const auto ofGum = [this] { return Grid().GetTargetBathBubbles({0, 0}); };
    // The gum's own cell is empty once it has gone, and under the machine it would stay so. With a
    // tile above it instead, as in the next check, it is a target like the others.
    CHECK(targets("M. U.", ofGum) == "[1,0][1,1]");
    CHECK(targets("B. U.", ofGum) == "[0,0][0,1][1,0][1,1]");
}

TEST_CASE_FIXTURE(RulesFixture, "doughnut boards that came later leave, too")
{
    signs['D'] = {MakeBlock(BlockBlocker::FIX_NOLIFE_POLYGON_AROUND, 1), {}};
    Load("RRBB BBGB");
    // Put in after Load, so which boards touch can't be worked out once while loading.
    Grid().CreateBlock({0, 0}, signs['D'].block);
    Grid().CreateBlock({1, 0}, signs['D'].block);
    Crush({0, 1});
    puzzle->MoveBlock();
    Settle();
    CHECK(Grid().GetBlockTypeCount(BlockBlocker::FIX_NOLIFE_POLYGON_AROUND) == 0);
}

TEST_CASE_FIXTURE(RulesFixture, "a thrown chocoball is one, also when its cage was about to be hit")
{
    level.missionInfo.clear();
    AddMission(BlockBlocker::AROUND, 3);
    for (const int hits : {1, 2}) {
        CAPTURE(hits);
        signs['M'] = {MakeBlock(BlockBlocker::FIX_NOLIFE_AROUND_SPAWNPIECE), {}};
        Load("MB Gr ..");
        puzzle->ThrowChocoball({0, 1}, {1, 1});
        // The hits come while the chocoball is still on its way to the caged red.
        for (int i = 0; i < hits; ++i) puzzle->DestroyBlock(At(1, 1));
        puzzle->MoveBlock();
        Settle();
        CHECK(Grid().GetBlockTypeCount(BlockBlocker::AROUND) == 1);
        // Still 3, because a hit on the target cell must not count as a chocoball collected before
        // one has landed there.
        CHECK(puzzle->Missions()[0].Count() == 3);
    }
}
