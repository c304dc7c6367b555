// The tweens of what every scene object has: its place, size, scale and rotation.
#include "engine/motion/Path.h"
#include "engine/motion/Tween.h"

namespace quillow {
namespace {

// A getter and a setter by which one tween class serves all these properties. Those with two
// numbers are widened to a Vector3 when read and cut to x and y when written.
struct NodeProperty {
    int index;  // Two of the same index move the same thing.
    Vector3 (*get)(const Node&);
    void (*set)(Node&, Vector3);
};

// World, local and anchored position share index 0: they use different coordinates, but all of
// them move the object.
constexpr NodeProperty worldPosition{0, [](const Node& node) { return node.Position(); },
                                     [](Node& node, Vector3 value) { node.SetPosition(value); }};
constexpr NodeProperty localPosition{0, [](const Node& node) { return node.LocalPosition(); },
                                     [](Node& node, Vector3 value) { node.SetLocalPosition(value); }};
// Needs a node with a rectangle, as both functions use it without asking. The same holds for
// sizeDelta.
constexpr NodeProperty anchoredPosition{
    0, [](const Node& node) { return Vector3(node.Rect()->AnchoredPosition()); },
    [](Node& node, Vector3 value) { node.Rect()->SetAnchoredPosition(value.XY()); }};
constexpr NodeProperty rotation{1, [](const Node& node) { return node.LocalRotation(); },
                                [](Node& node, Vector3 value) { node.SetLocalRotation(value); }};
constexpr NodeProperty scale{2, [](const Node& node) { return node.LocalScale(); },
                             [](Node& node, Vector3 value) { node.SetLocalScale(value); }};
constexpr NodeProperty sizeDelta{3, [](const Node& node) { return Vector3(node.Rect()->SizeDelta()); },
                                 [](Node& node, Vector3 value) { node.Rect()->SetSizeDelta(value.XY()); }};

// Translates between the vector of a property and the numbers in which ValueTween reckons.
class NodeTween final : public ValueTween {
public:
    NodeTween(Node& node, const NodeProperty& access) : node(node), access(access) {}

private:
    TweenNumbers Read() const override { return ToNumbers(access.get(node)); }
    void Write(const TweenNumbers& value) override { access.set(node, FromNumbers<Vector3>(value)); }
    Node& node;
    // Kept by reference, so it has to be one of the constants above, which outlive every tween.
    const NodeProperty& access;
};

// Fills in a tween without starting it, so that a caller can still add a route or the kind of turn
// before Tweens::Start receives it.
std::shared_ptr<NodeTween> Make(Node& node, const NodeProperty& access, Axes axes, Vector3 to, double seconds)
{
    auto state = std::make_shared<NodeTween>(node, access);
    state->target = node;
    // The address of the node together with the index tells what is being moved; scaling and
    // moving the same node therefore differ.
    state->property = {&node, access.index};
    state->axes = uint8_t(axes);
    state->to = ToNumbers(to);
    state->duration = seconds;
    return state;
}

Tween Start(Node& node, const NodeProperty& access, Axes axes, Vector3 to, double seconds)
{
    return Tweens::Start(Make(node, access, axes, to, seconds));
}

template <class Route>
Tween Start(Node& node, const NodeProperty& access, Axes axes, Vector3 to, double seconds, Route route)
{
    auto state = Make(node, access, axes, to, seconds);
    // The tween owns its route, and has it before it starts.
    state->route = std::make_unique<Route>(std::move(route));
    return Tweens::Start(std::move(state));
}

// Fills all three numbers, so that a target for one axis is found whichever axis was chosen, with
// no need to turn the axis into an index.
Vector3 AllAxes(float value)
{
    return {value, value, value};
}

}  // namespace

Tween MoveTo(Node& node, Vector2 world, double seconds)
{
    return Start(node, worldPosition, Axes::XY, world, seconds);
}

Tween MoveTo(Node& node, Axes axis, float world, double seconds)
{
    return Start(node, worldPosition, axis, AllAxes(world), seconds);
}

// Takes a real Vector3 and nothing that merely converts to one. A braced list cannot be deduced as
// Point, so a call with {1, 2} is not torn between this and the Vector2 form.
template <std::same_as<Vector3> Point>
Tween MoveTo(Node& node, Point world, double seconds)
{
    return Start(node, worldPosition, Axes::All, world, seconds);
}
// The body stands in this source file, so the one permitted form is instantiated here for callers
// elsewhere.
template Tween MoveTo(Node&, Vector3, double);

Tween LocalMoveTo(Node& node, Vector2 position, double seconds)
{
    return Start(node, localPosition, Axes::XY, position, seconds);
}

Tween LocalMoveTo(Node& node, Axes axis, float position, double seconds)
{
    return Start(node, localPosition, axis, AllAxes(position), seconds);
}

// A template for the same reason as MoveTo with a Vector3.
template <std::same_as<Vector3> Point>
Tween LocalMoveTo(Node& node, Point position, double seconds)
{
    return Start(node, localPosition, Axes::All, position, seconds);
}
template Tween LocalMoveTo(Node&, Vector3, double);

Tween AnchoredMoveTo(Node& node, Vector2 position, double seconds)
{
    return Start(node, anchoredPosition, Axes::XY, position, seconds);
}

Tween AnchoredMoveTo(Node& node, Axes axis, float position, double seconds)
{
    return Start(node, anchoredPosition, axis, AllAxes(position), seconds);
}

Tween MoveTo(Node& node, Path path, double seconds)
{
    // The target stays empty because a Path ignores it and ends at its own last point. All axes
    // take part, as its points have a z too.
    return Start(node, worldPosition, Axes::All, {}, seconds, std::move(path));
}

Tween LocalMoveTo(Node& node, Path path, double seconds)
{
    return Start(node, localPosition, Axes::All, {}, seconds, std::move(path));
}

Tween JumpTo(Node& node, Vector2 world, float height, int jumps, double seconds)
{
    // Unlike a Path, the jump needs the target: its arcs are laid over the straight way there.
    return Start(node, worldPosition, Axes::XY, world, seconds, JumpRoute(height, jumps));
}

Tween Shake(Node& node, float strength, double turnsPerSecond, double seconds)
{
    // Fractions are cut off: 10 turns per second for 0.35 seconds give 3. At least two remain, so
    // that even a very short shake goes to both sides.
    const int turns = std::max(2, int(turnsPerSecond * seconds));
    // The place is local, so a parent that moves meanwhile carries the shake along. No target is
    // given, since the route returns to its start.
    return Start(node, localPosition, Axes::XY, {}, seconds, ShakeRoute(strength, turns));
}

Tween SizeTo(Node& node, Vector2 size, double seconds)
{
    return Start(node, sizeDelta, Axes::XY, size, seconds);
}

Tween ScaleTo(Node& node, float value, double seconds)
{
    return Start(node, scale, Axes::All, AllAxes(value), seconds);
}

Tween ScaleTo(Node& node, Vector2 value, double seconds)
{
    return Start(node, scale, Axes::XY, value, seconds);
}

Tween ScaleTo(Node& node, Axes axis, float value, double seconds)
{
    return Start(node, scale, axis, AllAxes(value), seconds);
}

Tween ScaleTo(Node& node, Vector3 value, double seconds)
{
    return Start(node, scale, Axes::All, value, seconds);
}

Tween RotateTo(Node& node, float degrees, double seconds, Turn turn)
{
    return RotateTo(node, Axes::Z, degrees, seconds, turn);
}

Tween RotateTo(Node& node, Axes axis, float degrees, double seconds, Turn turn)
{
    // Built with Make and not with Start, because the kind of turn must be set before the tween is
    // started.
    auto state = Make(node, rotation, axis, AllAxes(degrees), seconds);
    state->takesShortestTurn = turn == Turn::Shortest;
    return Tweens::Start(std::move(state));
}

}  // namespace quillow
