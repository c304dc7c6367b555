// Popups whose body grows into place before a dark curtain. Lengths are seconds of game time.
#pragma once
#include "engine/motion/Sequence.h"
#include "engine/scene/Component.h"
#include "ui/PopupAnimation.h"

namespace quillow {

class CanvasGroup;
class Image;

// The one that fits most popups: a small bounce. It goes at once, and the curtain of the next popup is simply there.
class PopupScaleAnimation : public Component, public IPopupAnimation {
public:
    Task<> AnimationIn() override;
    Task<> AnimationOut() override;
    void Describe(Fields& fields) override;

private:
    void Created() override;

    Image* bg = nullptr;  // May be left out.
    Node* target = nullptr;
    float bgAlpha = 0.85f;
    Vector3 originScale;
    Color originBGColor;
};

// Three steps from nothing to its full size; it goes at once.
class DefaultAnimation : public Component, public IPopupAnimation {
public:
    Task<> AnimationIn() override;
    Task<> AnimationOut() override;
    void Describe(Fields& fields) override;

private:
    Image* curtain = nullptr;  // May be left out.
    Node* root = nullptr;
    float inCurtainAlpha = 0.75f;
    double inCurtainDuration = 0.12;
    double inDuration = 0.25;
};

class ScaleAnimation : public Component, public IPopupAnimation {
public:
    Task<> AnimationIn() override;
    Task<> AnimationOut() override;
    void Describe(Fields& fields) override;

private:
    void Created() override;

    Image* curtain = nullptr;  // May be left out.
    Node* root = nullptr;
    float inCurtainAlpha = 0.75f;
    double inCurtainDuration = 0.125;
    Vector3 inStartScale{0, 0, 0};
    double inDuration = 0.25;
    Ease inEaseType = Ease::OutBack;
    bool inFadeRoot = false;
    Vector3 outEndScale{0, 0, 0};
    double outDuration = 0;
    Ease outEaseType = Ease::Linear;
    bool outFadeRoot = false;
    CanvasGroup* canvasGroup = nullptr;
};

// How a body grows and shrinks.
struct BodyScale {
    void Describe(Fields& fields);
    Tween GetRootTween(Node& root, bool inAnim) const;

    Vector3 inStartScale{0.98f, 0.98f, 0.98f};
    double inDuration = 0.25;
    Ease inEaseType = Ease::OutBack;
    float inAmplitude = 10;  // Overshoot.
    double outDuration = 0;
    Ease outEaseType = Ease::InBack;
    float outAmplitude = 1;
};

class CustomScaleAnimation : public Component, public IPopupAnimation {
public:
    Task<> AnimationIn() override { return PlayFadeAnim(true); }
    Task<> AnimationOut() override { return PlayFadeAnim(false); }
    void Describe(Fields& fields) override;

private:
    Task<> PlayFadeAnim(bool inAnim);
    Tween GetCurtainTween(bool inAnim) const;

    Image* curtain = nullptr;  // Both may be left out.
    Node* root = nullptr;
    float inCurtainAlpha = 0.85f;
    double inCurtainDuration = 0.125;
    double inAfterCurtainDelay = 0;  // Of the body, after the curtain.
    double outCurtainDuration = 0.15;
    double outBeforeCurtainDelay = 0;  // Of the curtain, after the body.
    BodyScale body;
};

// The body alone, started by the popup itself.
class CustomPopupAnimator : public Component {
public:
    Task<> AnimationIn();
    Task<> AnimationOut();
    void Describe(Fields& fields) override;

private:
    Node* root = nullptr;  // May be left out.
    BodyScale body;
};

}  // namespace quillow
