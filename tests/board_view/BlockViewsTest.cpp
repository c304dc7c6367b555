/*
 * Puts blocks and covers on a board and checks what their views show and play: sprites, animator
 * states, places, sounds and pooled icons. Cases on Room mostly place single pieces by hand in an
 * editing grid, while those that call Load play a small level written as text. Time passes only
 * through GameLoop, so the steps between an action and its check decide which moment of a clip or
 * flight is seen. Views come from pools and can carry traces of earlier use, which some cases
 * provoke on purpose.
 */
#include <doctest/doctest.h>

#include "board/BlockGrid.h"
#include "board_view/Block.h"
#include "board_view/BlockPicture.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Label.h"
#include "tests/QuietLog.h"
#include "tests/board/BoardFixture.h"
#include "ui/pools/ObjectPoolManager.h"
#include "ui/sound/SoundHelper.h"

using namespace quillow;

namespace {

// A board in the editor's way: nothing draws a colour or falls.
struct Room : BoardFixture {
    // Builds the board under the root node, which then owns the grid. The cells get their default
    // layers here, so that a case need only add the covers it is about.
    Room()
    {
        Node& board = Node::Root().AddChild("Board");
        grid = &board.Add<BlockGrid>();
        board.Add<BlockAnimation>().Show(*grid);
        grid->Init(BlockGrid::Items::None, BlockGrid::Use::Edit);
        for (const Point p : grid->AllCells()) grid->CreateLayer(p, {});
    }

    // Uses the cell {4, 4} each time. A second call without BlockDestroy between turns the block
    // that is there into another one, and several cases rely on that.
    BlockHandler& Create(BlockKind kind, int life, BlockColor color = BlockColor::BLUE)
    {
        return *grid->CreateBlock({4, 4}, MakeBlock(kind, life, color));
    }
    // Writes the life straight into the info and has the grid renew the block, so the view follows
    // a change of life without a hit being played.
    void SetLife(BlockHandler& block, int life) const
    {
        block.info.blockLife = life;
        grid->Recreate(block);
    }
    static Block* View(const BlockHandler& block) { return BlockPicture::ViewOf(block); }
    // Works only for kinds whose view has an Animator, as neither pointer is tested. The result is
    // a view of the name, so copy it if it is to be compared after the state has changed.
    static std::string_view State(const BlockHandler& block)
    {
        return View(block)->GetNode().Find<Animator>()->StateName();
    }

    // The sweets of a piece that holds some, one digit each in the order of the template: 1 is seen.
    static std::string Sweets(const BlockHandler& block)
    {
        std::string seen;
        // Body holds sets of sweets, and only sets that are switched on add digits. The length of
        // the result thus tells which set is in use, and the zeros tell what has been eaten from
        // it.
        for (const auto& set : View(block)->GetNode().FindNode("Body")->Children())
            for (const auto& sweet : set->Children())
                if (set->IsActive()) seen += sweet->IsActive() ? '1' : '0';
        return seen;
    }

    HeardLog log;
    // Owned by the Board node. Once that node is destroyed, as the food cover case does, this
    // pointer must not be used again.
    BlockGrid* grid;
};

}  // namespace

TEST_CASE_FIXTURE(Room, "a look that was an effect before stands in its cell again")
{
    auto& pools = ObjectPoolManager::Instance();
    // With the pool emptied, the node fetched next is the only one that it can hand out after the
    // return, so the block below has to get this very node.
    pools.ClearPooledObjects("PopItem");
    Node& effect = *pools.GetObject("PopItem");
    // The place and scale are left wrong on purpose: the node goes back to the pool like that, and
    // the block has to set both right when it takes it.
    effect.SetLocalPosition({3, -2, -9});
    effect.SetLocalScale({0.5f, 0.5f, 1});
    pools.ReturnObject(&effect);
    const BlockHandler& block = Create(BlockItem::POP, 0);
    CHECK(&View(block)->GetNode() == &effect);
    CHECK(effect.Position() == block.GetNode().Position());
    CHECK(effect.LocalScale() == Vector3(1, 1, 1));
}

