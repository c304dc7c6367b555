/*
 * Checks what rockets, bombs, POPs, bottles and tools hit, when they hit it and what that scores.
 * A board is a string with its top row first, and `signs` gives further letters a block and its
 * cage. `LeavingTimes` taps a point and measures when given cells lose their blocks; other tests
 * play a turn and compare `Gained`, the lives left or the missions. Boards are mostly patterns
 * without equal neighbours, so that no group disturbs the sums.
 */
#include <doctest/doctest.h>

#include "engine/data/EnumName.h"
#include "tests/puzzle/PuzzleFixture.h"

using namespace quillow;

namespace {

// The game moves in steps of this length, so an event may be seen up to one step later than it is
// due, and never earlier.
constexpr double frame = GameLoop::stepSeconds;

// Nine by nine cells with a rocket in the middle, at {4, 4}, so that it has four cells on either
// side.
const char* fullBoard = "RGRGRGRGR GRGRGRGRG RGRGRGRGR GRGRGRGRG RGRG|GRGR GRGRGRGRG RGRGRGRGR GRGRGRGRG RGRGRGRGR";

}  // namespace

TEST_CASE_FIXTURE(PuzzleFixture, "a rocket hits its line cell by cell")
{
    Begin(fullBoard);
    Points column;
    for (int y = 0; y < 9; ++y) column.push_back({4, y});
    const auto times = LeavingTimes({4, 4}, column);
    for (int y = 0; y < 9; ++y) {
        CAPTURE(y);
        // The rocket's own cell empties at once. A neighbour follows after 0.12 s and the ends of
        // the column after 0.30 s, the same upwards and downwards.
        const double expected = y == 4 ? 0 : 0.06 + 0.06 * std::abs(y - 4);
        // The tiny margin is for the rounding of sums of steps.
        CHECK(times[size_t(y)] >= expected - 1e-6);
        CHECK(times[size_t(y)] <= expected + frame);
    }
    WaitForTap();
    CHECK(Gained() == 200 + 8 * 10);
}

TEST_CASE_FIXTURE(PuzzleFixture, "merged items and bottles gather first, and then hit cell by cell")
{
    const struct {
        const char* what;
        const char* board;
        Point tap;
        double near, far;  // Seconds until the third and the fifth cell are hit.
    } cases[] = {
        {"a bomb and a rocket", "@-RGR", {1, 0}, 0.4 + 0.95 + 0.06, 0.4 + 0.95 + 3 * 0.06},
        {"two bombs, all at once", "@@RGR", {1, 0}, 0.4 + 1.45, 0.4 + 1.45},
        {"two POPs", "**RGR", {1, 0}, 0.4 + 2 + 0.05, 0.4 + 2 + 3 * 0.05},
        {"a bottle that two blocks fill", ">=RGR BBGRG", {1, 0}, 0.08 + 1.7 + 3 * 0.05, 0.08 + 1.7 + 5 * 0.05},
    };
    // A bottle lies on two cells. The first holds its direction, its colour and how many blocks it
    // still needs, the other one only belongs to it.
    signs['>'] = {MakeBlock(BlockRocket::RIGHT, 2, BlockColor::BLUE), {}};
    signs['='] = {MakeBlock(BlockRocket::NEIGHBOR, 0, BlockColor::BLUE), {}};
    for (const auto& one : cases) {
        CAPTURE(one.what);
        Begin(one.board);
        // The top row is measured: the only one of most boards, and the one with the bottle on the
        // last.
        const int row = Grid().height - 1;
        const auto times = LeavingTimes(one.tap, {{2, row}, {4, row}});
        // doctest adds 1 to the value before it takes the hundredth, so at 1.41 s about 0.024 s
        // are allowed.
        CHECK(times[0] == doctest::Approx(one.near).epsilon(0.01));
        CHECK(times[1] == doctest::Approx(one.far).epsilon(0.01));
    }
}

TEST_CASE_FIXTURE(PuzzleFixture, "a tile that becomes an item before the rocket reaches it goes off")
{
    Begin(fullBoard);
    Tap({4, 4});
    GameLoop::Steps(2);
    // The rocket needs 0.30 s to the top of the column, so this item is made in a cell that it has
    // yet to reach. The hit must go to what is there then, not to the tile that was there at the
    // tap.
    Grid().CreateBlock({4, 8}, MakeBlock(BlockItem::ROW));
    WaitForTap();
    CHECK(Grid().GetBlockTypes(BlockType::ITEM).empty());
    CHECK(Gained() > 200 + 8 * 10);  // With its row.
}

