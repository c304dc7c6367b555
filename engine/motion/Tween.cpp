/*
 * Keeps the list of playing tweens, moves them at each Step and carries the settings of a `Tween`
 * into its shared state. Start appends a state, Step advances those that have neither ended nor
 * joined a sequence, and ReleaseEnded then takes the ended ones out. Ending a tween only marks its
 * state, which stays in the list until the next Step or Reset.
 */
#include "engine/motion/Tween.h"

#include "engine/scene/GameLoop.h"

namespace quillow {

static const StepPart tweenPart(
    StepPart::Turn::Tweens, [] { Tweens::Step(GameLoop::DeltaTime(), GameLoop::stepSeconds); }, Tweens::Reset);
namespace {

std::vector<std::shared_ptr<TweenState>> playing;  // In the order in which they were made.

// Calls everything that plays now, not what the calls add.
template <class Visit>
void ForEach(const Visit& visit)
{
    // Goes by index up to the old count, since a callback may start a tween and make the vector
    // reallocate. `state` stays valid then: it refers to the tween, not to the pointer in the
    // list.
    const size_t count = playing.size();
    for (size_t i = 0; i < count; ++i) {
        TweenState& state = *playing[i];
        if (!state.hasEnded && !state.isNested) visit(state);
    }
}

void ReleaseEnded()
{
    static std::vector<std::shared_ptr<TweenState>> ended;
    // Callbacks are freed only once `playing` is in order again: destroying what they captured may
    // run code that starts tweens. A nested tween that has not ended just leaves the list, as its
    // sequence moves it.
    std::erase_if(playing, [&](auto& state) {
        if (state->hasEnded) ended.push_back(std::move(state));
        return !state || state->isNested;
    });
    for (const auto& state : ended) state->Release();
    ended.clear();
}

}  // namespace

Tween& Tween::SetEase(Ease ease, float strength, float period)
{
    state->easing = {ease, strength, period, nullptr};
    return *this;
}

Tween& Tween::SetEase(Curve curve)
{
    state->easing.curve = std::make_shared<const Curve>(std::move(curve));
    return *this;
}

Tween& Tween::SetDelay(double seconds)
{
    state->delay = seconds;
    return *this;
}

Tween& Tween::SetLoops(int count, Loop loop)
{
    // 0 and 1 both give one round; -1 sets `endless` and leaves `rounds` at 1.
    state->endless = count < 0;
    state->rounds = std::max(count, 1);
    state->loop = loop;
    return *this;
}

Tween& Tween::SetId(TweenId id)
{
    id.object = nullptr;  // Only its number counts: the object may go.
    state->id = std::move(id);
    return *this;
}

Tween& Tween::SetTarget(const Tracked& object)
{
    state->target = object;
    return *this;
}

Tween& Tween::SetOwner(const Tracked& object)
{
    state->owner = object;
    return *this;
}

Tween& Tween::InRealTime()
{
    state->inRealTime = true;
    return *this;
}

Tween& Tween::Relative()
{
    // Has to come before From(), which works the offset in and clears this flag.
    state->isRelative = true;
    return *this;
}

Tween& Tween::From()
{
    state->SwapEnds();
    return *this;
}

Tween& Tween::OnStart(std::function<void()> callback)
{
    state->onStart = std::move(callback);
    return *this;
}

Tween& Tween::OnUpdate(std::function<void()> callback)
{
    state->onUpdate = std::move(callback);
    return *this;
}

Tween& Tween::OnComplete(std::function<void()> callback)
{
    state->onComplete = std::move(callback);
    return *this;
}

Tween& Tween::Pause()
{
    state->isPaused = true;
    return *this;
}

Tween& Tween::Play()
{
    state->isPaused = false;
    return *this;
}

void Tween::Complete(Callbacks callbacks) const
{
    if (state) state->Complete(callbacks);
}

void Tween::Kill() const
{
    if (state) state->End();
}

Task<> Finished(Tween tween, double longestSeconds)
{
    // Measured by `gameTime`, also for a tween in real time. Running out leaves the tween playing.
    const double end = gameTime.Now() + longestSeconds;
    while (tween.IsPlaying() && gameTime.Now() < end) co_await NextFrame();
}

Tween Tweens::Start(std::shared_ptr<TweenState> state)
{
    return Tween(playing.emplace_back(std::move(state)));
}

void Tweens::Step(double gameSeconds, double realSeconds)
{
    ForEach(
        [&](TweenState& state) { RunSafely([&] { state.Advance(state.inRealTime ? realSeconds : gameSeconds); }); });
    // Not inside the loop, where a callback that ended its own tween would be destroyed while it
    // runs.
    ReleaseEnded();
}

void Tweens::Complete(const TweenId& id, Callbacks callbacks)
{
    ForEach([&](TweenState& state) {
        if (state.Matches(id)) state.Complete(callbacks);
    });
}

void Tweens::Kill(const TweenId& id)
{
    ForEach([&](TweenState& state) {
        if (state.Matches(id)) state.End();
    });
}

bool Tweens::IsPlaying(const TweenId& id)
{
    bool found = false;
    ForEach([&](TweenState& state) { found |= state.Matches(id); });
    return found;
}

void Tweens::CompleteAll(Callbacks callbacks)
{
    ForEach([&](TweenState& state) { state.Complete(callbacks); });
}

void Tweens::KillAll()
{
    ForEach([](TweenState& state) { state.End(); });
}

void Tweens::Reset()
{
    KillAll();
    // Frees at once instead of at the next Step, so Reset must not be called from a tween's
    // callback.
    ReleaseEnded();
}

int Tweens::Count()
{
    int count = 0;
    ForEach([&](TweenState&) { ++count; });
    return count;
}

}  // namespace quillow
