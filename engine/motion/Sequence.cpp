/*
 * Plays tweens and callbacks as parts of one timeline, which is a tween itself. Sequence places
 * the parts and lets the duration grow. When shown, the state turns its own part into seconds and
 * hands them to PlayTo or, when time runs back, to TurnBackTo, which set the parts to their own
 * times.
 */
#include "engine/motion/Sequence.h"

#include "engine/data/Log.h"

namespace quillow {
namespace {

class SequenceState final : public TweenState {
public:
    void Insert(double at, std::shared_ptr<TweenState> part)
    {
        part->isNested = true;
        if (part->endless) LogWarning("An endless tween in a sequence plays a single round");
        if (part->endless) part->rounds = 1;
        part->endless = false;
        // The delay becomes part of the place: at 1 with a delay of 0.5, a part of 2 seconds
        // begins at 1.5 and the sequence lasts at least 3.5.
        at += part->delay;
        duration = std::max(duration, at + part->Length());
        // Parts that begin together keep the order in which they were added, and so do their
        // callbacks.
        const auto later = std::find_if(parts.begin(), parts.end(), [&](const Part& other) { return other.at > at; });
        parts.insert(later, {at, std::move(part)});
    }

    void End() override
    {
        TweenState::End();
        for (const Part& part : parts) part.tween->End();
    }

    void Release() override
    {
        TweenState::Release();
        for (const Part& part : parts) part.tween->Release();
        parts.clear();
    }

private:
    struct Part {
        double at;
        std::shared_ptr<TweenState> tween;
    };

    void Show(double part, int, Passing passing) override
    {
        const bool isEven = easing.ease == Ease::Linear && !easing.curve;
        // An even sequence skips the ease, which would round its time to a float.
        const double time = (isEven ? part : double(easing.At(float(part)))) * duration;
        // Stored before the parts run, so that PlayTo notices when a callback has moved this
        // sequence elsewhere.
        const double before = std::exchange(shown, time);
        if (time >= before)
            PlayTo(time, passing);
        else
            TurnBackTo(time);
    }

    void PlayTo(double time, Passing passing)
    {
        // Parts are sorted, so the first that has not begun ends the loop. The size is read again
        // each time, as callbacks run in between.
        for (size_t i = 0; i < parts.size() && parts[i].at < time + timeTolerance; ++i) {
            if (!parts[i].tween->IsAtEnd()) parts[i].tween->GoTo(time - parts[i].at, passing);
            if (hasEnded || shown != time) return;  // By a callback.
        }
    }

    void TurnBackTo(double time)
    {
        // Backwards, so that where two parts move the same thing, the earlier one has the last
        // word. Parts that end before this time are left alone.
        for (size_t i = parts.size(); i-- > 0;)
            if (time <= parts[i].at)
                parts[i].tween->Rewind();
            else if (time < parts[i].at + parts[i].tween->Length())
                parts[i].tween->GoTo(time - parts[i].at, Passing::Silent);
    }

    std::vector<Part> parts;  // In the order in which they begin.
    double shown = 0;
};

// A callback is a part without length: it starts, and has nothing to complete.
class CallbackState final : public TweenState {
    void Show(double, int, Passing) override {}
};

}  // namespace

Sequence::Sequence() : Tween(Tweens::Start(std::make_shared<SequenceState>()))
{
    // The default ease would distort the times of the parts.
    state->easing.ease = Ease::Linear;
}

Sequence& Sequence::Append(const Tween& tween)
{
    return Insert(Duration(), tween);
}

Sequence& Sequence::Join(const Tween& tween)
{
    return Insert(lastAt, tween);
}

Sequence& Sequence::Insert(double at, const Tween& tween)
{
    return Insert(at, tween.state);
}

Sequence& Sequence::Insert(double at, std::shared_ptr<TweenState> part)
{
    // The constructor makes no other kind of state, so the cast holds.
    static_cast<SequenceState&>(*state).Insert(at, std::move(part));
    // Without the delay of the part, so that one joined to it waits for its own delay alone.
    lastAt = at;
    return *this;
}

Sequence& Sequence::AppendInterval(double seconds)
{
    // A gap needs no part, just a longer duration. Join after it starts where the gap begins,
    // Append where it ends.
    lastAt = state->duration;
    state->duration += seconds;
    return *this;
}

Sequence& Sequence::AppendCallback(std::function<void()> callback)
{
    return InsertCallback(Duration(), std::move(callback));
}

Sequence& Sequence::InsertCallback(double at, std::function<void()> callback)
{
    auto part = std::make_shared<CallbackState>();
    part->onStart = std::move(callback);
    return Insert(at, std::move(part));
}

}  // namespace quillow
