/*
 * Builds the animation that carries a collected icon to its slot. StartMissionFlight measures both
 * ends into a Trip, then calls the one function from the table that fits the flight. That function
 * fills the trip's sequence with overlapping moves, scalings and turns, at start times in seconds
 * from the beginning. The measuring comes first because some ways change the icon's scale or
 * rotation at once, while the tweens still refer to the original values.
 */
#include "play_page/MissionFlight.h"

#include "board/BlockKinds.h"
#include "engine/data/Random.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Path.h"
#include "engine/ui/Image.h"
#include "play_page/MissionIconHandler.h"
#include "ui/widgets/TweenFactory.h"

namespace quillow {
namespace {

// Falls away from the board, then gathers speed towards the slot.
const Curve swingCurve({{0, 0, 0, 1.2f}, {0.4f, 0.33f, 0.6f, 0.6f}, {1, 1, 1.6f, 0}});

// Straight above or below counts as left: equal x gives -1.
float SideOf(Vector3 from, Vector3 to)
{
    return to.x > from.x ? 1.0f : -1.0f;
}

struct Trip {
    MissionIconHandler& look;
    Node& icon;
    Vector3 from, to;   // In the world.
    Vector3 scale;      // At the start.
    float slotScale;    // At the end.
    float y, iconSize;  // Of the icon in its parent.
    float hop;
    Sequence all;

