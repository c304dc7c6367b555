#pragma once
#include "engine/motion/Ease.h"
#include "engine/scene/Node.h"

namespace quillow::legacy {

// Lets an object wobble like a pudding: its height follows its width a little later.
class PuddingAnimation : public Component {
public:
    static void Do(Node& target);

    Vector2 targetScale{1.02f, 0.97f};
    float duration = 1.2f;  // Seconds of one wobble, there and back.
    bool playOnce = false;
    float yDelay = 0.1f;  // Seconds
    Ease ease = Ease::InOutCubic;

    void Describe(Fields& fields) override;

private:
    void Created() override;
    void Enabled() override { Do(GetNode()); }
    void Disabled() override;
    Task<> CoAnimate();

    Vector3 originalScale;
};

}  // namespace quillow::legacy
