/*
 * Plays effects through a BlockAnimation and watches the nodes that appear under its own node.
 * Play adds a child, GameLoop::Steps moves it on at 60 steps a second, and the child leaves when
 * the effect ends, so the number of children tells what is still shown. Where several effects
 * overlap, the tests look at the newest child. The log is kept beside them, and its lines count as
 * problems unless a test expects them.
 */
#include <doctest/doctest.h>

#include <set>

#include "board/BlockGrid.h"
#include "board/BlockHandler.h"
#include "board/Coordinate.h"
#include "board_view/BlockAnimation.h"
#include "board_view/BlockSound.h"
#include "board_view/EffectHandler.h"
#include "board_view/EffectKinds.h"
#include "engine/data/JsonFields.h"
#include "engine/draw/ParticleEffect.h"
#include "engine/draw/Particles.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"
#include "engine/scene/Resources.h"
#include "tests/QuietLog.h"
#include "ui/pools/ObjectPoolManager.h"
#include "ui/sound/SoundHelper.h"

using namespace quillow;

namespace {

// The log is a member, so it exists before the constructor's body adds the pools and the player.
// Last needs an effect on show and must not be called while Shown() is 0.
struct Board {
    Board()
    {
        pools = &Node::Root().AddChild("Pools").Add<ObjectPoolManager>();
        player = &Node::Root().AddChild("Effects").Add<BlockAnimation>();
    }
    size_t Shown() const { return player->GetNode().Children().size(); }
    const Node& Last() const { return *player->GetNode().Children().back(); }

    HeardLog log;
    ObjectPoolManager* pools;
    BlockAnimation* player;
};

}  // namespace

TEST_CASE_FIXTURE(Board, "every effect finds its states, sounds and particles, and goes back to its pool")
{
    for (const EffectRow& row : EffectKinds::All()) {
        CAPTURE(row.name);
        // A row's life can be below 0; the block then gets 0.
        player->Play({.name = row.name, .info = MakeBlock(row.kind, std::max(row.life, 0), BlockColor::RED)});
        CHECK(Shown() == 1);
        std::vector<EffectStep> steps = row.later;
        // The start is checked together with the later steps, on a copy, so the row itself stays
        // unchanged.
        steps.push_back(row.start);
        for (const EffectStep& step : steps) {
            if (step.sound) CHECK_MESSAGE(Resources::Has("sounds/" + std::string(step.sound) + ".ogg"), step.sound);
            if (step.particles.effect) CHECK_FALSE(step.particles.effect->emitters.empty());
        }
        // Five seconds, within which even the longest effect must be gone, or it would be counted
        // with the next one.
        GameLoop::Steps(300);
        CHECK(Shown() == 0);
    }
    // FAIL_CHECK goes on after a failure, so one run reports the problems of all effects.
    for (const std::string& problem : log.lines) FAIL_CHECK(problem);
}

TEST_CASE("without pools of their own, effects still show their particles")
{
    // The presets are cleared before the pool manager is made. That is why Board is a local here:
    // as a fixture it would be built before this line.
    ObjectPoolingPresets::Instance().presets.clear();
    Board board;
    for (const EffectRow& row : EffectKinds::All()) board.player->Play({.name = row.name});
    GameLoop::Steps(300);
    CHECK(board.Shown() == 0);
}

TEST_CASE_FIXTURE(Board, "all that flies arrives in its time")
{
    for (const char* name : {"MoveBubble", "MoveChocoball", "BonusTrail"}) {
        CAPTURE(name);
        player->Play({.name = name, .position = {1, 1}, .target = {3, -2}, .seconds = 1.1f});
        // 1.1 seconds are 66 steps, so the place is checked one step after the flight should be
        // over.
        GameLoop::Steps(67);
        CHECK(Last().Position().x == doctest::Approx(3));
        CHECK(Last().Position().y == doctest::Approx(-2));
        GameLoop::Steps(120);
        CHECK(Shown() == 0);
    }
}