TEST_CASE_FIXTURE(Room, "a block that becomes another one takes its look")
{
    // The block isn't destroyed between the rounds, so one cell goes from column item to bomb to
    // plain tile. The plain tile has no view of its own, hence the empty name; a bomb's look left
    // behind would show up there.
    for (const auto& [kind, look] :
         {std::pair(BlockKind(BlockItem::COL), "ColItem"), {BlockItem::BOMB, "BombItem"}, {BlockType::NORMAL, ""}}) {
        const Block* view = View(Create(kind, 0));
        CHECK((view ? view->GetNode().name : "") == look);
    }
}

TEST_CASE_FIXTURE(Room, "every look finds its pictures and states")
{
    for (const KindRow& kind : BlockKinds::All()) {
        if (!kind.view) continue;
        // Goes down through the lives, as hits would, and stays in the same cell, so each look
        // also has to cope with the change from the life before. Lives below leastLife are not
        // valid for the kind and are left out.
        for (int life = 9; life >= kind.leastLife; --life) {
            BlockHandler& block = Create(kind.kind, life);
            // Ends the case on failure, since the lines below use the view without a test. The
            // name of the missing view is the message.
            REQUIRE_MESSAGE(View(block), kind.view);
            View(block)->Play();
            View(block)->PlayWrongTouch();
            if (block.Type() == BlockType::SINKER)
                for (const auto place : {Block::Landing::OnBlock, Block::Landing::OnFloor}) View(block)->Land(place);
            GameLoop::Steps(2);
        }
        // Fetched from the grid again, as the reference from the loop is out of scope. The steps
        // after it let the stopping play out before the block is destroyed, so that its problems
        // are heard, too.
        View(*grid->Block({4, 4}))->Stop();
        GameLoop::Steps(80);
        grid->BlockDestroy({4, 4});
    }
    // A missing picture or state needn't fail any check above; it shows up as a line in the log.
    // FAIL_CHECK goes on after a failure, so one run lists them all.
    for (const std::string& problem : log.lines) FAIL_CHECK(problem);
}

TEST_CASE_FIXTURE(Room, "pieces show the sweets that are left, and where the next hit takes one")
{
    // Life counts from 0, so life 7 shows eight sweets and life 0 one. Pieces that count down lose
    // them from the left, and the part to go next equals the life. The MULTI pieces go by
    // usedParts instead, where bit n stands for digit n from the left: 0b11000 has bits 3 and 4
    // set, which leaves "11100".
    struct Case {
        BlockBlocker kind;
        int life, usedParts, part;
        const char* sweets;
        Vector2 taken;  // From the middle of the root's cell.
    };
    const Case cases[] = {
        {BlockBlocker::FIX_LIFE8_SQUARE_AROUND, 7, 0, 7, "11111111", {-0.03f, 1.0f}},
        {BlockBlocker::FIX_LIFE8_SQUARE_AROUND, 0, 0, 0, "00000001", {1.03f, 0.06f}},
        {BlockBlocker::COLOR_FIX_LIFE4_SQUARE_AROUND, 1, 0, 1, "0011", {0.1f, 0.16f}},
        {BlockBlocker::MULTI_FIX_LIFE5_SQUARE_AROUND, 3, 0b0010, 1, "1011", {0.9f, 0.93f}},
        {BlockBlocker::MULTI_FIX_LIFE5_SQUARE_AROUND, 4, 0b11000, 2, "11100", {0.5f, 0.55f}},
    };
    for (const Case& test : cases) {
        BlockHandler& block = Create(test.kind, test.life);
        // Set after the block was created, so Play has to come before the sweets are read: it
        // brings the view in line with the used parts.
        block.usedParts = test.usedParts;
        View(block)->Play();
        CHECK(Sweets(block) == test.sweets);
        SetLife(block, test.life);  // Its clip ends at rest.
        GameLoop::Steps(60);
        const Vector3 place = View(block)->PartPosition(test.part) - block.GetNode().Position();
        // The tolerance of Approx grows with the numbers but starts from 1: for 0.06 it is 0.05 *
        // (1 + 0.06), about 0.05, and for 1.03 about 0.1. So values near zero don't need an exact
        // match.
        CHECK(place.x == doctest::Approx(test.taken.x).epsilon(0.05));
        CHECK(place.y == doctest::Approx(test.taken.y).epsilon(0.05));
        grid->BlockDestroy({4, 4});
    }
}