TEST_CASE_FIXTURE(PuzzleFixture, "the column tool hits from the top, and takes no move")
{
    Begin(fullBoard);
    // Takes the rocket out of the middle, so that the tool alone does the hitting.
    Grid().CreateBlock({4, 4}, MakeBlock(BlockType::NORMAL, 0, BlockColor::RED));
    CHECK(puzzle->UseItemCol());
    Points column;
    for (int y = 0; y < 9; ++y) column.push_back({4, y});
    const auto times = LeavingTimes({4, 4}, column);
    // From the bottom row to the top one, so the first hit is the last number. The gaps aren't
    // even, which is why each row has its own time.
    const double expected[] = {1.179, 1.114, 1.045, 0.960, 0.845, 0.790, 0.705, 0.620, 0.535};
    for (size_t y = 0; y < 9; ++y) {
        CAPTURE(y);
        CHECK(times[y] >= expected[y] - 1e-6);
        CHECK(times[y] <= expected[y] + frame);
    }
    WaitForTap();
    CHECK(story.starts_with("tool 3"));
    CHECK(story.ends_with("touch 0"));
    // The fixture's levels have 20 moves, and all of them are left. The tool is also put down
    // again, so the next tap is a normal one.
    CHECK(puzzle->TouchLimit() == 20);
    CHECK(puzzle->CurrentUseItem() == UseItem::NONE);
}

TEST_CASE_FIXTURE(PuzzleFixture, "the row tool hits from the left, wherever it was tapped")
{
    Begin("RGRGR GRGRG");
    CHECK(puzzle->UseItemRow());
    // The tap is in the fourth column, but the first cell still goes first, at 0.5 s, and the last
    // one at 0.66 s.
    const auto times = LeavingTimes({3, 1}, {{0, 1}, {1, 1}, {2, 1}, {3, 1}, {4, 1}});
    for (size_t x = 0; x < times.size(); ++x) {
        CAPTURE(x);
        CHECK(times[x] >= 0.5 + 0.04 * double(x) - 1e-6);
        CHECK(times[x] <= 0.5 + 0.04 * double(x) + frame);
    }
}

TEST_CASE_FIXTURE(PuzzleFixture, "a POP bursts its colour, and what lies around two or more of it")
{
    Begin("RGRGR GRcBG RGRGR GRGRB *GRGR");
    Play({0, 0});
    // 1000 for the POP, 10 for each of the two blue tiles and 500 for the blocker beside one of
    // them.
    CHECK(Gained() == 1520);
    CHECK(Grid().GetBlockTypeCount(BlockBlocker::AROUND) == 0);

    Begin("RGRGR GRcBG RGRGR GRGRR *GRGR");
    Play({0, 0});
    // With a single blue tile the burst doesn't spread: 1000 and 10, and the blocker stays.
    CHECK(Gained() == 1010);
    CHECK(Grid().GetBlockTypeCount(BlockBlocker::AROUND) == 1);

    // There are two blue tiles again, but the one beside the blocker is caged.
    Begin("RGRGR GRcbG RGRGR GRGRB *GRGR");
    Play({0, 0});
    CHECK(Grid().GetBlockTypeCount(BlockBlocker::AROUND) == 1);  // A cage keeps the burst in.

    signs['F'] = {MakeBlock(BlockBlocker::CHANGE_LIFE2_AROUND, 1), {}};
    Begin("RGRGR GRFBG RGRGR GRGRB *GRGR");
    Play({0, 0});
    CHECK(At(2, 3).Color() == BlockColor::BLUE);  // Like any crush of that colour.
}

TEST_CASE_FIXTURE(PuzzleFixture, "a POP takes as much of a tray as taps on the same tiles")
{
    // The tray covers four cells, and the one marked M keeps the lives for all of them.
    signs['M'] = {MakeBlock(BlockBlocker::FIX_LIFE8_SQUARE_AROUND, 7), {}};
    signs['m'] = {MakeBlock(BlockBlocker::FIX_LIFE8_SQUARE_AROUND_NEIGHBOR), {}};
    const struct {
        const char* what;
        const char* board;
        Point tap;
    } cases[] = {
        {"two tiles beside two of its cells", "GYGYG BmmYG BMmGY GYGY*", {4, 0}},
        {"the same tiles, tapped", "GYGYG BmmYG BMmGY GYGYO", {0, 1}},
    };
    for (const auto& one : cases) {
        CAPTURE(one.what);
        Begin(one.board);
        Play(one.tap);
        // Each of the two blue tiles beside the tray takes one life, from 7 to 5, whether a POP or
        // a tap bursts them.
        CHECK(At(1, 1).info.blockLife == 5);
    }
}

