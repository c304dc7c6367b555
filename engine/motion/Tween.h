// Tweens: values that move by themselves, from where they are to where they are told.
//
//  MoveTo(block, {3, 4}, 0.3).SetEase(Ease::OutBack, 1.2f).SetId("swap").OnComplete([...] { ... });
//  co_await FadeTo(image, 0, 0.5);   // In a routine: goes on when the tween has ended, completed or killed.
//
// A tween plays from the next tween stage of a frame on. It reads its start value when it begins to move, dies
// quietly with its target or owner, and goes on while they are hidden. Where two move the same property, the one made
// later wins; the other lets go of it until its next round.
#pragma once
#include <limits>

#include "engine/motion/TweenState.h"
#include "engine/scene/Node.h"
#include "engine/scene/Routine.h"

namespace quillow {

class Path;

// Refers to a tween. Copies refer to the same one.
class Tween {
public:
    Tween() = default;  // None: never playing.

    // --- Settings, before it first moves
    Tween& SetEase(Ease ease, float strength = 0, float period = 0);  // See Easing.
    Tween& SetEase(Curve curve);
    Tween& SetDelay(double seconds);
    Tween& SetLoops(int count, Loop loop = Loop::Restart);  // Below 0: without end.
    Tween& SetId(TweenId id);
    Tween& SetTarget(const Tracked& object);
    Tween& SetOwner(const Tracked& object);
    Tween& InRealTime();  // Doesn't care about the time scale.
    Tween& Relative();    // The end value counts from the start.
    Tween& From();        // Jumps to the end value now, and moves to where it was.

    // --- Callbacks: a later one replaces the earlier
    Tween& OnStart(std::function<void()> callback);
    Tween& OnUpdate(std::function<void()> callback);  // After each of its steps.
    Tween& OnComplete(std::function<void()> callback);

    // --- While it plays
    bool IsPlaying() const { return state && !state->hasEnded; }  // Until it ends, also while it waits or is paused.
    Tween& Pause();
    Tween& Play();

    // Jumps to the end and runs what was to run on completion, also inside a sequence. Callbacks in between that were
    // not reached yet are dropped. One without end stops at the end of its round.
    void Complete(Callbacks callbacks = Callbacks::Run) const;
    void Kill() const;  // It stops where it stands and runs nothing.

protected:
    friend class Tweens;
    friend class Sequence;
    explicit Tween(std::shared_ptr<TweenState> state) : state(std::move(state)) {}
    std::shared_ptr<TweenState> state;
};

Task<> Finished(Tween tween, double longestSeconds = std::numeric_limits<double>::infinity());
inline Task<> operator co_await(Tween tween)
{
    return Finished(std::move(tween));
}

// All that play. An id also finds the tweens whose target or owner it is. Those in a sequence go with the sequence.
class Tweens {
public:
    static void Complete(const TweenId& id, Callbacks callbacks = Callbacks::Run);
    static void Kill(const TweenId& id);
    static bool IsPlaying(const TweenId& id);
    static void CompleteAll(Callbacks callbacks = Callbacks::Run);
    static void KillAll();
    static int Count();

    static void Step(double gameSeconds, double realSeconds);
    static void Reset();  // Kills all and frees what they held.
    static Tween Start(std::shared_ptr<TweenState> state);
};

// --- Places. A Vector2 leaves the depth alone, a Vector3 sets it.
enum class Axes : uint8_t { X = 1, Y = 2, Z = 4, XY = 3, All = 7 };

Tween MoveTo(Node& node, Vector2 world, double seconds);
Tween MoveTo(Node& node, Axes axis, float world, double seconds);
Tween LocalMoveTo(Node& node, Vector2 position, double seconds);
Tween LocalMoveTo(Node& node, Axes axis, float position, double seconds);
Tween AnchoredMoveTo(Node& node, Vector2 position, double seconds);
Tween AnchoredMoveTo(Node& node, Axes axis, float position, double seconds);
Tween SizeTo(Node& node, Vector2 sizeDelta, double seconds);
template <std::same_as<Vector3> Point>  // So that {x, y} means a Vector2.
Tween MoveTo(Node& node, Point world, double seconds);
template <std::same_as<Vector3> Point>
Tween LocalMoveTo(Node& node, Point position, double seconds);

Tween MoveTo(Node& node, Path path, double seconds);  // See engine/motion/Path.h.
Tween LocalMoveTo(Node& node, Path path, double seconds);
Tween JumpTo(Node& node, Vector2 world, float height, int jumps, double seconds);
// A shaken object ends where it stood. `turnsPerSecond` says how often it changes its direction.
Tween Shake(Node& node, float strength, double turnsPerSecond, double seconds);

// --- Scale and rotation
enum class Turn { AsTold, Shortest };  // 720 turns twice, or not at all.

Tween ScaleTo(Node& node, float scale, double seconds);  // Depth too.
Tween ScaleTo(Node& node, Vector2 scale, double seconds);
Tween ScaleTo(Node& node, Axes axis, float scale, double seconds);
Tween ScaleTo(Node& node, Vector3 scale, double seconds);
Tween RotateTo(Node& node, float degrees, double seconds, Turn turn = Turn::AsTold);  // Counter-clockwise.
Tween RotateTo(Node& node, Axes axis, float degrees, double seconds, Turn turn = Turn::AsTold);

// Volumes, sliders and numbers of labels: see engine/ui/ValueTweens.h.
//
// --- Any value: a number, a vector or a colour. SetOwner makes sure that getter and setter don't outlive what they
// use.
template <class Getter, class Setter, class T>
Tween TweenValue(Getter getter, Setter setter, T to, double seconds)
{
    auto state = std::make_shared<AccessTween<Getter, Setter>>(std::move(getter), std::move(setter));
    state->to = ToNumbers(std::decay_t<std::invoke_result_t<Getter>>(to));
    state->duration = seconds;
    return Tweens::Start(std::move(state));
}

// `TweenField(slider, slider.value, 1.0f, 0.3)`: a field of an object that may go away meanwhile.
template <std::derived_from<Tracked> Object, class T>
Tween TweenField(Object& object, T& field, std::type_identity_t<T> to, double seconds,
                 uint8_t axes = ValueTween::allAxes)
{
    const auto get = [&field] { return field; };
    const auto set = [&field](T value) { field = value; };
    auto state = std::make_shared<AccessTween<decltype(get), decltype(set)>>(get, set);
    state->to = ToNumbers(to);
    state->duration = seconds;
    state->target = &object;
    state->property = {&field};
    state->axes = axes;
    return Tweens::Start(std::move(state));
}

// Of anything with a `color`, or with an `alpha` of its own.
template <class T>
Tween FadeTo(T& object, float alpha, double seconds)
{
    if constexpr (requires { object.alpha; })
        return TweenField(object, object.alpha, alpha, seconds);
    else
        return TweenField(object, object.color, Color{0, 0, 0, alpha}, seconds, 8);
}
template <class T>
Tween ColorTo(T& object, Color color, double seconds)
{
    return TweenField(object, object.color, color, seconds);
}

}  // namespace quillow