TEST_CASE_FIXTURE(BoardFixture, "what a hit takes leaves for its mission from where it lay")
{
    ShowPictures();
    signs['X'] = {MakeBlock(BlockBlocker::FIX_LIFE8_SQUARE_AROUND, 7), {}};
    signs['x'] = {MakeBlock(BlockBlocker::FIX_LIFE8_SQUARE_AROUND_NEIGHBOR), {}};
    AddMission(BlockBlocker::FIX_LIFE8_SQUARE_AROUND, 8);
    // Rows are written from the top one down, so the X of the last row is at (0, 0) and the piece
    // covers the two by two cells above and beside it.
    Load("xx Xx");
    // Taken before the hit, because afterwards the sweet is no longer at rest there. Part 7 is the
    // one that life 7 gives up next.
    const Vector3 first = At(0, 0).PartPosition(7);
    Vector3 start;
    const auto collecting = puzzle->Missions()[1].onCollect.Subscribe(
        [&](const MissionInfo&, const IconStart& icon) { start = icon.position; });
    puzzle->DestroyBlock(At(0, 0));
    CHECK(std::abs(start.x - first.x) < 0.1f);  // It has begun to hop.
}

TEST_CASE_FIXTURE(Room, "a hit takes the sweet that it counts off its piece")
{
    ShowPictures();
    const struct {
        BlockBlocker kind;
        int life;
        const char *board, *after;
    } cases[] = {
        {BlockBlocker::FIX_LIFE8_SQUARE_AROUND, 7, "xx Xx", "01111111"},
        {BlockBlocker::MULTI_FIX_LIFE5_SQUARE_AROUND, 3, "xx Xx", "1011"},  // Red, yellow, green and blue.
        {BlockBlocker::FIX_LIFE2_RECT_AROUND, 1, "Xx", "01"},
    };
    for (const auto& one : cases) {
        CAPTURE(int(one.kind));
        signs['X'] = {MakeBlock(one.kind, one.life), {}};
        // The filler for the other cells comes from the row of the kind, so a new case needs only
        // its root kind and a board of the right shape.
        signs['x'] = {MakeBlock(BlockKinds::Get(one.kind).neighbor), {}};
        Load(one.board);
        // The colour matters only for the MULTI piece: yellow is its second sweet, so "1011" is
        // left. The others ignore it and lose the first digit.
        puzzle->DestroyBlock(At(0, 0), Puzzle::Crush::Shown, BlockColor::YELLOW);
        CHECK(Sweets(At(0, 0)) == one.after);
    }
}

TEST_CASE_FIXTURE(Room, "a bottle lies on its two cells, its mark upright, and its number is for designers")
{
    for (const BlockRocket head : {BlockRocket::UP, BlockRocket::RIGHT, BlockRocket::DOWN, BlockRocket::LEFT}) {
        CAPTURE(int(head));
        const BlockHandler& bottle = Create(head, 4);
        const Point other = BlockKinds::OtherCells(bottle.info).at(0);
        const Node& mark = *View(bottle)->GetNode().FindNode("Body/Mark");
        // The way from the bottle's own cell to its mark, measured along the offset of its second
        // cell. For an offset of {1, 0} this is simply way.x, and more than 0.9 means that the
        // mark lies about one cell over, in the second cell.
        const Vector2 way = (mark.Position() - bottle.GetNode().Position()).XY();
        CHECK(way.x * float(other.x) + way.y * float(other.y) > 0.9f);
        CHECK(mark.World().up.y == doctest::Approx(1));
        CHECK(View(bottle)->GetNode().FindNode("Life")->IsActive());
    }
    // From here on the board is played instead of edited, which is why the same Life node now has
    // to be hidden.
    ShowPictures();
    signs['>'] = {MakeBlock(BlockRocket::RIGHT, 3, BlockColor::BLUE), {}};
    signs['='] = {MakeBlock(BlockRocket::NEIGHBOR), {}};
    Load(">=");
    CHECK_FALSE(View(At(0, 0))->GetNode().FindNode("Life")->IsActive());
}