TEST_CASE_FIXTURE(PuzzleFixture, "touching items merge and score twice, and all they reach goes")
{
    const struct {
        const char* what;
        const char* board;
        Point tap;
        int score;
    } cases[] = {
        {"two rockets make a cross", "RGR G|- RGR", {1, 1}, 200 + 200 + 200 + 600 + 3 * 10},
        {"two bombs", "RGR G@@ RGR", {1, 1}, 500 + 500 + 500 + 1000 + 7 * 10},
        {"two POPs take all", "RGR G** RGR", {1, 1}, 1000 + 1000 + 1000 + 8000 + 7 * 10},
    };
    for (const auto& one : cases) {
        CAPTURE(one.what);
        Begin(one.board);
        Play(one.tap);
        CHECK(Gained() == one.score);
        // A merged pair costs one move, not one for each item.
        CHECK(puzzle->TouchLimit() == 19);
    }
}

TEST_CASE_FIXTURE(PuzzleFixture, "an item that is hit goes off in turn")
{
    Begin("RGRGR GRGRG -GRG| RGRGR GRGRG");
    Play({0, 2});
    // The first rocket hits three tiles and the second rocket, which then takes the four other
    // cells of its column: 470 in all.
    CHECK(Gained() == 200 + 200 + 3 * 10 + 4 * 10);

    Begin("RGRG -G*R RGRB");
    // The reference follows the tile and not the cell, so `point` tells whether that tile has
    // moved. The rocket has emptied the cell below it by then.
    const BlockHandler& above = At(1, 2);
    Tap({0, 1});
    GameLoop::Steps(60);
    CHECK(above.point == Point{1, 2});  // Nothing falls until the POP is done.
}

TEST_CASE_FIXTURE(PuzzleFixture, "a large piece takes one hit of a line, and two where lines cross on it")
{
    signs['K'] = {MakeBlock(BlockBlocker::FIX_LIFE3_SQUARE_ITEMMATCH, 2), {}};
    signs['k'] = {MakeBlock(BlockBlocker::FIX_LIFE3_SQUARE_ITEMMATCH_NEIGHBOR), {}};
    // The rocket's row crosses two cells of the piece, but it loses one life, from 2 to 1.
    Begin("RGkk -GKk");
    Play({0, 0});
    CHECK(At(2, 0).info.blockLife == 1);
    // The merged bomb and rocket shoot along rows and columns, so the piece is hit once for each
    // direction.
    Begin("RGkk GRKk -@GR");
    Play({1, 0});
    CHECK(At(2, 1).info.blockLife == 0);
}

TEST_CASE_FIXTURE(PuzzleFixture, "an item whose cage took the hit stays, and falls like any other")
{
    signs['X'] = {MakeBlock(BlockItem::BOMB), MakeLayer(LayerType::FIX_AROUND_COVER)};
    Begin("RGRGR -GRGX RGRBB");
    // The hit is used up by the cage, so the bomb neither goes off nor leaves.
    Play({0, 1});
    CHECK(SignAt({4, 1}) == '@');
    // Crushing the two B below it shows that the freed bomb isn't held to its cell.
    Play({4, 0});
    CHECK(SignAt({4, 0}) == '@');
}

TEST_CASE_FIXTURE(PuzzleFixture, "a sinker stays when two items reach its cage")
{
    signs['s'] = {MakeBlock(BlockSinker::ARRIVE), MakeLayer(LayerType::FIX_AROUND_COVER)};
    // The rocket hits the cage and also sets off the bomb beside it, so the cell is hit twice. The
    // second hit finds the sinker bare, and must still spare it.
    Begin("-G@s RGRG");
    Play({0, 1});
    CHECK(Grid().GetBlockTypeCount(BlockSinker::ARRIVE) == 1);
}

