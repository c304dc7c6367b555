/*
 * Holds the ready-made motions with which popups open and close: mostly a scaled root, with a
 * curtain that darkens behind it. Each opening sets its own starting scale, because a popup that
 * is used again comes back as its last closing left it. The awaited tween or sequence decides when
 * the popup manager may go on; curtain and fade tweens that are not awaited don't hold it up.
 * `BodyScale` holds the root's motion that `CustomScaleAnimation` and `CustomPopupAnimator` share.
 */
#include "ui/PopupScaleAnimations.h"

#include "engine/draw/CanvasGroup.h"
#include "engine/scene/Node.h"
#include "engine/ui/Image.h"
#include "ui/CurtainManager.h"

namespace quillow {
namespace {

const Registered<PopupScaleAnimation> popupScaleAnimation("PopupScaleAnimation");
const Registered<DefaultAnimation> defaultAnimation("DefaultAnimation");
const Registered<ScaleAnimation> scaleAnimation("ScaleAnimation");
const Registered<CustomScaleAnimation> customScaleAnimation("CustomScaleAnimation");
const Registered<CustomPopupAnimator> customPopupAnimator("CustomPopupAnimator");

constexpr Color clear{0, 0, 0, 0};

// Clears the curtain at once, before the tween plays, so darkness from an earlier opening doesn't
// show.
Tween Darken(Image& curtain, float alpha, double seconds)
{
    curtain.color = clear;
    return ColorTo(curtain, {0, 0, 0, alpha}, seconds);
}

}  // namespace

void PopupScaleAnimation::Describe(Fields& fields)
{
    fields.Optional("bg", bg);
    fields("target", target);
    fields("bgAlpha", bgAlpha);
}

void PopupScaleAnimation::Created()
{
    // Taken before any motion; read later, the scale might be one from the middle of an animation.
    originScale = target->LocalScale();
    if (bg) originBGColor = bg->color;
}

Task<> PopupScaleAnimation::AnimationIn()
{
    if (bg) {
        // `AnimationOut` switches the background off, so a popup that is used again needs it back.
        bg->GetNode().SetActive(true);
        if (CurtainManager::IsEnabledFade()) {
            bg->color = {originBGColor.r, originBGColor.g, originBGColor.b, 0};
            // Not awaited: its 0.12 seconds run out while the scaling is still going.
            FadeTo(*bg, bgAlpha, 0.12).SetEase(Ease::Linear);
        }
    }
    target->SetLocalScale(originScale);
    const Vector2 size = originScale.XY();
    // A small bounce of 0.3 seconds in all: from scale 1 to 1.015, back to 0.995, then to 1.
    co_await Sequence()
        .Append(ScaleTo(*target, size * 1.015f, 0.16).SetEase(Ease::OutSine))
        .Append(ScaleTo(*target, size * 0.995f, 0.08).SetEase(Ease::OutSine))
        .Append(ScaleTo(*target, size, 0.06).SetEase(Ease::OutSine));
}

Task<> PopupScaleAnimation::AnimationOut()
{
    // Without a background there is nothing to hide, and the curtain manager's fade setting stays
    // untouched.
    if (!bg) co_return;
    co_await NextFrame();
    bg->GetNode().SetActive(false);
    CurtainManager::SetEnabledFade(false);
}

void DefaultAnimation::Describe(Fields& fields)
{
    fields.Optional("curtain", curtain);
    fields("root", root);
    fields("inCurtainAlpha", inCurtainAlpha);
    fields("inCurtainDuration", inCurtainDuration);
    fields("inDuration", inDuration);
}

Task<> DefaultAnimation::AnimationIn()
{
    if (curtain) Darken(*curtain, inCurtainAlpha, inCurtainDuration);
    root->SetLocalScale({0, 0, 0});
    Sequence opening;
    // The three parts add up to the whole of `inDuration`: with 0.5 they take 0.24, 0.16 and 0.1
    // seconds.
    opening.Append(ScaleTo(*root, 1.02f, 0.48 * inDuration))
        .Append(ScaleTo(*root, 0.995f, 0.32 * inDuration))
        .Append(ScaleTo(*root, 1, 0.2 * inDuration))
        .SetId("Marmot_PopupOpen");
    co_await opening;
}

Task<> DefaultAnimation::AnimationOut()
{
    // No motion: the popup can go at once. Curtain and root stay as they are, and `AnimationIn`
    // sets both anew.
    co_return;
}

void ScaleAnimation::Describe(Fields& fields)
{
    fields.Optional("curtain", curtain);
    fields("root", root);
    fields("inCurtainAlpha", inCurtainAlpha);
    fields("inCurtainDuration", inCurtainDuration);
    fields("inStartScale", inStartScale);
    fields("inDuration", inDuration);
    fields("inEaseType", inEaseType);
    fields("inFadeRoot", inFadeRoot);
    fields("outEndScale", outEndScale);
    fields("outDuration", outDuration);
    fields("outEaseType", outEaseType);
    fields("outFadeRoot", outFadeRoot);
}

void ScaleAnimation::Created()
{
    canvasGroup = root->Find<CanvasGroup>();
    // The fades use the group without testing for it, so it is made here when either flag is set.
    // A flag switched on later needs a group that is there already.
    if (!canvasGroup && (inFadeRoot || outFadeRoot)) canvasGroup = &root->Add<CanvasGroup>();
}

Task<> ScaleAnimation::AnimationIn()
{
    if (curtain) Darken(*curtain, inCurtainAlpha, inCurtainDuration);
    if (inFadeRoot) {
        canvasGroup->alpha = 0;
        // Runs beside the scaling and for the same time, so waiting for the scale is enough.
        FadeTo(*canvasGroup, 1, inDuration);
    }
    root->SetLocalScale(inStartScale);
    co_await ScaleTo(*root, 1, inDuration).SetEase(inEaseType);
}

Task<> ScaleAnimation::AnimationOut()
{
    if (curtain) ColorTo(*curtain, clear, outDuration);
    if (outFadeRoot) FadeTo(*canvasGroup, 0, outDuration);
    co_await ScaleTo(*root, outEndScale, outDuration).SetEase(outEaseType);
    // With `outFadeRoot` but no `inFadeRoot` the opening doesn't touch the alpha, and a popup used
    // again would stay invisible.
    if (canvasGroup) canvasGroup->alpha = 1;
}

void BodyScale::Describe(Fields& fields)
{
    fields("inStartScale", inStartScale);
    fields("inDuration", inDuration);
    fields("inEaseType", inEaseType);
    fields("inAmplitude", inAmplitude);
    fields("outDuration", outDuration);
    fields("outEaseType", outEaseType);
    fields("outAmplitude", outAmplitude);
}

// For the opening, the start scale is set during this call and not when the tween begins. A root
// that waits behind the curtain's delay is thus already at that scale. Closing starts from
// whatever scale the root has.
Tween BodyScale::GetRootTween(Node& root, bool inAnim) const
{
    if (!inAnim) return ScaleTo(root, 0.01f, outDuration).SetEase(outEaseType, outAmplitude);
    root.SetLocalScale(inStartScale);
    return ScaleTo(root, 1, inDuration).SetEase(inEaseType, inAmplitude);
}

void CustomScaleAnimation::Describe(Fields& fields)
{
    fields.Optional("curtain", curtain);
    fields.Optional("root", root);
    fields("inCurtainAlpha", inCurtainAlpha);
    fields("inCurtainDuration", inCurtainDuration);
    fields("inAfterCurtainDelay", inAfterCurtainDelay);
    fields("outCurtainDuration", outCurtainDuration);
    fields("outBeforeCurtainDelay", outBeforeCurtainDelay);
    body.Describe(fields);
}

// Needs a curtain; `PlayFadeAnim` tests for it first.
Tween CustomScaleAnimation::GetCurtainTween(bool inAnim) const
{
    return inAnim ? Darken(*curtain, inCurtainAlpha, inCurtainDuration) : ColorTo(*curtain, clear, outCurtainDuration);
}

// The two directions mirror each other: opening starts the curtain at 0 and the root after
// `inAfterCurtainDelay`, closing starts the root at 0 and the curtain after
// `outBeforeCurtainDelay`. With a delay of 0.1, a root of 0.3 and a curtain of 0.2 seconds,
// opening takes 0.4. Curtain and root may each be absent.
Task<> CustomScaleAnimation::PlayFadeAnim(bool inAnim)
{
    Sequence all;
    if (curtain) all.Insert(inAnim ? 0 : outBeforeCurtainDelay, GetCurtainTween(inAnim));
    if (root) all.Insert(inAnim ? inAfterCurtainDelay : 0, body.GetRootTween(*root, inAnim));
    co_await all;
    if (root) root->SetLocalScale({1, 1, 1});  // Hidden in a moment, and ready for the next time.
}

void CustomPopupAnimator::Describe(Fields& fields)
{
    fields.Optional("root", root);
    body.Describe(fields);
}

Task<> CustomPopupAnimator::AnimationIn()
{
    // Without a root the popup is there at once.
    if (root) co_await body.GetRootTween(*root, true);
}

Task<> CustomPopupAnimator::AnimationOut()
{
    // Leaves the root at 0.01; the next `AnimationIn` puts it back to the start scale.
    if (root) co_await body.GetRootTween(*root, false);
}

}  // namespace quillow
