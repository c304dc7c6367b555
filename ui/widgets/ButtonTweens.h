// How buttons answer a finger.
#pragma once
#include "engine/input/PointerEvent.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

namespace quillow {

// Shrinks while it is pressed. The target is better a child that holds the looks: then the button stays as easy to hit.
class ButtonTweenUI : public Component, public PressHandler, public HoverHandler {
public:
    void Describe(Fields& fields) override;
    void OnPress(PointerEvent&) override;
    void OnRelease(PointerEvent&) override;
    void OnEnter(PointerEvent&) override {}
    void OnLeave(PointerEvent&) override;

private:
    void Created() override;
    void MoveTo(Vector3 scale, Tween& tween);

    Vector3 onDownScale{0.94f, 0.94f, 0.94f};
    double tweenDuration = 0.01;  // 0: at once.
    Ease easeType = Ease::Linear;
    Node* target = nullptr;  // The own object when left out.
    Vector3 onUpScale, downRealScale;
    Tween downTween, upTween;
};

// Grows at once while the finger that pressed it is over it.
class ButtonScaleUpDown : public Component, public PressHandler, public HoverHandler {
public:
    void Describe(Fields& fields) override;
    void OnPress(PointerEvent&) override;
    void OnRelease(PointerEvent&) override;
    void OnEnter(PointerEvent&) override;
    void OnLeave(PointerEvent&) override;

private:
    void Created() override;

    Node* target = nullptr;  // The own object when left out.
    float scaleFactor = 1.1f;
    Vector3 originScale;
    bool isClick = false;
};

}  // namespace quillow