TEST_CASE_FIXTURE(PuzzleFixture, "what no item hits stays when its cage has gone before the hit")
{
    const LayerInfo cage = MakeLayer(LayerType::FIX_AROUND_COVER);
    for (const BlockKind kind : {BlockKind(BlockSinker::ARRIVE), BlockKind(BlockBlocker::AROUND_SWITCHING_CLOSE)}) {
        signs['X'] = {MakeBlock(kind), cage};
        Begin("-RGRX RGRGR");
        // A handle can be asked whether its block still exists, where a plain reference might lead
        // to one that is gone.
        const Handle<BlockHandler> caged = At(4, 1);
        Tap({0, 1});
        GameLoop::Steps(3);
        // Takes the cage away after the tap but before the rocket arrives, so the hit meets a
        // block without a cover.
        puzzle->DestroyLayer({4, 1}, {});
        Settle();
        // The second pair of brackets is needed because doctest can't take `&&` apart.
        CHECK((caged && Grid().IsOnBoard(*caged.Get())));
    }
}

TEST_CASE_FIXTURE(PuzzleFixture, "an item that a rocket finds in a gingerbread house can be tapped")
{
    signs['H'] = {MakeBlock(BlockBlocker::COOKIE_HOUSE), {}};
    Begin("RGRGR -GHGR RGRGR");
    Play({0, 1});
    // The house must leave an item behind that the same rocket hasn't already set off.
    CHECK(Grid().IsExistItemBlock());
}

TEST_CASE_FIXTURE(PuzzleFixture, "each item that is made or merged is told once")
{
    const struct {
        const char* board;
        Point tap;
        const char* told;
    } cases[] = {
        {"BBBBBBB", {0, 0}, "+BOMB "},
        {"RGR G@@ RGR", {1, 1}, "BIGBOMB "},
        {"RGR *@R RGB", {0, 1}, "EXTENDBOMB +BOMB +BOMB +BOMB "},
    };
    std::string told;
    auto& events = PuzzleCtrlEventHandler::played;
    // An item that was made gets a plus sign and a merged pair none, so one string shows the kind,
    // the number and the order of the events.
    const Subscription hearing[] = {
        events.onCreateBlockItem.Subscribe([&](const MadeItem& made) { told += "+" + EnumName(made.item) + " "; }),
        events.onMergeBlockItem.Subscribe([&](const MadeItem& made) { told += EnumName(made.item) + " "; }),
    };
    for (const auto& one : cases) {
        told.clear();
        Begin(one.board);
        Play(one.tap);
        CHECK(told == one.told);
    }
}

TEST_CASE_FIXTURE(PuzzleFixture,
                  "around a bomb blocks fall at once, but an item that it has reached stays until it goes off")
{
    Begin("RGRGR G|GRG RG@GR GRGRG");
    const BlockHandler& rocket = At(1, 2);
    const BlockHandler& above = At(2, 3);
    Tap({2, 1});
    GameLoop::Steps(2);
    // `point` is the cell where the tile will land, three rows down, and is set as the fall
    // begins. `IsMoving` tells that it hasn't arrived.
    CHECK(above.point == Point{2, 0});
    CHECK(above.IsMoving());
    // With the two steps above this ends one step before 0.3 s, and the four steps further below
    // end three steps after it. The rocket has to go in between.
    GameLoop::Steps(int(0.3 / frame) - 3);
    CHECK(Grid().Block({1, 2}) == &rocket);
    GameLoop::Steps(4);
    CHECK(Grid().Block({1, 2}) != &rocket);
}

TEST_CASE_FIXTURE(PuzzleFixture, "a POP with a bomb turns its colour into bombs")
{
    Begin("RGRGR GRGRG *@RGR RGRGR GRGRB");
    int bombs = 0;
    Tap({0, 2});
    // The bombs are there only for a moment, so the greatest number of all steps is kept.
    for (int i = 0; i < 150; ++i, GameLoop::Step()) bombs = std::max(bombs, Grid().GetBlockTypeCount(BlockItem::BOMB));
    CHECK(bombs == 3);
    WaitForTap();
    CHECK(Grid().GetBlockTypeCount(BlockItem::BOMB) == 0);

    Begin("RGRGR GRGRG *@RGR RGRGR GRGRB");
    const auto times = LeavingTimes({0, 2}, {{0, 2}, {4, 0}});
    CHECK(times[0] < times[1]);  // From the top down.
}

