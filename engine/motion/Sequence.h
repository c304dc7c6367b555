// Tweens one after another, side by side or at set times, played as one tween.
//
//  Sequence().Append(ScaleTo(star, 1.2f, 0.2)).Append(ScaleTo(star, 1, 0.1)).Join(FadeTo(glow, 0, 0.1))
//      .AppendCallback([...] { ... }).SetId("star");
#pragma once
#include "engine/motion/Tween.h"

namespace quillow {

// Set a tween up before it joins; from then on it belongs to the sequence. An endless one plays a single round there.
class Sequence : public Tween {
public:
    Sequence();

    Sequence& Append(const Tween& tween);  // After all that is in it.
    Sequence& Join(const Tween& tween);    // Together with the one added last.
    Sequence& Insert(double at, const Tween& tween);
    Sequence& AppendInterval(double seconds);
    Sequence& AppendCallback(std::function<void()> callback);
    Sequence& InsertCallback(double at, std::function<void()> callback);

    double Duration() const { return state->duration; }

private:
    Sequence& Insert(double at, std::shared_ptr<TweenState> part);
    double lastAt = 0;
};

}  // namespace quillow
