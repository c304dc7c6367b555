/*
 * Turns passing time into rounds, callbacks and written values. Advance takes off the delay and
 * calls GoTo, which finds the round and has ShowRound pass the part of it to the virtual Show;
 * ValueTween eases that part, mixes start and end and writes the result. Tweens of the same
 * property meet in `movers`, where StartRound settles who owns which axis. Release must take a
 * tween out of there before it is destroyed, as the map holds plain pointers.
 */
#include "engine/motion/TweenState.h"

#include <unordered_map>
#include <utility>

#include "engine/scene/Routine.h"

namespace quillow {
namespace {

// The started tweens of each object's properties.
std::unordered_multimap<const void*, ValueTween*> movers;

}  // namespace

void TweenState::Advance(double seconds)
{
    if (isPaused) return;
    elapsed += seconds;
    if (elapsed > delay - timeTolerance) GoTo(elapsed - delay, Passing::Play);
}

// A callback may end, complete or restart anything, this tween included: `now` tells whether it still stands here.
void TweenState::GoTo(double time, Passing passing)
{
    if (hasEnded) return;
    if (IsOrphan()) return End();
    const double end = Length();
    // Sums of frame times may just miss the end, so a near miss snaps to it and the comparisons
    // below can be exact.
    time = time > end - timeTolerance ? end : std::max(time, 0.0);
    const double before = std::exchange(now, time);
    const auto call = [&](const std::function<void()>& callback) {
        if (callback) RunSafely(callback);
        return !hasEnded && now == time;
    };

    if (before < 0) {
        round = 0;
        // Only once, even after a Rewind: a second ReadStart would add a relative offset to `to`
        // again.
        if (!knowsStart) ReadStart();
        knowsStart = true;
        StartRound();
        if (passing == Passing::Play && !call(onStart)) return;
    }
    const double last = endless && duration > 0 ? std::numeric_limits<int>::max() : rounds - 1;
    // With rounds of 0.5 s and three of them, 1.1 s falls in round 2. At 1.5 s the division gives
    // 3, which `last` holds at 2, so that the part becomes 1 and not 0 of a fourth round.
    const int newRound = int(duration > 0 ? std::min((time + timeTolerance) / duration, last) : last);
    // A long frame may pass several rounds; each is shown to its end before the next starts. Yoyo
    // needs no way back to 0, as its next round begins where this one ended.
    while (passing == Passing::Play && round < newRound) {
        ShowRound(1, passing);
        if (hasEnded || now != time) return;
        if (loop != Loop::Yoyo) ShowRound(0, Passing::Silent);
        ++round;
        StartRound();
    }
    round = newRound;
    ShowRound(duration > 0 ? std::clamp(time / duration - round, 0.0, 1.0) : 1, passing);
    if (hasEnded || now != time) return;
    if (passing == Passing::Play && !call(onUpdate)) return;

    if (before >= end || time < end) return;
    // Set before `onComplete`, which thus finds the tween no longer playing. A nested one stays
    // open, since Rewind refuses what has ended.
    if (!isNested) hasEnded = true;
    if (passing != Passing::Silent && onComplete) RunSafely(onComplete);
}

void TweenState::ShowRound(double part, Passing passing)
{
    const bool isOnWayBack = loop == Loop::Yoyo && round % 2;
    const int lap = loop == Loop::Incremental ? round : 0;
    RunSafely([&] { Show(isOnWayBack ? 1 - part : part, lap, passing); });  // Who waits for its end gets there.
}

void TweenState::Rewind()
{
    if (now < 0 || hasEnded) return;
    if (IsOrphan()) return End();
    round = 0;
    now = 0;
    ShowRound(0, Passing::Silent);
    now = -1;
}

void TweenState::Complete(Callbacks callbacks)
{
    if (hasEnded) return;
    if (endless) {  // Its end is that of the round which it is in.
        endless = false;
        rounds = round + 1;
    }
    GoTo(Length(), callbacks == Callbacks::Run ? Passing::Jump : Passing::Silent);
    // GoTo leaves a nested tween open, so it is closed here.
    hasEnded = true;
}

void TweenState::End()
{
    hasEnded = true;
}

void TweenState::Release()
{
    // Also breaks the cycle of a callback that captured its own `Tween`.
    onStart = onUpdate = onComplete = nullptr;
}

bool TweenState::Matches(const TweenId& wanted) const
{
    // Tweens without an id all equal an empty `TweenId`, which therefore finds none.
    if (id == wanted && !(id == TweenId())) return true;
    return wanted.object && (target.Get() == wanted.object || owner.Get() == wanted.object);
}

void ValueTween::ReadStart()
{
    from = Read();
    if (isRelative)
        for (size_t i = 0; i < to.size(); ++i) to[i] += from[i];
    // From 350 to 10, the difference rounds to one full turn: `to` becomes 370 and the way is 20
    // degrees.
    if (takesShortestTurn)
        for (size_t i = 0; i < to.size(); ++i) to[i] += 360 * std::round((from[i] - to[i]) / 360);
    if (route) route->Begin(FromNumbers<Vector3>(from), FromNumbers<Vector3>(to));
}

// Takes the property over from older tweens and leaves it to newer ones, axis by axis.
void ValueTween::StartRound()
{
    // Claims all its axes anew each round. If an older tween moves X and Y (3) and this one X (1),
    // the older keeps 2.
    ownedAxes = axes;
    if (!property.place) return;
    const auto [first, last] = movers.equal_range(property.place);
    for (auto i = first; i != last; ++i) {
        ValueTween& other = *i->second;
        if (&other == this || !(other.property == property) || !other.IsMoving()) continue;
        if (other.number < number)
            other.ownedAxes &= ~axes;
        else
            ownedAxes &= ~other.ownedAxes;
    }
    // After the loop, because an insertion may rehash the map and invalidate its iterators.
    if (!isListed) movers.emplace(property.place, this);
    isListed = true;
}

void ValueTween::Release()
{
    TweenState::Release();
    if (!isListed) return;
    isListed = false;
    const auto [first, last] = movers.equal_range(property.place);
    movers.erase(std::find_if(first, last, [&](const auto& entry) { return entry.second == this; }));
}

TweenNumbers ValueTween::ValueAt(float part, int lap) const
{
    if (route) return ToNumbers(route->At(part));
    // The exact end value, free of rounding. Otherwise laps add up: from 0 to 10, half way through
    // lap 2 gives 25.
    if (part == 1 && lap == 0) return to;
    TweenNumbers value;
    for (size_t i = 0; i < value.size(); ++i) value[i] = from[i] + (to[i] - from[i]) * (part + float(lap));
    return value;
}

void ValueTween::Show(double part, int lap, Passing)
{
    if (!ownedAxes) return;
    TweenNumbers value = ValueAt(easing.At(float(part), float(duration)), lap);
    // Write sets all numbers at once, so axes that are not owned get their present value back.
    if (ownedAxes != allAxes) {
        const TweenNumbers present = Read();
        for (size_t i = 0; i < value.size(); ++i)
            if (!(ownedAxes >> i & 1)) value[i] = present[i];
    }
    Write(value);
}

void ValueTween::SwapEnds()
{
    const TweenNumbers present = Read();
    TweenNumbers start = present;
    // Standing at 2 with `to` at 5, it jumps to 5, or to 7 if relative, and then moves back to 2.
    for (size_t i = 0; i < start.size(); ++i)
        if (axes >> i & 1) start[i] = isRelative ? present[i] + to[i] : to[i];
    Write(start);
    to = present;
    isRelative = false;
}

}  // namespace quillow
