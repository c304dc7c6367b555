// Effects that travel to a place or are aimed at one.
#include "board/BoardView.h"
#include "board/Coordinate.h"
#include "board/DudeDadovConstant.h"
#include "board/LayerHandler.h"
#include "board_view/BlockAnimation.h"
#include "board_view/BlockSound.h"
#include "board_view/EffectHandler.h"
#include "engine/data/Random.h"
#include "engine/draw/Particles.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Path.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/Node.h"
#include "ui/pools/ObjectPoolManager.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

// Moves a picture, ends with particles, and goes back to its pool.
class Flight : public Component, public EffectHandler {
public:
    void Describe(Fields& fields) override
    {
        fields.Optional("picture", picture);
        fields.Optional("particles", particles);
    }
    void PlayEffect(const BlockEffect& effect) override
    {
        // The object is used again and again, and Arrive has disabled the picture at the end of an
        // earlier flight.
        if (picture) picture->SetEnabled(true);
        StartRoutine(CoFly(effect));
    }

protected:
    // Takes the effect by value, as the routine goes on over many frames, when the caller's
    // reference may be gone. Each version has Return as its last step, since the object belongs to
    // the pool from then on.
    virtual Task<> CoFly(BlockEffect effect) = 0;
    float CellSize() const  // In the world.
    {
        // Measured at the parent, as flights change the scale of their own node: MoveBubbleHandler
        // has shrunk its node to a fifth when it asks. A BlockAnimation must be among the parents.
        return Length(GetNode().Parent()->World().up) * GetNode().FindInParents<BlockAnimation>()->Board().sizeX;
    }

    void Arrive()  // The picture goes; what it has left behind ends by itself.
    {
        // Only for flights that have a picture, which Describe leaves optional. Callers wait a
        // little between this and Return, so that trails and particles have time to end.
        picture->SetEnabled(false);
        for (Particles* trail : picture->GetNode().FindAllInChildren<Particles>()) trail->Stop();
        if (particles) particles->Play();
    }
    void Return() { ObjectPoolManager::Instance().ReturnObject(&GetNode()); }

    SpriteRenderer* picture = nullptr;
    Particles* particles = nullptr;
};

// A bubble on its way to the cell that it will cover: in an arc when it comes from afar.
class MoveBubbleHandler : public Flight {
    static constexpr float leastArc = 0.5f;  // Seconds.

    Task<> CoFly(BlockEffect effect) override
    {
        Node& node = GetNode();
        const float size = node.LocalScale().x;
        // A flight of exactly 0.5 seconds takes the arc already; a shorter one goes straight and
        // overshoots its cell a little.
        if (effect.seconds < leastArc) {
            MoveTo(node, effect.target.XY(), effect.seconds).SetEase(Ease::OutBack, 1.2f);
        } else {
            // Lifted before Arc is given the position, so that the curve starts from the raised
            // place. The size was read before the scale drops to a fifth, and the bubble grows
            // back to it on the way.
            node.SetLocalPosition(node.LocalPosition() + Vector3{0, LayerHandler::makerHeight * size});
            node.SetLocalScale({size * 0.2f, size * 0.2f, 1});
            ScaleTo(node, Vector2{size, size}, effect.seconds);
            MoveTo(node, Arc(node.Position(), {effect.target.XY(), node.Position().z}), effect.seconds)
                .SetEase(Ease::Linear);
        }
        co_await Seconds(effect.seconds);
        Arrive();
        BlockSound::Play(BlockBlocker::FIX_NOLIFE_AROUND_SPAWNLAYER, 1);
        co_await Seconds(1);
        Return();
    }
    Path Arc(Vector3 from, Vector3 to) const
    {
        const float reach = 2 * CellSize();
        // The middle point lies two cells short of the target sideways and two cells from the
        // start in height. With cells of 1, from (0, 0) to (5, -3) it is (3, -2). Straight down to
        // (0, -5) it is (2, -2), so the way bends even then.
        const float x = to.x > from.x ? reach : -reach, y = to.y > from.y ? reach : -reach;
        return Path::Bezier({from.XY(), to.z}, {to.x - x, from.y + y, to.z}, to);
    }
};
const Registered<MoveBubbleHandler> moveBubble("MoveBubbleHandler");