TEST_CASE_FIXTURE(Room, "a board with cookies lies as its colour says")
{
    for (const RECT_DIRECTION direction : {RECT_DIRECTION::ROW, RECT_DIRECTION::COL}) {
        // This kind keeps its direction in the colour field, hence the cast. From part 0 to part 1
        // it is one cell to the right for ROW and one cell up for COL.
        BlockHandler& board = Create(BlockBlocker::FIX_LIFE2_RECT_AROUND, 1, BlockColor(direction));
        const Vector3 between = View(board)->PartPosition(1) - View(board)->PartPosition(0);
        CHECK(between.XY() == (direction == RECT_DIRECTION::ROW ? Vector2{1, 0} : Vector2{0, 1}));
    }
}

TEST_CASE_FIXTURE(Room, "a joined piece stands alone until its board is joined, also when its look was used before")
{
    // Creates the piece anew at each call and returns the sprite's name as a copy, which outlives
    // the block it was read from.
    const auto corner = [&] {
        return View(Create(BlockBlocker::ICEPOP, 1))
            ->GetNode()
            .Children()[0]
            ->Find<SpriteRenderer>()
            ->GetSprite()
            ->name;
    };
    const std::string alone = corner();
    // Joined on all eight sides, the look goes back to its pool in a state that a lone piece must
    // not show. The next corner() would reveal it if it were kept.
    View(*grid->Block({4, 4}))->SetJoined({true, true, true, true, true, true, true, true});
    grid->BlockDestroy({4, 4});
    GameLoop::Steps(2);
    CHECK(corner() == alone);

    grid->CreateBlock({4, 5}, MakeBlock(BlockBlocker::ICEPOP));
    // Joining is done in the step, not in CreateBlock, so the step has to come before the look is
    // compared.
    GameLoop::Step();
    CHECK(corner() != alone);
    grid->BlockDestroy({4, 5});  // What stays closes its side.
    GameLoop::Step();
    CHECK(corner() == alone);
}

TEST_CASE_FIXTURE(Room, "a look changes with the life, and not without")
{
    BlockHandler& oven = Create(BlockBlocker::LIFE2_AROUND_DUALATTACK, 1);
    // Gets past the state that the oven starts in. Turning on takes longer, so further down "on"
    // is still seen right after the change and "onIdle" only after 60 steps.
    GameLoop::Steps(2);
    CHECK(State(oven) == "offIdle");
    SetLife(oven, 0);
    CHECK(State(oven) == "on");
    GameLoop::Steps(60);
    CHECK(State(oven) == "onIdle");
    // The same life once more: the view is renewed, but must stay idle instead of playing "on"
    // again.
    SetLife(oven, 0);
    CHECK(State(oven) == "onIdle");
    SetLife(oven, 1);
    CHECK(State(oven) == "off");
}

TEST_CASE_FIXTURE(Room, "a toaster pops one toast at a time, and ends with it before it is done")
{
    BlockHandler& toaster = Create(BlockBlocker::FIX_NOLIFE_AROUND_COLLECT, 0);
    const auto* animator = View(toaster)->GetNode().Find<Animator>();
    View(toaster)->Play();
    GameLoop::Steps(30);
    const float before = animator->NormalisedTime();
    // Both come while a toast is on its way. The hit must not start the clip anew, and closing has
    // to wait: no step lies between the two readings of the time, so they have to be equal.
    toaster.Look().PlayHit();
    toaster.Look().Close();
    CHECK(animator->NormalisedTime() == before);
    GameLoop::Steps(20);
    CHECK(State(toaster) == "open");
    // After 50 steps in all the toast was still up, and after 80 the delayed closing has begun.
    GameLoop::Steps(30);
    CHECK(State(toaster) == "close");
    toaster.Look().WrongTouch();  // The toast doesn't come back.
    CHECK(State(toaster) == "close");
}

