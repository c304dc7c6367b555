// Popups whose body slides in from an edge of the screen and out to one. Lengths are seconds of game time.
#pragma once
#include "engine/motion/Ease.h"
#include "engine/scene/Component.h"
#include "ui/PopupAnimation.h"

namespace quillow {

enum class SlideDirection { Random, Left, Right, Up, Down };  // Random: drawn anew each time.
std::span<const ChoiceName> NamesOf(SlideDirection);

class SlideAnimation : public Component, public IPopupAnimation {
public:
    Task<> AnimationIn() override;
    Task<> AnimationOut() override;
    void Describe(Fields& fields) override;

private:
    Node* root = nullptr;
    SlideDirection inDirection = SlideDirection::Random;
    double inDuration = 0.5;
    Ease inEaseType = Ease::OutBack;
    SlideDirection outDirection = SlideDirection::Random;
    double outDuration = 0.5;
    Ease outEaseType = Ease::InBack;
};

// Started by the popup itself.
class CustomSlideAnimation : public Component {
public:
    Task<> AnimationIn(double delay);
    Task<> AnimationOut();
    Task<> AnimationOut2();  // The quick one, for a player who doesn't wait.
    void Describe(Fields& fields) override;

private:
    Vector2 GetTargetPosition(SlideDirection direction) const;

    Node* root = nullptr;
    SlideDirection inDirection = SlideDirection::Random;
    double inDuration = 0.5;
    Ease inEase = defaultEase;
    SlideDirection outDirection = SlideDirection::Random;
    double outDuration = 0.5;
    Ease outEase = defaultEase;
};

}  // namespace quillow
