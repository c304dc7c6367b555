/*
 * Plays one animation state at a time and writes its tracks into the scene. Play picks a state and
 * shows its first pose at once; Update then moves the clock, closes the round or marks the end,
 * poses and raises events. Poses and events can run code that plays another state or switches this
 * animator off, so the state is looked at again after them.
 */
#include "engine/motion/Animator.h"

#include <cmath>

#include "engine/data/Log.h"
#include "engine/draw/Attention.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"

namespace quillow {

static const Registered<Animator> registered("Animator");

constexpr float longestGesture = 5;  // Seconds. What takes longer drifts, and can stop anywhere.

void Animator::Describe(Fields& fields)
{
    const std::string before = animationName;
    fields("animation", animationName);
    fields("speed", speed);
    fields("posesPerSecond", posesPerSecond);
    // A track that moves speed comes through here as well, and must not restart the state that is
    // playing.
    if (animationName != before) SetAnimation(Animation::Get(animationName));
}

void Animator::SetAnimation(std::shared_ptr<const Animation> value)
{
    animation = std::move(value);
    // The state and the keys of bound point into the old animation, which may have been freed with
    // the line above.
    state = nullptr;
    bound.clear();
    if (IsRunning()) Enabled();
}

void Animator::Enabled()
{
    Attention::Attract();
    if (!state && animation && !animation->states.empty()) Play(animation->states.front().name);
}

void Animator::Disabled()
{
    // If just the component was switched off, the state is kept and goes on from the same time. A
    // hidden object forgets it, so Enabled begins with the first state again.
    if (!GetNode().IsActive()) state = nullptr;
}

void Animator::Play(std::string_view name, float from)
{
    const AnimationState* wanted = animation ? animation->Find(name) : nullptr;
    if (!wanted) return LogError(GetNode().name + ": there is no animation state " + std::string(name));
    state = wanted;
    time = from * state->length;
    round = 0;
    hasEnded = false;
    ++playCount;
    // Events before the start are skipped, one at the start is not: from 0.5 in a state of 2
    // seconds, an event at 0.4 is passed over and one at 1 is still raised.
    nextEvent = 0;
    while (nextEvent < state->events.size() && state->events[nextEvent].time < time - timeTolerance) ++nextEvent;
    Pose();
}

void Animator::Trigger(std::string_view name)
{
    if (!animation) return;
    for (const AnimationTrigger& trigger : animation->triggers)
        if (trigger.name == name && (trigger.from.empty() || trigger.from == StateName())) return Play(trigger.to);
}

float Animator::NormalisedTime() const
{
    if (!state) return 0;
    return float(round) + (state->length > 0 ? float(time / state->length) : 1);
}

void Animator::Pose()
{
    auto [found, isNew] = bound.try_emplace(state);
    // Names are looked up at the first pose of a state. A child added later is not found until
    // SetAnimation clears the map.
    if (isNew) found->second = FieldTracks::Bind(*state, GetNode());
    for (const FieldTracks& tracks : found->second) tracks.Apply(float(time));
}

bool Animator::RaiseEvents()
{
    const int played = playCount;
    while (state && nextEvent < state->events.size() && state->events[nextEvent].time < time + timeTolerance) {
        // The index moves on before the call, because the call may play a state and set the index
        // anew.
        GetNode().CallInParents(state->events[nextEvent++].call);
        if (playCount != played || !IsRunning()) return false;
    }
    return true;
}

void Animator::Update()
{
    if (!state || (hasEnded && state->next.empty())) return;
    const bool isRestWanted = state->loops && !Attention::IsOn(GetNode());
    if (isRestWanted && (time == 0 || state->length > longestGesture)) return;
    // The end was seen for one frame by those who wait for it.
    if (hasEnded) {
        // What ran over the end counts for the next state: 1.02 in a state of 1 second lets the
        // next go on from 0.02.
        const double rest = time - state->length;
        Play(state->next);
        if (!state) return;  // It has hidden its own object.
        time = rest;
    }
    const double before = time;
    time += GameLoop::DeltaTime() * speed;
    if (time > state->length - timeTolerance) {
        if (state->loops && state->length > 0) {
            if (!RaiseEvents()) return;
            // The end is accepted slightly early, so the difference can be negative.
            time = isRestWanted ? 0 : std::max(0.0, time - state->length);
            nextEvent = 0;
            ++round;
        } else {
            hasEnded = true;
        }
    }
    // At 10 poses per second, going from 0.18 to 0.21 crosses from 1 to 2 and poses; 0.21 to 0.24
    // does not.
    const bool isNextPose = std::floor(time * posesPerSecond) != std::floor(before * posesPerSecond);
    if (posesPerSecond == 0 || isNextPose || hasEnded) Pose();
    RaiseEvents();
}

}  // namespace quillow