TEST_CASE_FIXTURE(PuzzleFixture, "blocks that an item turns into bombs count for their colour")
{
    signs['E'] = {MakeBlock(BlockItem::EXTENDBOMB, 0, BlockColor::BLUE), {}};
    level.missionInfo.clear();
    AddMission(BlockType::NORMAL, 50, BlockColor::BLUE);
    level.rate = {0, 1, 1, 1, 1, 1};
    Begin("RGRGB -GERG");
    Play({0, 0});
    // 200 for the rocket, 1500 for the item that it hits and 500 for the bomb that the blue tile
    // becomes. The 40 are the three tiles in the rocket's row and the one left of that bomb.
    CHECK(Gained() == 200 + 1500 + 500 + 4 * 10);
    // Only the blue tile counts. The item has the same colour, but is no tile.
    CHECK(puzzle->Missions()[0].Count() == 49);
}

TEST_CASE_FIXTURE(PuzzleFixture, "a tool breaks the cage of an item, and items that it reaches are no tools")
{
    signs['x'] = {MakeBlock(BlockItem::BOMB), MakeLayer(LayerType::FIX_AROUND_COVER)};
    Begin("RGRGR GxG|G RGRGR");
    CHECK(puzzle->UseItemRow());
    Play({3, 1});  // It doesn't begin at a free item.
    Play({1, 1});
    CHECK(At(1, 1) == BlockItem::BOMB);
    CHECK(Grid().Layer({1, 1})->Type() == LayerType::NONE);
    // 10 for the cage, 30 for the free tiles of the row, and 220 for the rocket with the two tiles
    // above and below it.
    CHECK(Gained() == 10 + 3 * 10 + 200 + 2 * 10);  // The rocket took its column.

    Begin("RG|GR GRBRG");
    CHECK(puzzle->UseItemCol());
    Play({2, 1});
    // The column tool can't be used on a free item, so the tap does nothing at all.
    CHECK(Gained() == 0);
    Begin("RG|GR GRBRG");
    CHECK(puzzle->UseItemDrill());
    Play({2, 1});
    // 200 for the rocket and 10 for the tile below it.
    CHECK(Gained() == 200 + 10);  // That tool sets off an item.
}

TEST_CASE_FIXTURE(PuzzleFixture, "while blocks fall a rocket can be tapped, but no POP, and a crush hits none of them")
{
    for (const char* board : {"BR BR *G", "BR BR |G"}) {
        Begin(board);
        Tap({0, 2});
        GameLoop::Steps(3);
        REQUIRE(Grid().IsDroppingBlocks());
        Tap({0, 0});
        // The seventh letter is the item in the bottom row. A tap that counts leaves 18 of 20
        // moves, one that is ignored 19.
        CHECK(puzzle->TouchLimit() == (std::string(board)[6] == '*' ? 19 : 18));
    }
    Begin("|R BB GG");
    Tap({0, 1});
    GameLoop::Steps(3);
    Tap({0, 1});  // It falls itself.
    CHECK(puzzle->TouchLimit() == 19);
    Begin("PRGY GGYR RYBB");
    // Once the two B are gone this G falls into the cell beside the other two G. The tap on those
    // must leave it out while it's still on its way.
    const BlockHandler& falling = At(2, 2);
    Tap({2, 0});
    GameLoop::Steps(3);
    Tap({0, 1});  // Of its colour, and beside its cell.
    CHECK(Grid().IsOnBoard(falling));
    // The same with a blocker, which a crush beside it would otherwise hit. Both taps count, so
    // the second crush did happen.
    Begin("PRcY GGYR RYBB");
    Tap({2, 0});
    GameLoop::Steps(3);
    Play({0, 1});
    CHECK(puzzle->TouchLimit() == 18);
    CHECK(Grid().GetBlockTypeCount(BlockBlocker::AROUND) == 1);
}

// Where effects begin: how many off the board, and how far from the middle of their row those of items do, at most.
struct BurstPlaces : BoardView {
    void Play(const BlockEffect& effect) override
    {
        const Vector3 place = grid->GetNode().ToLocal(effect.position);
        const Point cell = grid->WorldToPuzzle(place);
        // A cell without a layer isn't part of the board.
        if (!grid->Layer(cell)) ++outside;
        if (effect.info.blockType == BlockType::ITEM)
            farthest = std::max(farthest, std::abs(place.y - grid->PuzzleToWorld(cell).y));
    }
    BlockGrid* grid = nullptr;
    int outside = 0;
    float farthest = 0;
};

