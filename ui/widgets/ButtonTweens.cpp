/*
 * Two ways to scale a button under a finger: one by tweens, one at once. Both take the target's
 * scale at creation as the one to return to, so a scale set later is lost on the next release.
 */
#include "ui/widgets/ButtonTweens.h"

#include "engine/scene/Node.h"

namespace quillow {

static const Registered<ButtonTweenUI> buttonTweenUI("ButtonTweenUI");
static const Registered<ButtonScaleUpDown> buttonScaleUpDown("ButtonScaleUpDown");

void ButtonTweenUI::Describe(Fields& fields)
{
    fields("onDownScale", onDownScale);
    fields("tweenDuration", tweenDuration);
    fields("easeType", easeType);
    fields.Optional("target", target);
}

void ButtonTweenUI::Created()
{
    if (!target) target = &GetNode();
    onUpScale = target->LocalScale();
    // Depth is 1 whatever the settings say. A target at 2 with a factor of 0.94 shrinks to 1.88 in
    // x and y.
    downRealScale = {onUpScale.x * onDownScale.x, onUpScale.y * onDownScale.y, 1};
}

void ButtonTweenUI::OnPress(PointerEvent&)
{
    MoveTo(downRealScale, downTween);
}

void ButtonTweenUI::OnRelease(PointerEvent&)
{
    MoveTo(onUpScale, upTween);
}

void ButtonTweenUI::OnLeave(PointerEvent&)
{
    // Leaving alone doesn't end the press; only a return that is already under way is begun anew.
    if (upTween.IsPlaying()) MoveTo(onUpScale, upTween);
}

void ButtonTweenUI::MoveTo(Vector3 scale, Tween& tween)
{
    if (tweenDuration <= 0) return target->SetLocalScale(scale);
    tween.Kill();
    tween = ScaleTo(*target, scale, tweenDuration).SetEase(easeType, 1.2f, 0.15f).SetId(GetNode().name);
}

void ButtonScaleUpDown::Describe(Fields& fields)
{
    fields.Optional("target", target);
    fields("scaleFactor", scaleFactor);
}

void ButtonScaleUpDown::Created()
{
    if (!target) target = &GetNode();
    originScale = target->LocalScale();
}

void ButtonScaleUpDown::OnPress(PointerEvent& event)
{
    // Must be set before OnEnter(), which does nothing without it.
    isClick = true;
    OnEnter(event);
}

void ButtonScaleUpDown::OnRelease(PointerEvent&)
{
    isClick = false;
    target->SetLocalScale(originScale);
}

void ButtonScaleUpDown::OnEnter(PointerEvent&)
{
    const Vector3 s = originScale;
    // Worked out from the original scale, so entering again gives 1.1 times once more and not
    // 1.21.
    if (isClick) target->SetLocalScale({s.x * scaleFactor, s.y * scaleFactor, s.z * scaleFactor});
}

void ButtonScaleUpDown::OnLeave(PointerEvent&)
{
    // `isClick` stays set, so the button grows again if the finger comes back before the release.
    if (isClick) target->SetLocalScale(originScale);
}

}  // namespace quillow