// A chocoball thrown out of its box: it waits until the box has opened.
class MoveChocoballHandler : public Flight {
    static constexpr float jumpSeconds = 0.85f, jumpHeight = 3;

    Task<> CoFly(BlockEffect effect) override
    {
        Node& node = GetNode();
        const float size = node.LocalScale().x;
        const float turn = effect.target.x > node.Position().x ? -360 : 360;  // As a ball rolls.
        // PlayEffect has shown the picture, but the ball must not be seen while its box is still
        // closed.
        picture->SetEnabled(false);
        node.SetLocalScale({size * 0.7f, size * 0.7f, 1});
        // The jump takes the last 0.85 seconds of the whole time: with 1.2 seconds the ball stays
        // hidden for 0.35 and still lands on time.
        co_await Seconds(effect.seconds - jumpSeconds);
        picture->SetEnabled(true);
        JumpTo(node, effect.target.XY(), jumpHeight * CellSize(), 1, jumpSeconds).SetEase(Ease::Linear);
        RotateTo(node, turn, jumpSeconds).SetEase(Ease::InQuad);
        // Runs beside the jump and the turn. Its two halves of 0.425 seconds fill the jump: the
        // ball is largest at the middle, as if nearer to the player, and lands a little smaller.
        Sequence()
            .Append(ScaleTo(node, Vector2{size * 1.1f, size * 1.1f}, jumpSeconds / 2))
            .Append(ScaleTo(node, Vector2{size * 0.9f, size * 0.9f}, jumpSeconds / 2).SetEase(Ease::Linear));
        co_await Seconds(jumpSeconds);
        BlockSound::Play(BlockBlocker::FIX_NOLIFE_AROUND_SPAWNPIECE, 1);
        Arrive();
        co_await Seconds(0.5);
        Return();
    }
};
const Registered<MoveChocoballHandler> moveChocoball("MoveChocoballHandler");

// A fish that was frozen in an ice pop swims off in one of eight directions.
class IcePopFishHandler : public Flight {
    Task<> CoFly(BlockEffect) override
    {
        Node& fish = picture->GetNode();
        // From 0 to 315 degrees. The whole object turns and the fish swims along its local up, so
        // 90 makes it swim to the left.
        const float way = 45 * float(looksRandom.Below(8));
        GetNode().SetLocalRotation({0, 0, way});
        fish.SetLocalRotation({0, 0, -way});  // It goes on looking at the player.
        fish.SetLocalPosition({});
        // The last use has faded it to 0 and left it 3 units away, so both are set back.
        picture->color.a = 1;
        LocalMoveTo(fish, Vector2{0, 3}, 1).SetEase(Ease::OutSine);
        // Half a second of delay and half a second of fading end together with the swim.
        FadeTo(*picture, 0, 0.5).SetEase(Ease::Linear).SetDelay(0.5);
        co_await Seconds(1);
        Return();
    }
};
const Registered<IcePopFishHandler> icePopFish("IcePopFishHandler");

// The ray from a POP item to a block that it takes.
class CubeBeamHandler : public Flight {
    static constexpr float width = 0.5f;  // In cells.
    static constexpr float faintest = 0.12f;

