// What runs behind a `Tween`. Game code writes tweens with engine/motion/Tween.h and never names these classes.
#pragma once
#include <array>
#include <functional>
#include <limits>
#include <memory>
#include <string>
#include <type_traits>

#include "engine/data/Handle.h"
#include "engine/data/Vector.h"
#include "engine/motion/Ease.h"

namespace quillow {

// What a tween goes by: a text, a number or an object.
struct TweenId {
    TweenId() = default;
    TweenId(const char* text) : text(text) {}
    TweenId(std::string text) : text(std::move(text)) {}
    TweenId(int number) : number(number) {}
    TweenId(const Tracked& object) : number(object.InstanceId()), object(&object) {}
    // An object goes by its identity number too.
    bool operator==(const TweenId& other) const { return number == other.number && text == other.text; }

    std::string text;
    int number = 0;
    const Tracked* object = nullptr;
};

enum class Loop {
    Restart,      // Each round from the start.
    Yoyo,         // To and fro.
    Incremental,  // Each round goes on from where the last one ended.
};
enum class Callbacks { Run, Skip };

class TweenState {
public:
    virtual ~TweenState() = default;

    // Which callbacks run when time moves: all; those of what is completed; none.
    enum class Passing { Play, Jump, Silent };

    void Advance(double seconds);
    void GoTo(double time, Passing passing);  // Counts from the end of the delay.
    void Rewind();                            // To before its start.
    void Complete(Callbacks callbacks);
    virtual void End();      // Nothing of it runs from here on.
    virtual void Release();  // Frees what it holds. Only while none of its callbacks can be running.

    double Length() const { return endless ? std::numeric_limits<double>::infinity() : duration * rounds; }
    bool IsAtEnd() const { return now >= Length(); }
    bool IsMoving() const { return !hasEnded && now >= 0 && !IsAtEnd(); }
    bool Matches(const TweenId& wanted) const;

    Easing easing;
    double duration = 0, delay = 0;  // Seconds of one round.
    int rounds = 1;
    bool endless = false;
    Loop loop = Loop::Restart;
    TweenId id;
    Handle<const Tracked> target, owner;  // It dies quietly with either.
    std::function<void()> onStart, onUpdate, onComplete;

    bool inRealTime = false;
    bool isPaused = false;
    bool isNested = false;  // Moved by the sequence that it belongs to.
    bool isRelative = false;
    bool hasEnded = false;

    virtual void SwapEnds() {}  // See Tween::From.

protected:
    virtual void ReadStart() {}   // Before it first shows anything.
    virtual void StartRound() {}  // Each time that it starts to move from its beginning.
    // The part of a round, 0 to 1. `lap` counts the rounds of Loop::Incremental.
    virtual void Show(double part, int lap, Passing passing) = 0;

private:
    bool IsOrphan() const { return (target.IsSet() && !target) || (owner.IsSet() && !owner); }
    void ShowRound(double part, Passing passing);

    double elapsed = 0;  // With the delay.
    double now = -1;     // Since the end of the delay; negative before.
    int round = 0;
    bool knowsStart = false;
};

// Any value that can be tweened, as up to four numbers.
using TweenNumbers = std::array<float, 4>;

template <class T>
TweenNumbers ToNumbers(const T& value)
{
    if constexpr (std::is_arithmetic_v<T>)
        return {float(value)};
    else if constexpr (std::is_same_v<T, Vector2>)
        return {value.x, value.y};
    else if constexpr (std::is_same_v<T, Vector3>)
        return {value.x, value.y, value.z};
    else
        return {value.r, value.g, value.b, value.a};
}

template <class T>
T FromNumbers(const TweenNumbers& n)
{
    if constexpr (std::is_integral_v<T>)
        return T(std::lround(n[0]));
    else if constexpr (std::is_arithmetic_v<T>)
        return T(n[0]);
    else if constexpr (std::is_same_v<T, Vector2>)
        return {n[0], n[1]};
    else if constexpr (std::is_same_v<T, Vector3>)
        return {n[0], n[1], n[2]};
    else
        return {n[0], n[1], n[2], n[3]};
}

// The way that a value takes when it is not the straight one.
class TweenRoute {
public:
    virtual ~TweenRoute() = default;
    virtual void Begin(Vector3 /*from*/, Vector3 /*to*/) {}
    virtual Vector3 At(float part) const = 0;
};

// Moves one value. The derived class knows how to read and write it.
class ValueTween : public TweenState {
public:
    // What is moved, so that the later of two tweens wins. Two tweens of different axes don't meet.
    struct Property {
        const void* place = nullptr;  // None: nobody else can move it.
        int index = 0;
        bool operator==(const Property&) const = default;
    };
    static constexpr uint8_t allAxes = 15;

    void SwapEnds() override;
    void Release() override;

    Property property;
    uint8_t axes = allAxes;  // One bit for each number that it moves.
    TweenNumbers to{};
    std::unique_ptr<TweenRoute> route;
    bool takesShortestTurn = false;

protected:
    virtual TweenNumbers Read() const = 0;
    virtual void Write(const TweenNumbers& value) = 0;

private:
    void ReadStart() override;
    void StartRound() override;
    void Show(double part, int lap, Passing passing) override;
    TweenNumbers ValueAt(float part, int lap) const;

    TweenNumbers from{};
    uint8_t ownedAxes = 0;  // Those that no later tween has taken over.
    bool isListed = false;
    const unsigned number = ++lastNumber;  // The later tween has the higher one.
    static inline unsigned lastNumber = 0;
};

// A value behind a getter and a setter, both kept in place.
template <class Getter, class Setter>
class AccessTween final : public ValueTween {
public:
    using T = std::decay_t<std::invoke_result_t<Getter>>;
    AccessTween(Getter getter, Setter setter) : getter(std::move(getter)), setter(std::move(setter)) {}

private:
    TweenNumbers Read() const override { return ToNumbers(getter()); }
    void Write(const TweenNumbers& value) override { setter(FromNumbers<T>(value)); }
    Getter getter;
    Setter setter;
};

}  // namespace quillow