TEST_CASE_FIXTURE(Room, "a bottle fills with what flies in, and gives back what is still in flight")
{
    BlockHandler& bottle = Create(BlockRocket::UP, 4);
    const auto* gauge = View(bottle)->GetNode().FindNode("Body/Gauge")->Find<SpriteRenderer>();
    // Measured before anything is collected, as the gauge has a size even when empty. The later
    // checks compare with it and with the size after one block, so they hold no sizes of the
    // artwork.
    const float empty = gauge->Size().y;
    bottle.CollectNormalBlock({0, 3});
    GameLoop::Steps(150);
    const float first = gauge->Size().y;
    for (int i = 0; i < 3; ++i) bottle.CollectNormalBlock({0, 3});
    GameLoop::Steps(150);
    // Four blocks against one: an even filling gives nearly four times the size, so three times
    // leaves some room.
    CHECK(gauge->Size().y > 3 * first);
    CHECK(gauge->Size().y > 10 * empty);

    // Counts the icons in flight, which lie directly under the node of the pool manager. Those
    // that have arrived no longer count, as the 0 after four flights shows.
    const auto icons = [] {
        int count = 0;
        for (const auto& node : ObjectPoolManager::Instance().GetNode().Children()) count += node->name == "BlockIcon";
        return count;
    };
    CHECK(icons() == 0);
    bottle.CollectNormalBlock({0, 3});
    CHECK(icons() == 1);
    // The icon is still on its way to the bottle here, so removing the bottle has to end the
    // flight and clear the icon at once, without a step.
    grid->BlockDestroy({4, 4});
    CHECK(icons() == 0);
}

TEST_CASE_FIXTURE(Room, "a food cover shows how many blocks it still takes")
{
    LayerInfo cover = MakeLayer(LayerType::FOODCOVER, 2);
    cover.layerColor = BlockColor::RED;
    for (const Point p : {Point{4, 4}, {5, 4}, {4, 5}, {5, 5}}) grid->CreateLayer(p, cover);
    // Makes one cover of the four layers. The pictures are numbered in rows of three from the top,
    // so a cover of two by two uses only the corners 1, 3, 7 and 9.
    grid->Join();
    LayerHandler& first = *grid->Layer({4, 4});
    std::string pieces;  // From the upper left one.
    for (const Point p : {Point{4, 5}, {5, 5}, {4, 4}, {5, 4}})
        pieces += grid->Layer(p)->GetNode().FindNode("FoodCover")->Find<SpriteRenderer>()->GetSprite()->name + " ";
    CHECK(pieces == "foodcover01 foodcover03 foodcover07 foodcover09 ");
    CHECK(first.GetNode().FindNode("FoodCover/Timer/Badge")->Find<SpriteRenderer>()->GetSprite()->name ==
          "foodcover_red");
    const auto* number = first.GetNode().FindInChildren<Label>();
    CHECK(number->text == "2");
    // The number goes down when the block arrives, not when it sets off, so it still reads 2 until
    // the flight is over.
    first.CollectNormalBlock({0, 3});
    CHECK(number->text == "2");
    GameLoop::Steps(50);  // It has arrived.
    CHECK(number->text == "1");
    CHECK_FALSE(first.GetNode().FindNode("FoodCover/Timer/Badge/Full")->IsActive());
    first.CollectNormalBlock({0, 3});
    GameLoop::Steps(50);
    CHECK(first.GetNode().FindNode("FoodCover/Timer/Badge/Full")->IsActive());
    // The cover is full already, but this block still flies. Its icon is under way when the grid
    // is destroyed, and has to go with it.
    first.CollectNormalBlock({0, 3});
    const Node& pools = ObjectPoolManager::Instance().GetNode();
    CHECK(std::ranges::count(pools.Children(), "BlockIcon", &Node::name) == 1);
    grid->GetNode().DestroyNow();
    CHECK(std::ranges::count(pools.Children(), "BlockIcon", &Node::name) == 0);
}

TEST_CASE_FIXTURE(BoardFixture, "tiles are drawn as the level and their group say, and each piece once")
{
    ShowPictures();
    // Gives an empty name for a renderer that is switched off, which is how a tile gives way to a
    // look of its own.
    const auto pictureAt = [this](int x) -> std::string {
        const auto* icon = At(x, 0).GetNode().FindNode("Pivot/Body/Root")->Find<SpriteRenderer>();
        return icon->IsEnabled() ? icon->GetSprite()->name : "";
    };
    signs['X'] = {MakeBlock(BlockBlocker::FIX_LIFE2_RECT_AROUND, 1), {}};
    signs['x'] = {MakeBlock(BlockBlocker::FIX_LIFE2_RECT_AROUND_NEIGHBOR), {}};
    // Set before Load, so that the tiles are made for this stage. The five reds form a group and
    // get the "line" picture, while the single blue keeps the plain one.
    level.stage = 11;
    Load("RRRRRBXx");
    CHECK(pictureAt(0) == "block_red_line_j");
    CHECK(pictureAt(5) == "block_blue_j");
    CHECK(pictureAt(6) == "");  // It has a look of its own,
    CHECK(pictureAt(7) == "");  // which covers both cells.
}