TEST_CASE_FIXTURE(PuzzleFixture, "while blocks fall, items go off in their cells, and all bursts begin on the board")
{
    const struct {
        const char* what;
        const char* board;
        Point bomb;
    } cases[] = {
        {"a rocket falls into the way of another one", "#GY |YG #GY #YG #GY RYG @GY R-G", {0, 1}},
        {"new blocks are hit before they have come in", "@YG G@Y YGY", {0, 2}},
    };
    for (const auto& one : cases) {
        CAPTURE(one.what);
        BurstPlaces places;
        Begin(one.board);
        // `Play` of the view uses the grid, so it's set before the view is handed over.
        places.grid = &Grid();
        Grid().view = &places;
        Play(one.bomb);
        // The grid only points to the view, which ends with this round of the loop, so it has to
        // be taken away first.
        Grid().view = &BoardView::unseen;
        CHECK(places.outside == 0);
        CHECK(places.farthest < 0.01f);
    }
}

TEST_CASE_FIXTURE(PuzzleFixture, "an item that leaves the board as its turn comes does nothing")
{
    Begin("-BB RGR");
    Tap({1, 1});
    GameLoop::Steps(3);
    // The puzzle is passed as an argument and not captured. A routine goes on after this line,
    // when the lambda and all that it captured are gone, while its arguments live as long as it
    // does.
    puzzle->StartRoutine([](PuzzleCtrl& level) -> Task<> {
        // At least one frame passes before the first look at the board, so the tap below comes
        // first and the rocket is already waiting for its turn.
        do co_await NextFrame();
        while (!level.IsSettled());
        level.RemoveBlock({0, 1});
    }(*puzzle));
    Play({0, 1});
    CHECK(Grid().Block({0, 0})->Color() == BlockColor::RED);
}

TEST_CASE_FIXTURE(PuzzleFixture, "a full bottle shoots, and takes all lives of what it hits")
{
    signs['>'] = {MakeBlock(BlockRocket::RIGHT, 2, BlockColor::BLUE), {}};
    signs['='] = {MakeBlock(BlockRocket::NEIGHBOR, 0, BlockColor::BLUE), {}};
    signs['p'] = {MakeBlock(BlockBlocker::FIX_LIFE3_AROUND, 3), {}};
    Begin("BBRG >=Gp");
    Play({0, 1});
    CHECK(Grid().GetBlockTypeCount(BlockBlocker::FIX_LIFE3_AROUND) == 0);
    CHECK(Grid().GetBlockTypeCount(BlockRocket::RIGHT) == 0);
    // 20 for the tapped pair, 10 for the tile in the way and 500 for the biscuit, whose three
    // lives go in one shot.
    CHECK(Gained() == 20 + 10 + 500);

    signs['s'] = {MakeBlock(BlockSinker::ARRIVE), MakeLayer(LayerType::FIX_AROUND_COVER)};
    Begin("BBRG >=Gs RGRG");
    Play({0, 2});
    CHECK(Grid().Layer({3, 1})->Type() == LayerType::NONE);
    CHECK(Grid().GetBlockTypeCount(BlockSinker::ARRIVE) == 1);

    signs['k'] = {MakeBlock(BlockBlocker::AROUND_SWITCHING_CLOSE), {}};
    AddMission(BlockBlocker::AROUND_SWITCHING_OPEN, 5);
    Begin("BBRG >=Gk");
    Play({0, 1});
    // The mission of the fixture comes first, so the added one has the index 1.
    CHECK(puzzle->Missions()[1].Count() == 4);  // It opens its leaf first.
}

TEST_CASE_FIXTURE(PuzzleFixture, "the turn lasts until the last bomb that a bottle sets off")
{
    signs['>'] = {MakeBlock(BlockRocket::RIGHT, 2, BlockColor::BLUE), {}};
    signs['='] = {MakeBlock(BlockRocket::NEIGHBOR, 0, BlockColor::BLUE), {}};
    signs['F'] = {MakeBlock(BlockBlocker::FIX_LIFE3_AROUND, 3), {}};
    // The shot hits the first bomb, and that one the second, in the row below.
    Begin("BBFFFFF RG>=@GG GRGRG@G");
    Tap({0, 2});
    while (puzzle->IsTouchBlocking()) GameLoop::Step();
    // Nothing steps between the loop and this check, so a bomb still waiting would mean that taps
    // were allowed too early.
    CHECK(Grid().GetBlockTypeCount(BlockItem::BOMB) == 0);
}