TEST_CASE_FIXTURE(Board, "a cloud grows out of the one beside it")
{
    const std::pair<CloudDirectionType, Vector2> sides[] = {{CloudDirectionType::LEFT, {-1, 0}},
                                                            {CloudDirectionType::RIGHT, {1, 0}},
                                                            {CloudDirectionType::DOWN, {0, -1}},
                                                            {CloudDirectionType::UP, {0, 1}}};
    for (const auto& [side, way] : sides) {
        CAPTURE(int(side));
        player->Play({.name = "CloudCreate", .direction = side});
        // No step has run since Play, so this is where the picture starts: for LEFT, less than
        // half a unit from (-1, 0).
        CHECK(Length(Last().FindInChildren<SpriteRenderer>()->GetNode().LocalPosition().XY() - way) < 0.5f);
    }
}

TEST_CASE_FIXTURE(Board, "pictures go, but their sparks and smoke end by themselves")
{
    const BlockInfo lolly = MakeBlock(BlockRocket::UP, 0, BlockColor::RED);
    std::vector<BlockEffect> effects;
    for (const EffectRow& row : EffectKinds::All())
        effects.push_back({.name = row.name, .info = MakeBlock(row.kind, std::max(row.life, 0), BlockColor::RED)});
    // These get a target and a time, which the entries made from the rows leave at their defaults.
    for (const char* name : {"MoveBubble", "MoveChocoball", "BonusTrail", "CubeBeam"})
        effects.push_back({.name = name, .target = {3, -2}, .seconds = 1.1f});
    effects.push_back({.name = "ColorFixNolifeRectCollectRocket", .info = lolly});
    for (const BlockEffect& effect : effects) {
        CAPTURE(effect.name);
        player->Play(effect);
        REQUIRE(Shown() == 1);
        // The list is taken once and still read after the step that removes the effect from the
        // board, so the nodes must outlive that step. Inactive ones are included because they may
        // start later.
        const auto all = Last().FindAllInChildren<Particles>(Inactive::Include);
        std::vector<int> counts(all.size());
        int cutOff = 0;
        while (Shown() > 0) {
            // Counted before the step, because a stopped system may no longer tell how many
            // particles it had. If one shows 12 and isn't running after the step, those 12 were
            // cut off and the check fails; one that ran empty first adds 0.
            for (size_t i = 0; i < all.size(); ++i) counts[i] = all[i]->Count();
            GameLoop::Steps(1);
            for (size_t i = 0; i < all.size(); ++i)
                if (!all[i]->IsRunning()) cutOff += counts[i];
        }
        CHECK(cutOff < 10);  // Those whose time ends with the effect's own.
    }
}

TEST_CASE_FIXTURE(Board, "what flies off the board stays to be seen until it has left the widest screen")
{
    GameLoop::Steps(1);
    for (const char* name :
         {"RocketCrash", "BombRocketCrash", "RollerCrash", "ToolboxCrash", "ColorFixNolifeRectCollectRocket"}) {
        CAPTURE(name);
        player->Play({.name = name, .info = MakeBlock(BlockRocket::UP, 0, BlockColor::RED)});
        float way = 0;  // In cells.
        // Keeps the farthest distance from the origin that a picture reaches, looked at before
        // each step, so that the last place before the effect goes is counted too.
        for (; Shown() > 0; GameLoop::Steps(1))
            for (const auto* picture : Last().FindAllInChildren<SpriteRenderer>())
                way = std::max(way, Length(picture->GetNode().Position().XY()));
        CHECK(way > 17);
    }
}

