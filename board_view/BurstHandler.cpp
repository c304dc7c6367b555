/*
 * Runs one effect from a pooled object and hands the object back when it is over. PlayEffect looks
 * up the row, sets place, colour and the block to follow, and starts CoPlay, which may first wait
 * for an impact and then begins the steps one after another. Meanwhile LateUpdate keeps the object
 * on the block it follows. The object is used again for other effects, so PlayEffect has to set
 * anew what an earlier one left behind.
 */
#include <algorithm>

#include "board/BlockHandler.h"
#include "board/BoardView.h"
#include "board/Coordinate.h"
#include "board_view/AnimatedBlock.h"
#include "board_view/BlockAnimation.h"
#include "board_view/BlockPicture.h"
#include "board_view/BlockSound.h"
#include "board_view/EffectHandler.h"
#include "board_view/EffectKinds.h"
#include "engine/draw/Particles.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Component.h"
#include "engine/scene/Node.h"
#include "ui/pools/ObjectPoolManager.h"

namespace quillow {
namespace {

// Plays an effect step by step, as its row in EffectKinds.cpp says.
class BurstHandler : public Component, public EffectHandler {
public:
    void Describe(Fields& fields) override;
    void PlayEffect(const BlockEffect& effect) override;

private:
    void LateUpdate() override;
    void Place(EffectPlace place);
    static Task<> CoImpact(Handle<const AnimatedBlock> view);
    Task<> CoPlay(const EffectRow* row, const AnimatedBlock* view);
    void Begin(const EffectStep& step);

    Particles* particles = nullptr;
    Animator* animator = nullptr;  // Of those that move parts. The common burst stands in for what has no pool.
    Handle<const BlockHandler> followed;
};

const Registered<BurstHandler> registered("BurstHandler");

void BurstHandler::Describe(Fields& fields)
{
    fields.Optional("particles", particles);
    fields.Optional("animator", animator);
}

void BurstHandler::PlayEffect(const BlockEffect& effect)
{
    const EffectRow& row = EffectKinds::Get(effect);
    // An effect that needs a colour ends here for a block without one, before any routine has
    // started.
    if (row.needsColor && effect.info.blockColor == BlockColor::RANDOM)
        return ObjectPoolManager::Instance().ReturnObject(&GetNode());
    // This has to come before Place, which may mirror the scale that it finds.
    if (row.keepsSize) GetNode().SetLocalScale({1, 1, 1});
    // Set for effects that stay put as well, so that a reused object does not go on after its
    // former block.
    followed = row.place == EffectPlace::Follows ? effect.block : nullptr;
    Place(row.place);
    particles->tint = TintOf(effect.info.blockColor);
    particles->variant = int(effect.info.blockColor) - 1;
    // If the block's view is not an AnimatedBlock, the cast gives null and the effect starts at
    // once.
    const bool waits = row.awaitsImpact && effect.block;
    StartRoutine(
        CoPlay(&row, waits ? dynamic_cast<const AnimatedBlock*>(BlockPicture::ViewOf(*effect.block)) : nullptr));
}

void BurstHandler::Place(EffectPlace place)
{
    Node& node = GetNode();
    const auto* view = node.FindInParents<BlockAnimation>();
    const Node& cells = view->Cells();
    const Coordinate& board = view->Board();
    // Moves within the board are made in the space of the cells, then turned back into the world;
    // the depth stays that of the node.
    const Vector3 position = node.Position(), own = cells.ToLocal(position);
    const Vector3 first = board.PuzzleToWorld(0, float(board.height - 1));  // The upper left cell.
    if (place == EffectPlace::LeftOfRow) node.SetPosition({cells.ToWorld({first.x, own.y}).XY(), position.z});
    if (place == EffectPlace::TopOfColumn) node.SetPosition({cells.ToWorld({own.x, first.y}).XY(), position.z});
    // A KeepsInside effect is mirrored only if its column is 1 or less, so that it reaches to the
    // other side.
    if (place != EffectPlace::KeepsInside || board.WorldToPuzzle(own).x > 1) return;
    const Vector3 scale = node.LocalScale();
    node.SetLocalScale({-scale.x, scale.y, scale.z});
}

void BurstHandler::LateUpdate()
{
    if (followed) GetNode().SetPosition({followed->GetNode().Position().XY(), GetNode().Position().z});
}

// Goes on at the latest when the view is gone.
Task<> BurstHandler::CoImpact(Handle<const AnimatedBlock> view)
{
    // The view must still be there at this point. Only an impact after this count ends the wait,
    // not an earlier one.
    const int before = view->ImpactCount();
    while (view && view->IsRunning() && view->ImpactCount() == before) co_await NextFrame();
}

Task<> BurstHandler::CoPlay(const EffectRow* row, const AnimatedBlock* view)
{
    if (view) co_await CoImpact(view);
    Begin(row->start);
    for (const EffectStep& step : row->later) {
        // Each wait counts from the step before: steps with 0.2 and 0.3 seconds begin 0.2 and 0.5
        // seconds after the start. A step without a wait begins in the same frame as the one
        // before.
        if (const double seconds = step.after.Get(); seconds > 0) co_await Seconds(seconds);
        Begin(step);
    }
    // The rest is the least time after the last step; particles that still play, also those of
    // children, prolong it.
    co_await Seconds(row->rest.Get());
    while (std::ranges::any_of(GetNode().FindAllInChildren<Particles>(), &Particles::IsPlaying)) co_await NextFrame();
    // This must stay last, since the node may serve another effect from here on.
    ObjectPoolManager::Instance().ReturnObject(&GetNode());
}

void BurstHandler::Begin(const EffectStep& step)
{
    // A step may leave out its state, particles or pull, and what is left out goes on as it was.
    if (step.state && animator) animator->Play(step.state);
    if (step.particles.effect) {
        particles->SetEffect(step.particles.effect);
        particles->Play();
    }
    BlockSound::Play(step.sound, step.volume);
    if (step.pull.strength != 0)
        BlockPicture::Pull(GetNode().FindInParents<BlockAnimation>()->Cells(), GetNode().Position(), step.pull);
}

}  // namespace
}  // namespace quillow