TEST_CASE_FIXTURE(BoardFixture, "a sinker lands on the ground in another way than on a block")
{
    ShowPictures();
    Load("SS .. B.");
    std::string_view states[2];
    // Gives the blocks their new cells at once while their nodes are still falling, so At already
    // finds the sinkers where they will land: (0, 1) on top of B and (1, 0) on the floor.
    Grid().SetMoveBlockPoint();
    for (const int x : {0, 1}) {
        // The left sinker falls one cell and the right one two, so the left lands first and its
        // state is read before the loop turns to the other. Reading straight after the landing
        // matters, as the bounce passes.
        const BlockHandler& sinker = At(x, 1 - x);
        while (sinker.IsMoving()) GameLoop::Step();
        states[x] = BlockPicture::ViewOf(sinker)->GetNode().Find<Animator>()->StateName();
    }
    CHECK(states[0] == "bounceBlock");
    CHECK(states[1] == "bounceFloor");
}

TEST_CASE_FIXTURE(BoardFixture, "a level begins with tiles that fall in, the lowest first, but covers are there")
{
    ShowPictures();
    Load("RGG YPP BoG");
    BlockPicture::DropIn(Grid());
    std::string arrived;
    for (int i = 0; i < 90; ++i, GameLoop::Step())
        for (const Point p : {Point{0, 0}, {0, 1}, {0, 2}, {1, 0}}) {
            // A falling tile keeps its node in the cell and only its Pivot is raised, so a height
            // near zero means that it has arrived.
            const bool isThere = At(p.x, p.y).GetNode().FindNode("Pivot")->LocalPosition().y < 0.01f;
            // Adds each sign once, which works because the four cells watched have different
            // signs. The first round comes before any step, so the cover "o" leads although its
            // cell is last in the list.
            if (isThere && std::ranges::count(arrived, SignAt(p)) == 0) arrived += SignAt(p);
        }
    CHECK(arrived == "oBYR");
}

TEST_CASE_FIXTURE(BoardFixture, "a tap is heard, whether it does something or not")
{
    ShowPictures();
    Load("RBB");
    WaitForTap();
    Tap({0, 0});
    // A single tile can't be crushed, so this tap is refused and heard without a step between. The
    // two blues below are a group, and any one of three sounds will do for them.
    CHECK(SoundHelper::IsPlaying("wrong"));
    GameLoop::Steps(2);
    Tap({1, 0});
    GameLoop::Step();
    CHECK((SoundHelper::IsPlaying("block1") || SoundHelper::IsPlaying("block2") || SoundHelper::IsPlaying("block3")));
}

TEST_CASE_FIXTURE(Room, "what makes an item is heard")
{
    const auto& block = Create(BlockType::NORMAL, 0);
    for (const auto& [motion, sound] :
         {std::pair(BlockMotion::PlacedByBooster, "create_booster"), {BlockMotion::TurnedIntoItem, "specialshow"}}) {
        // No item is made here: the motion alone has to bring its sound.
        block.Look().Play(motion);
        GameLoop::Steps(20);
        CHECK(SoundHelper::IsPlaying(sound));
    }
}

TEST_CASE_FIXTURE(Room, "items that touch glow")
{
    // The first two bombs are neighbours, while the third has a gap at x = 6 and so must stay
    // dark.
    for (const Point p : {Point{4, 4}, {5, 4}, {7, 4}}) grid->CreateBlock(p, MakeBlock(BlockItem::BOMB));
    grid->SetBlockState();
    std::string glowing;
    for (const Point p : {Point{4, 4}, {5, 4}, {7, 4}})
        glowing += grid->Block(p)->GetNode().FindNode("SpecialGlow") ? '+' : '-';
    CHECK(glowing == "++-");
}

