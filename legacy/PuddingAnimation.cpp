/*
 * Swings a node's scale to a target on x and, yDelay later, on y, either once or to and fro, and
 * goes back to the scale noted in Created when it is disabled.
 */
#include "legacy/PuddingAnimation.h"

#include "engine/motion/Tween.h"

namespace quillow::legacy {

static const Registered<PuddingAnimation> registered("PuddingAnimation");

void PuddingAnimation::Do(Node& target)
{
    auto* found = target.Find<PuddingAnimation>();
    if (!found) return (void)target.Add<PuddingAnimation>();  // It begins when it is switched on.
    found->StopAllRoutines();
    found->StartRoutine(found->CoAnimate());
}

void PuddingAnimation::Created()
{
    originalScale = GetNode().LocalScale();
}

void PuddingAnimation::Disabled()
{
    Tweens::Kill(GetNode());
    GetNode().SetLocalScale(originalScale);
}

Task<> PuddingAnimation::CoAnimate()
{
    const auto swing = [this](Axes axis, float scale) {
        Tween tween = ScaleTo(GetNode(), axis, scale, duration / 2).SetEase(ease);
        if (!playOnce) tween.SetLoops(-1, Loop::Yoyo);
        return tween;
    };
    Tweens::Kill(GetNode());
    swing(Axes::X, targetScale.x);
    co_await Seconds(yDelay);
    Tween height = swing(Axes::Y, targetScale.y);
    if (!playOnce) co_return;
    // With playOnce set and the other defaults, x arrives at 0.6 s, y starts at 0.1 s and arrives
    // at 0.7 s, and only then do both go back, until 1.3 s.
    co_await height;
    ScaleTo(GetNode(), originalScale.XY(), duration / 2);
}

void PuddingAnimation::Describe(Fields& fields)
{
    fields("targetScale", targetScale);
    fields("duration", duration);
    fields("playOnce", playOnce);
    fields("yDelay", yDelay);
    fields("ease", ease);
}

}  // namespace quillow::legacy