    // Relative to the scale at the start, not the current one, so Scale(1) brings the icon back to
    // its own size.
    Tween Scale(float factor, double seconds) const { return ScaleTo(icon, scale.XY() * factor, seconds); }
    // Counted in icon heights from the starting height, so calls don't add up: with y = 1 and
    // iconSize = 2, MoveY(-0.5) ends at 0 wherever the icon is by then.
    Tween MoveY(float icons, double seconds) const { return LocalMoveTo(icon, Axes::Y, y + icons * iconSize, seconds); }
    Tween Shrink(double seconds) const { return ScaleTo(icon, slotScale, seconds).SetEase(Ease::InSine); }
    Tween Fly(double seconds) const
    {
        // From (0, 0) to (3, 5) the points are (0, 0), (1, 5) and (3, 5). All have the slot's
        // depth.
        const Path path = Path::Bezier({from.x, from.y, to.z}, {from.x + SideOf(from, to), to.y, to.z}, to);
        return MoveTo(icon, path, seconds).SetEase(TweenCurve::normalMission);
    }
    void Jump(double at)
    {
        all.Insert(at, Scale(1.2f, 0.2).SetEase(Ease::OutSine)).Insert(at + 0.2, Scale(1, 0.15).SetEase(Ease::OutSine));
    }
    void FlyAt(double at)
    {
        // Growing ends at 0.32, shrinking starts at 0.48 and ends with the flight at 0.8, so the
        // two scalings never overlap.
        all.Insert(at, Scale(1.4f, 0.32).SetEase(Ease::OutSine)).Insert(at, Fly(0.8)).Insert(at + 0.48, Shrink(0.32));
    }
};

void Swing(Trip& trip)
{
    const auto [from, to] = std::pair(trip.from, trip.to);
    const float drop = looksRandom.Between(4.0f, 6.0f), side = 2 * SideOf(from, to);
    const Path path = Path::Bezier({from.x, from.y - drop, to.z}, {from.x + side, from.y - drop / 2, to.z}, to);
    // The icon has the slot's size at 0.64, shortly before it lands at 0.8.
    trip.all.Insert(0, MoveTo(trip.icon, path, 0.8).SetEase(swingCurve)).Insert(0, trip.Shrink(0.64));
}

void Rise(Trip& trip)
{
    // Doubled by 0.4, held until 0.6, then shrunk to land in the slot's size at 1.
    trip.all.Insert(0, trip.Scale(2, 0.4).SetEase(Ease::OutSine)).Insert(0.6, trip.Shrink(0.4)).Insert(0, trip.Fly(1));
}

void Hop(Trip& trip)
{
    trip.all.Insert(0, trip.MoveY(trip.hop, 0.2).SetEase(Ease::OutSine));
    trip.Jump(0);
    // The jump is over at 0.35, so the flight's own scaling can't collide with it.
    trip.FlyAt(0.5);
}

void FlyAsAirplane(Trip& trip)
{
    Node* airplane = trip.look.Wear("Airplane");
    if (auto* animator = FindIn<Animator>(airplane)) animator->Trigger("on");
    // Hides only the picture; the airplane hangs on the handler's node, which the tweens move.
    // Undress shows the picture again.
    trip.look.Icon().SetEnabled(false);
    trip.all.Insert(0, trip.MoveY(1, 0.2).SetEase(Ease::Linear));
    trip.Jump(0);
    trip.FlyAt(0.5);
}

void TurnInAir(Trip& trip)
{
    // Starts a quarter turn off and is upright by the time it has risen.
    trip.icon.SetLocalRotation({0, 0, 90});
    trip.all.Insert(0, trip.MoveY(1.2f, 0.2).SetEase(Ease::OutSine)).Insert(0, RotateTo(trip.icon, 0, 0.2));
    trip.Jump(0);
    trip.FlyAt(0.5);
}

// As it leaves, a marshmallow hums once more.
void Squeeze(Trip& trip)
{
    trip.look.Wear("AccordionMelody");
    const float tilt = looksRandom.Below(2) == 0 ? 10.0f : -10.0f;
    // Squashed at once to 0.3 of its size; the stretches below still multiply the full scale kept
    // in the trip.
    trip.icon.SetLocalScale({trip.scale.XY() * 0.3f, trip.scale.z});
    trip.icon.SetLocalRotation({0, 0, tilt});
    const auto stretch = [&](float x, float y, double seconds, Ease ease) {
        return ScaleTo(trip.icon, trip.scale.XY() * Vector2{x, y}, seconds).SetEase(ease);
    };
    // The four appended moves fill 0 to 0.6, the inserted stretches 0 to 0.45. A tilt of 10 swings
    // over to -5, then fades from 0.7 to 1.5, just as long as the flight that starts at 0.7.
    trip.all.Append(trip.MoveY(-0.5f, 0.15).SetEase(Ease::OutSine))
        .Append(trip.MoveY(-0.25f, 0.15).SetEase(Ease::InSine))
        .Append(trip.MoveY(-0.4f, 0.15).SetEase(Ease::Linear))
        .Append(trip.MoveY(-0.25f, 0.15).SetEase(Ease::Linear))
        .Insert(0, stretch(1.2f, 0.9f, 0.15, Ease::InSine))
        .Insert(0.15, stretch(0.95f, 1.1f, 0.1, Ease::OutSine))
        .Insert(0.25, stretch(1.1f, 0.95f, 0.1, Ease::Linear))
        .Insert(0.35, stretch(1, 1, 0.1, Ease::Linear))
        .Insert(0.15, RotateTo(trip.icon, -tilt / 2, 0.15).SetEase(Ease::OutSine))
        .Insert(0.7, RotateTo(trip.icon, 0, 0.8).SetEase(Ease::Linear));
    trip.FlyAt(0.7);
}

using Way = void (*)(Trip&);
// The order has to match the enum's values. Entry 0 holds no function, so a flight needs a way
// other than 0.
constexpr Way ways[] = {nullptr, Swing, Rise, Hop, TurnInAir, FlyAsAirplane, Squeeze};  // By IconWay.

}  // namespace

Sequence StartMissionFlight(MissionIconHandler& look, const Node& slotIcon, const IconFlight& flight)
{
    Node& icon = look.GetNode();
    // slotScale turns the slot's size in the world into a scale under the icon's parent: a slot of
    // 0.5 under a parent of 2 gives 0.25.
    Trip trip{.look = look,
              .icon = icon,
              .from = icon.Position(),
              .to = slotIcon.Position(),
              .scale = icon.LocalScale(),
              .slotScale = slotIcon.World().right.x / icon.Parent()->World().right.x,
              .y = icon.LocalPosition().y,
              .iconSize = look.Icon().GetNode().Rect()->Size().y,
              .hop = flight.hop,
              .all = {}};
    ways[size_t(flight.way)](trip);
    return trip.all;
}

}  // namespace quillow
