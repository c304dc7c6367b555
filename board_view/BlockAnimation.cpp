/*
 * Connects a grid to the screen: once the grid's view points here, its effects become pooled
 * objects below this node, and its shakes become tweens of the board and the HUD. Created attaches
 * the grid of `cells`, Started fills the pools, and Destroyed hands the grid back to the unseen
 * view. Clear knows effects by their EffectHandler, so other children stay.
 */
#include "board_view/BlockAnimation.h"

#include "board/BlockGrid.h"
#include "board_view/EffectHandler.h"
#include "board_view/EffectKinds.h"
#include "engine/device/Screen.h"
#include "engine/draw/Camera.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Node.h"
#include "ui/pools/ObjectPoolManager.h"

namespace quillow {
namespace {

const Registered<BlockAnimation> registered("BlockAnimation");

struct ShakeRow {
    double seconds;
    float strength;         // Of the board, in world units.
    double turnsPerSecond;  // How often it changes its direction.
    Ease ease;
    float hudStrength;  // In pixels of the design; 0: it stands still.
};

ShakeRow RowOf(BoardShake kind)
{
    switch (kind) {
        case BoardShake::RocketIce:
            return {0.8, 0.17f, 35, Ease::Linear, 6.375f};
        case BoardShake::Bomb:
            return {0.5, 0.6f, 25, Ease::OutCirc, 20};
        case BoardShake::Tool:
            break;
    }
    // Tool takes this last row. In the first, 35 turns a second for 0.8 seconds make about 28
    // turns.
    return {0.25, 0.5f, 15, Ease::OutCirc, 0};
}

}  // namespace

void BlockAnimation::Describe(Fields& fields)
{
    fields.Optional("board", board);
    fields("hud", hud);
    fields.Optional("cells", cells);
    fields.Optional("movesLeft", movesLeft);
}

void BlockAnimation::Created()
{
    auto* grid = FindIn<BlockGrid>(cells);
    if (grid && Screen::isWatched) Show(*grid);
}

void BlockAnimation::Show(BlockGrid& grid)
{
    grid.view = this;
    shown = grid;
}

void BlockAnimation::Destroyed()
{
    // The grid may be gone or have another view by now. Only a view that is still this one is
    // replaced, so that the grid doesn't point to a destroyed object.
    if (shown && shown->view == this) shown->view = &BoardView::unseen;
}

// Makes and reads all that blocks can look like, so that no turn has to wait.
void BlockAnimation::Started()
{
    EffectKinds::All();
    for (const KindRow& kind : BlockKinds::All())
        if (kind.view) ObjectPoolManager::Instance().PreparePool(kind.view, 1);
}

Node& BlockAnimation::AddObject(const char* kind, Node& parent)
{
    Node* object = ObjectPoolManager::Instance().GetObject(kind, &parent);
    // Callers get a reference, so when the pool has nothing to give, the base class makes the
    // object.
    return object ? *object : BoardView::AddObject(kind, parent);
}

void BlockAnimation::Play(const BlockEffect& effect)
{
    auto& pools = ObjectPoolManager::Instance();
    // An effect without a pool of its own name is played as a burst.
    Node* object = pools.GetObject(pools.Contains(effect.name) ? effect.name : "Burst", &GetNode());
    auto* handler = object ? object->Find<EffectHandler>() : nullptr;
    if (!handler) return pools.ReturnObject(object);
    // Only x and y come from the effect; z stays, as it holds the depth.
    object->SetPosition({effect.position.XY(), object->Position().z});
    object->SetLocalRotation({});  // Its last flight may have turned it.
    object->SetLocalScale({Board().sizeX, Board().sizeX, 1});
    handler->PlayEffect(effect);
}

// Who leaves a level stops its effects where they are.
void BlockAnimation::Clear()
{
    // Gathered first, so that nothing is returned while the children are being walked.
    std::vector<Node*> playing;
    for (const auto& child : GetNode().Children())
        if (child->Find<EffectHandler>()) playing.push_back(child.get());
    for (Node* effect : playing) ObjectPoolManager::Instance().ReturnObject(effect);
}

const Coordinate& BlockAnimation::Board() const
{
    // Static, so that the returned reference stays valid.
    static const Coordinate plain;
    const auto* grid = Cells().Find<BlockGrid>();
    return grid ? *grid : plain;
}

Vector2 BlockAnimation::TrailStart() const
{
    if (movesLeft) return movesLeft->Position().XY();
    const Rectangle view = Camera::View();
    // Without a counter, trails start at the middle of the view's upper edge.
    return {view.Center().x, view.max.y};
}

void BlockAnimation::Shake(BoardShake kind, float delay)
{
    StartRoutine(CoShake(kind, delay));
}

Task<> BlockAnimation::CoShake(BoardShake kind, float delay)
{
    // The wait comes before the running shakes are ended, so they go on until this one really
    // starts.
    if (delay > 0) co_await Seconds(delay);
    for (const Tween& running : std::exchange(shakes, {})) running.Complete();  // All stand in their places again.
    const ShakeRow row = RowOf(kind);
    const auto shake = [&](Node& node, float strength) {
        shakes.push_back(quillow::Shake(node, strength, row.turnsPerSecond, row.seconds).SetEase(row.ease));
    };
    if (board) shake(*board, row.strength);
    if (row.hudStrength > 0)
        for (Node* node : hud) shake(*node, row.hudStrength);
}

}  // namespace quillow
