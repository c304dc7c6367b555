/*
 * Slides a popup's body between its rest position, anchored position zero, and a spot one canvas
 * away. On the way in the body is placed at the spot from `OffsetTo` and moved to zero; both
 * classes leave through `SlideAway`, which puts it back at zero afterwards. `CustomSlideAnimation`
 * first passes the offset through `GetTargetPosition`, which changes its width and sign. `root`
 * must be set before any of the animations starts, since it is used without a check.
 */
#include "ui/PopupSlideAnimations.h"

#include "engine/data/EnumName.h"
#include "engine/data/Random.h"
#include "engine/draw/UiCanvas.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Node.h"

namespace quillow {
namespace {

const Registered<SlideAnimation> slideAnimation("SlideAnimation");
const Registered<CustomSlideAnimation> customSlideAnimation("CustomSlideAnimation");

constexpr float extraWidth = 100;  // Beyond the edge, for wide bodies.

// One screen away, on the canvas that the body stands on.
Vector2 OffsetTo(SlideDirection direction, const Node& body)
{
    const auto* canvas = body.FindInParents<UiCanvas>();
    // Without a canvas the size is zero, and so is the offset: the body stays where it is while
    // the animation runs its time.
    const Vector2 screen = canvas ? canvas->GetNode().Rect()->Size() : Vector2();
    // `Left` to `Down` have the values 1 to 4, so the order of the enum matters here. Each call
    // draws for itself: a popup may come from the left and leave downwards.
    if (direction == SlideDirection::Random) direction = SlideDirection(looksRandom.Between(1, 4));
    switch (direction) {
        case SlideDirection::Left:
            return {-screen.x, 0};
        case SlideDirection::Right:
            return {screen.x, 0};
        case SlideDirection::Up:
            return {0, screen.y};
        case SlideDirection::Down:
            return {0, -screen.y};
        default:
            return {};
    }
}

// The handle is there because the body can be destroyed while the move is awaited; it has to be
// asked again before the last line touches it.
Task<> SlideAway(Handle<Node> root, Vector2 offset, double seconds, Easing easing)
{
    root->Rect()->SetAnchoredPosition({});
    co_await AnchoredMoveTo(*root.Get(), offset, seconds).SetEase(easing.ease, easing.strength);
    if (root) root->Rect()->SetAnchoredPosition({});
}

}  // namespace

std::span<const ChoiceName> NamesOf(SlideDirection)
{
    return ChoicesOf<SlideDirection>();
}

void SlideAnimation::Describe(Fields& fields)
{
    fields("root", root);
    fields("inDirection", inDirection);
    fields("inDuration", inDuration);
    fields("inEaseType", inEaseType);
    fields("outDirection", outDirection);
    fields("outDuration", outDuration);
    fields("outEaseType", outEaseType);
}

Task<> SlideAnimation::AnimationIn()
{
    // Placed outside before the first wait, so that the body isn't seen at rest before it slides
    // in.
    root->Rect()->SetAnchoredPosition(OffsetTo(inDirection, *root));
    co_await AnchoredMoveTo(*root, Vector2(), inDuration).SetEase(inEaseType);
}

Task<> SlideAnimation::AnimationOut()
{
    // The direction is drawn and the canvas measured here, at the call; `SlideAway` gets a
    // finished offset.
    return SlideAway(*root, OffsetTo(outDirection, *root), outDuration, {outEaseType});
}

void CustomSlideAnimation::Describe(Fields& fields)
{
    fields("root", root);
    fields("inDirection", inDirection);
    fields("inDuration", inDuration);
    fields("inEase", inEase);
    fields("outDirection", outDirection);
    fields("outDuration", outDuration);
    fields("outEase", outEase);
}

// It comes from above and leaves upwards, whether "Up" or "Down" is asked for.
Vector2 CustomSlideAnimation::GetTargetPosition(SlideDirection direction) const
{
    // On a canvas of 1920 x 1080, `Left` gives (-1920, 0) and becomes (-2020, 0), while `Down`
    // gives (0, -1080) and becomes (0, 1080). A width of zero gets nothing extra, so vertical
    // slides stay straight.
    const Vector2 offset = OffsetTo(direction, *root);
    return {offset.x + std::copysign(offset.x ? extraWidth : 0, offset.x), std::abs(offset.y)};
}

Task<> CustomSlideAnimation::AnimationIn(double delay)
{
    root->Rect()->SetAnchoredPosition(GetTargetPosition(inDirection));
    // The body waits outside. A delay of zero or less starts the move without a wait.
    if (delay > 0) co_await Seconds(delay);
    co_await AnchoredMoveTo(*root, Vector2(), inDuration).SetEase(inEase, 0.5f);
}

Task<> CustomSlideAnimation::AnimationOut()
{
    return SlideAway(*root, GetTargetPosition(outDirection), outDuration, {outEase, 1.2f});
}

Task<> CustomSlideAnimation::AnimationOut2()
{
    // Keeps the direction that was set, but not `outDuration` and `outEase`.
    return SlideAway(*root, GetTargetPosition(outDirection), 0.3, {Ease::InSine});
}

}  // namespace quillow