TEST_CASE_FIXTURE(PuzzleFixture, "a caged block counts once for its colour, when it leaves")
{
    level.missionInfo.clear();
    AddMission(BlockType::NORMAL, 50, BlockColor::BLUE);
    Begin("RGRGR GRGRG *@RGR RGRGR GRGRb");
    Play({0, 2});
    CHECK(At(4, 0).Color() == BlockColor::BLUE);
    // The bomb has only taken the cage. Counting the tile here would count it again when it really
    // goes.
    CHECK(puzzle->Missions()[0].Count() == 50);
}

TEST_CASE_FIXTURE(PuzzleFixture, "a bottle shoots through cages, but not at sinkers and other bottles")
{
    const LayerInfo cage = MakeLayer(LayerType::FIX_AROUND_COVER);
    signs['>'] = {MakeBlock(BlockRocket::RIGHT, 2, BlockColor::BLUE), {}};
    signs['='] = {MakeBlock(BlockRocket::NEIGHBOR, 0, BlockColor::BLUE), {}};
    signs['^'] = {MakeBlock(BlockRocket::UP, 3, BlockColor::RED), {}};
    signs['"'] = {MakeBlock(BlockRocket::NEIGHBOR, 0, BlockColor::RED), {}};
    // It takes over a block from the lines above, so those have to come first.
    signs['X'] = {signs['^'].block, cage};
    signs['n'] = {signs['"'].block, cage};
    signs['s'] = {MakeBlock(BlockSinker::ARRIVE, 2), cage};
    signs['p'] = {MakeBlock(BlockBlocker::FIX_LIFE3_AROUND, 2), cage};
    signs['u'] = {signs['p'].block, MakeLayer(LayerType::FIX_MATCH_COVER)};
    const struct {
        const char* board;
        // What keeps its place has lost only its cage. Where a normal tile is expected, the
        // biscuit has gone too and something has fallen in.
        BlockKind left;  // Where the cage was.
    } cases[] = {
        {"BBRYR >=RnY PYP^P", BlockRocket::NEIGHBOR},  // The tail of another bottle,
        {"BBR\"R >=RXY PYPYP", BlockRocket::UP},       // its head,
        {"BBRYR >=RsY PYPGP", BlockSinker::ARRIVE},    // a sinker,
        {"BBRYR >=RpY PYPGP", BlockType::NORMAL},      // a biscuit,
        {"BBRYR >=RuY PYPGP", BlockType::NORMAL},      // and one in a bubble.
    };
    // Each board is played without pictures and with them, as what is shown must not change what
    // is hit.
    for (const bool isSeen : {false, true}) {
        if (isSeen) ShowPictures();
        for (const auto& one : cases) {
            CAPTURE(one.board);
            CAPTURE(isSeen);
            Begin(one.board);
            Play({0, 2});
            CHECK(At(3, 1) == one.left);
            CHECK(Grid().Layer({3, 1})->Type() == LayerType::NONE);
        }
    }
    signs['x'] = {MakeBlock(BlockItem::BOMB), cage};
    Begin("BBRYR >=RxY PYPGP");
    Play({0, 2});
    // The pair brings 20, the cage 10, the bomb 500 and the eight cells around it 80.
    CHECK(Gained() == 20 + 10 + 500 + 8 * 10);  // It goes off.
}

TEST_CASE_FIXTURE(PuzzleFixture, "a bottle in a cage shoots once, and takes the cage along")
{
    // The cage has two lives and the bottle needs two blocks, and the one crush above it has to do
    // for both.
    signs['X'] = {MakeBlock(BlockRocket::RIGHT, 2, BlockColor::BLUE), MakeLayer(LayerType::FIX_AROUND_COVER, 2)};
    signs['='] = {MakeBlock(BlockRocket::NEIGHBOR, 0, BlockColor::BLUE), {}};
    signs['T'] = {MakeBlock(BlockBlocker::FIX_NOLIFE_AROUND_COLLECT), {}};
    AddMission(BlockBlocker::FIX_NOLIFE_AROUND_COLLECT, 5);
    Begin("BBRG X=GT");
    Play({0, 1});
    CHECK(Grid().GetBlockTypeCount(BlockRocket::RIGHT) == 0);
    CHECK(Grid().Layer({0, 0})->Type() == LayerType::NONE);
    // A second shot would have collected twice and left 3.
    CHECK(puzzle->Missions()[1].Count() == 4);
}