    Task<> CoFly(BlockEffect effect) override
    {
        const Timing& timing = GetTiming();
        // Taken before the node turns, as its local axes point elsewhere afterwards.
        const Vector2 way = GetNode().ToLocal(effect.target).XY();
        SetLength(0);
        picture->color = TintOf(effect.info.blockColor);
        // From here on the local x axis points at the block, so the ray only has to grow along x.
        // A way of (0, 2) gives 90 degrees and a length of 2.
        GetNode().SetLocalRotation({0, 0, std::atan2(way.y, way.x) / radiansPerDegree});
        co_await Seconds(effect.delay);
        TweenValue([this] { return length; }, [this](float value) { SetLength(value); }, Length(way),
                   timing.cubeBeamWaitingTime)
            .SetOwner(*this);
        co_await Seconds(timing.cubeBeamWaitingTime);
        if (particles) particles->Play();
        // Delay, growth and rest add up to cubeStateCrashWaitingTime, so rays with different
        // delays end at the same moment. With 1 second in all, 0.3 for the growth and a delay of
        // 0.2, the rest is 0.5.
        const float rest = timing.cubeStateCrashWaitingTime - timing.cubeBeamWaitingTime - effect.delay;
        FadeTo(*picture, faintest, rest).SetEase(Ease::OutCubic);
        co_await Seconds(rest);
        Return();
    }
    void SetLength(float value)
    {
        // Kept, as the tween reads its start from it. The picture's center goes to half the
        // length, so that its near end stays on the item: a length of 4 covers 0 to 4, with the
        // particles at 4.
        length = value;
        picture->SetSize({length, width});
        picture->GetNode().SetLocalPosition({length / 2, 0});
        if (particles) particles->GetNode().SetLocalPosition({length, 0});
    }

    float length = 0;
};
const Registered<CubeBeamHandler> cubeBeam("CubeBeamHandler");

// A move that is left flies to the block that becomes a rocket.
class BonusTrailHandler : public Flight {
    Task<> CoFly(BlockEffect effect) override
    {
        Node& node = GetNode();
        // Starts at the number of moves left on the screen, but keeps its own depth.
        node.SetPosition({node.FindInParents<BlockAnimation>()->TrailStart(), node.Position().z});
        MoveTo(node, effect.target.XY(), effect.seconds);
        co_await Seconds(effect.seconds);
        Arrive();
        co_await Seconds(0.5);
        Return();
    }
};
const Registered<BonusTrailHandler> bonusTrail("BonusTrailHandler");

// The same on a curve that is another one each time.
class BonusTimeHandler : public Flight {
    Task<> CoFly(BlockEffect effect) override
    {
        Node& node = GetNode();
        const Vector3 from = effect.position, to = effect.target;
        const Vector3 middle{(from.x + to.x) / 2 + looksRandom.Between(-2.0f, 2.0f), (from.y + to.y) / 2, from.z};
        SoundHelper::Play("remain_move_start");
        // Arrives 0.2 seconds before it goes back to the pool: 0.8 seconds leave 0.6 for the way.
        // The limit keeps a time below 0.2 from turning negative.
        MoveTo(node, Path::Smooth({middle, to}), std::max(effect.seconds - 0.2f, 0.0f)).SetEase(Ease::InOutSine);
        if (particles) particles->Play();
        co_await Seconds(effect.seconds);
        Return();
    }
};
const Registered<BonusTimeHandler> bonusTime("BonusTimeHandler");

// A cloud grows out of the one beside it.
class CloudCreateHandler : public Flight {
    Task<> CoFly(BlockEffect effect) override
    {
        const Timing& timing = GetTiming();
        Node& cloud = picture->GetNode();
        BlockSound::Play(BlockBlocker::FIX_AROUND_VIRUS);
        // Starts on the cell of the older cloud and slides home to (0, 0) while it grows to full
        // size.
        cloud.SetLocalPosition(SideOf(effect.direction));
        cloud.SetLocalScale({0.6f, 0.6f, 1});
        LocalMoveTo(cloud, Vector2{}, timing.cloudSetDuration).SetEase(Ease::OutBack);
        ScaleTo(cloud, Vector2{1, 1}, timing.cloudSetDuration);
        co_await Seconds(timing.cloudCreateWaitingTime);
        Return();
    }
    static Vector3 SideOf(CloudDirectionType side)
    {
        switch (side) {
            case CloudDirectionType::DOWN:
                return {0, -1};
            case CloudDirectionType::UP:
                return {0, 1};
            case CloudDirectionType::LEFT:
                return {-1, 0};
            case CloudDirectionType::RIGHT:
                return {1, 0};
            case CloudDirectionType::NONE:
                break;
        }
        // Without a direction the cloud grows in its own cell.
        return {};
    }
};
const Registered<CloudCreateHandler> cloudCreate("CloudCreateHandler");

}  // namespace
}  // namespace quillow
