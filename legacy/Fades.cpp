/*
 * Builds tweens that turn, fade or tint a node. Both fades end in ChangeColor, which makes the
 * node and its picture visible once the tween starts. Without a picture they return an empty tween
 * and never call `onComplete`.
 */
#include "legacy/Fades.h"

namespace quillow::legacy {
namespace {

void Activate(Node& node)
{
    if (auto* picture = node.Find<Drawable>()) picture->SetEnabled(true);
    node.SetActive(true);
}

}  // namespace

Tween Round(Node& node, int count, float seconds, bool clockwise)
{
    Tweens::Complete(node, Callbacks::Skip);
    // The sign of `seconds` is a switch: 2 clockwise turns with -3 mean -720 degrees in 3 seconds,
    // looped.
    Tween tween = RotateTo(node, float(clockwise ? -360 : 360) * float(count), std::abs(seconds)).SetEase(Ease::Linear);
    if (seconds < 0) tween.SetLoops(-1);
    return tween;
}

Tween FadeIn(Node& node, float seconds, float targetAlpha, Callback onComplete)
{
    auto* picture = node.Find<Drawable>();
    if (!picture) return {};
    Tweens::Kill(*picture);  // A fade out would hide it at its end.
    Color target = picture->color;
    picture->color.a = 0;
    target.a = targetAlpha;
    return ChangeColor(node, *picture, target, seconds, std::move(onComplete));
}

Tween FadeOut(Node& node, float seconds, Gone gone, Callback onComplete)
{
    auto* picture = node.Find<Drawable>();
    if (!picture) return {};
    // Brings an unfinished fade to its end colour before that colour is read.
    Tweens::Complete(*picture, Callbacks::Skip);
    Color target = picture->color;
    target.a = 0;
    // The node and picture are captured without ownership and must outlive the tween. The callback
    // runs after the hiding.
    return ChangeColor(node, *picture, target, seconds, [&node, picture, gone, onComplete] {
        gone == Gone::Object ? node.SetActive(false) : picture->SetEnabled(false);
        if (onComplete) onComplete();
    });
}

Tween ChangeColor(Node& node, Drawable& picture, Color targetColor, float seconds, Callback onComplete)
{
    return ColorTo(picture, targetColor, seconds)
        .OnStart([&node] { Activate(node); })
        .OnComplete(std::move(onComplete));
}

}  // namespace quillow::legacy