TEST_CASE_FIXTURE(Board, "a rocket is seen to fly along its line")
{
    const auto flyFor = [this](int steps) {
        GameLoop::Steps(steps);
        Vector2 way;
        for (const auto* picture : Last().FindAllInChildren<SpriteRenderer>()) {
            const Vector3 place = picture->GetNode().Position();
            // The largest distance along x and along y, taken separately and without sign, so a
            // flight to the left counts like one to the right.
            way = {std::max(way.x, std::abs(place.x)), std::max(way.y, std::abs(place.y))};
        }
        return way;
    };
    for (const BlockItem rocket : {BlockItem::COL, BlockItem::ROW}) {
        player->Play({.name = "RocketCrash", .info = MakeBlock(rocket)});
        // The two calls run from left to right: way is the place after 20 steps and later the one
        // after 50.
        const Vector2 way = flyFor(20), later = flyFor(30);
        CHECK((rocket == BlockItem::ROW ? way.x > way.y + 1 : way.y > way.x + 1));
        // Between the two places lie 30 steps, half a second. At 0.06 seconds a cell that makes
        // 8.33 cells, with 2 percent allowed.
        CHECK(Length(later - way) == doctest::Approx(0.5 / 0.06).epsilon(0.02));  // As fast as its cells are hit.
    }
}

TEST_CASE_FIXTURE(Board, "a move that flies on a curve arrives a little early")
{
    Node& node = player->GetNode().AddChild("Move");
    // The component is made by its class name and put on a plain node, past Play and the pools. It
    // is then found as an EffectHandler, through which it is started.
    node.Add(ComponentClasses().at("BonusTimeHandler")());
    node.Find<EffectHandler>()->PlayEffect({.target = {3, -2}, .seconds = 1});
    GameLoop::Steps(30);
    CHECK(node.Position().x != 0);
    GameLoop::Steps(19);
    // After 49 of the 60 steps, about 0.82 of the second, the node must already be at its target.
    CHECK(Length(node.Position().XY() - Vector2{3, -2}) < 0.01f);
}

TEST_CASE_FIXTURE(Board, "a plain burst takes the place of an effect that does not exist")
{
    player->Play({.name = "NoSuchCrash"});
    REQUIRE(Shown() == 1);
    // Particles must be there right after Play, with no step in between.
    CHECK(Last().Find<Particles>()->Count() > 0);
    CHECK(log.lines == std::vector<std::string>{"EffectKinds.cpp has no row for the effect NoSuchCrash"});
}

TEST_CASE_FIXTURE(Board, "shards have the colour of their tile, and without one there are none")
{
    player->Play({.name = "NormalCrash"});
    // The block has no colour here, so not even an empty effect may be added.
    CHECK(Shown() == 0);
    player->Play({.name = "NormalCrash", .info = MakeBlock(BlockType::NORMAL, 0, BlockColor::RED)});
    // Variants count from 0, one below the value of the colour.
    CHECK(Last().Find<Particles>()->variant == int(BlockColor::RED) - 1);
    CHECK(Last().Find<Particles>()->tint == TintOf(BlockColor::RED));
}

TEST_CASE_FIXTURE(Board, "tools begin at the edge of the board, and the hammer has room to swing")
{
    player->GetNode().Add<BlockGrid>();
    // The grid gives the board its edges. With a tap at (2, 1) the roller keeps the row and begins
    // at x -4, the toolbox keeps the column and begins at y 4, and the drill stays at the tile. On
    // the left edge the drill is mirrored, which shows as a scale of -1.
    const struct {
        const char* name;
        Vector2 tapped, begin;
        float direction;
    } cases[] = {
        {"RollerCrash", {2, 1}, {-4, 1}, 1},
        {"ToolboxCrash", {2, 1}, {2, 4}, 1},
        {"DrillCrash", {2, 1}, {2, 1}, 1},
        {"DrillCrash", {-4, 1}, {-4, 1}, -1},
    };
    for (const auto& one : cases) {
        CAPTURE(one.name);
        player->Play({.name = one.name, .position = {one.tapped.x, one.tapped.y}});
        CHECK(Last().Position().XY() == one.begin);
        CHECK(Last().LocalScale().x == one.direction);
    }
}