TEST_CASE_FIXTURE(Room, "a strawberry is heard and seen as it comes to the board")
{
    const BlockHandler& strawberry = Create(BlockBlocker::AROUND_SWITCHING_CLOSE, 0);
    GameLoop::Steps(3);
    CHECK(SoundHelper::IsPlaying("acorn"));
    // Its clip has only just begun, so the arrival is really seen and not skipped to the end.
    CHECK(View(strawberry)->GetNode().Find<Animator>()->NormalisedTime() < 0.5);
    CHECK(State(strawberry) == "close");
    // The same cell again, so strawberry now refers to the opened one and its state can be read
    // through the old reference.
    Create(BlockBlocker::AROUND_SWITCHING_OPEN, 0);
    CHECK(State(strawberry) == "open");
}

TEST_CASE_FIXTURE(Room, "the syrup in a jar turns into that of the next colour")
{
    BlockHandler& jar = Create(BlockBlocker::LEMONADE, 0, BlockColor::RED);
    for (const auto& [color, letter] : {std::pair(BlockColor::BLUE, "b"), {BlockColor::GREEN, "g"}}) {
        jar.info.blockColor = color;
        grid->Recreate(jar);
        // Time for one colour to fade into the other. Which of the two sprites carries the new one
        // differs, so the check goes by the alpha of the one in front.
        GameLoop::Steps(30);
        const auto* second = View(jar)->GetNode().FindNode("Body/Second")->Find<SpriteRenderer>();
        const auto* first = View(jar)->GetNode().FindNode("Body/First")->Find<SpriteRenderer>();
        const auto* seen = second->color.a > 0.5f ? second : first;  // The second lies in front.
        CHECK(seen->GetSprite()->name == std::string("blocker_around_lemonade_") + letter);
    }
}

TEST_CASE_FIXTURE(Room, "blocks fly into the one that becomes an item")
{
    BlockHandler& block = Create(BlockType::NORMAL, 0);
    const BlockHandler& item = *grid->CreateBlock({6, 5}, MakeBlock(BlockType::NORMAL, 0, BlockColor::BLUE));
    block.Look().FlyTo(item, 0.3, 1);
    GameLoop::Steps(20);
    // Only the place on the board is compared, as the depth may differ.
    CHECK(block.GetNode().Position().XY() == item.GetNode().Position().XY());
}

TEST_CASE_FIXTURE(Room, "a refused tap on any cell of a piece shakes all of it, but no ice pop")
{
    // Comes first, because the sound of a refused tray could still be playing and would spoil this
    // check.
    Create(BlockBlocker::ICEPOP, 1).WrongTouch();
    CHECK_FALSE(SoundHelper::IsPlaying("wrong"));
    const BlockHandler& tray = Create(BlockBlocker::FIX_LIFE8_SQUARE_AROUND, 7);
    // A copy, since the state changes before it is compared.
    const std::string rest(State(tray));
    // The tap falls on the far corner of the tray, whose root is at {4, 4}. The cell has to pass
    // it on, as the animator belongs to the root.
    grid->CreateBlock({5, 5}, MakeBlock(BlockBlocker::FIX_LIFE8_SQUARE_AROUND_NEIGHBOR))->WrongTouch();
    CHECK(State(tray) != rest);
}

TEST_CASE_FIXTURE(Room, "a refused tap shakes the cage, too")
{
    grid->CreateLayer({4, 4}, MakeLayer(LayerType::FIX_AROUND_COVER));
    BlockHandler& block = Create(BlockType::NORMAL, 0);
    const Node& cage = *grid->Layer({4, 4})->GetNode().Children().back();
    CHECK(cage.Position().z < block.GetNode().Position().z);  // In front of it.
    block.WrongTouch();
    CHECK(SoundHelper::IsPlaying("wrong"));
    GameLoop::Steps(3);
    // Cage and block are separate nodes, so both are checked for the tilt. Afterwards the cage has
    // to stand exactly straight again.
    CHECK(cage.LocalRotation().z != 0);
    CHECK(block.GetNode().LocalRotation().z != 0);
    GameLoop::Steps(60);
    CHECK(cage.LocalRotation().z == 0);
}