TEST_CASE_FIXTURE(Board, "the beam of a POP reaches its tile, in its colour")
{
    const BlockInfo tile = MakeBlock(BlockType::NORMAL, 0, BlockColor::GREEN);
    std::set<const Node*> played;
    Vector3 target{0, 3};
    // The target turns by a quarter each time: (0, 3), (-3, 0), (0, -3), (3, 0). The round in
    // which a known node comes back still runs to its end, so a reused beam is also checked with a
    // target other than its last one.
    for (bool isNew = true; isNew; target = {-target.y, target.x}) {
        player->Play({.name = "CubeBeam", .info = tile, .target = target});
        isNew = played.insert(&Last()).second;  // Until one comes back from its pool.
        // Two steps more than the waiting time, so that rounding down to whole steps can't put the
        // check too early.
        GameLoop::Steps(int(GetTiming().cubeBeamWaitingTime * 60) + 2);
        CHECK(Length((Last().FindInChildren<Particles>()->GetNode().Position() - target).XY()) < 0.05f);
        CHECK(Last().FindInChildren<SpriteRenderer>()->color.g == TintOf(BlockColor::GREEN).g);
        GameLoop::Steps(120);
    }
}

TEST_CASE_FIXTURE(Board, "what is seen is heard")
{
    const struct {
        const char* effect;
        BlockInfo info;
        const char* sound;
    } cases[] = {
        {"BombCrash", {}, "bomb"},
        {"PopItem", {}, "crystal"},
        {"CloudCreate", {}, "smoke_create"},
        {"MoveBubble", {}, "handwasher_make"},
        {"MoveChocoball", {}, "chocoballarrive"},
        {"ColorFixNolifeRectCollectRocket", MakeBlock(BlockRocket::UP, 0, BlockColor::RED), "rocketiceshoot"},
    };
    for (const auto& one : cases) {
        CAPTURE(one.effect);
        player->Play({.name = one.effect, .info = one.info, .seconds = 1});
        // The flights take one second, 60 steps; five more leave time for a sound that belongs to
        // the arrival.
        GameLoop::Steps(65);
        BlockSound::Play();
        CHECK(SoundHelper::IsPlaying(one.sound));
    }
}

TEST_CASE_FIXTURE(Board, "most effects are as large as a cell, some always as large as drawn")
{
    // A cell width other than 1 is needed to tell the two groups apart: the waffle shrinks to 0.8,
    // while the others stay at 1.
    player->GetNode().Add<BlockGrid>().sizeX = 0.8f;
    for (const auto& [name, size] : {std::pair("WaffleCrash", 0.8f), {"BombCrash", 1.0f}, {"MugrackCrash", 1.0f}}) {
        player->Play({.name = name});
        CHECK(Last().LocalScale().x == size);
    }
}

TEST_CASE("the first row that fits the block is played")
{
    const auto particles = [](const char* name, BlockKind kind, int life) {
        return EffectKinds::Get({.name = name, .info = MakeBlock(kind, life)}).start.particles.effect;
    };
    // Effects are compared by address, so Get has to return the same object whenever it is asked
    // for the same name.
    const auto file = ParticleEffect::Get;
    CHECK(particles("HoneyjarCrash", BlockBlocker::MOVABLE_LIFE2_AROUND, 1) == file("HoneyjarOpen"));
    CHECK(particles("HoneyjarCrash", BlockBlocker::MOVABLE_LIFE2_AROUND, 0) == file("HoneyjarCrash"));
    // A null effect means that the fitting row names no particles, not that a row is missing.
    CHECK(particles("PuddingCrash", BlockBlocker::CHANGE_LIFE2_AROUND, 2) == nullptr);
    CHECK(particles("PaperStarCrash", BlockBlocker::PAPER_STAR, 0) == nullptr);
    // One effect name serves two kinds of block here, and the kind decides which particles are
    // shown.
    CHECK(particles("PostBoxCrash", BlockBlocker::FIX_LIFE3_AROUND, 2) == file("ParcelIcing"));
    CHECK(particles("PostBoxCrash", BlockBlocker::COLOR_FIX_AROUND, 0) == file("ParcelColorCrash"));
}
