#pragma once
#include "board_view/EffectHandler.h"
#include "board_view/EffectKinds.h"
#include "engine/scene/Component.h"

namespace quillow {

class AnimatedBlock;
class Animator;
class BlockHandler;
class Particles;

// Plays an effect step by step, as its row in EffectKinds.cpp says.
class BurstHandler : public Component, public EffectHandler {
public:
    void Describe(Fields& fields) override;
    void PlayEffect(const BlockEffect& effect) override;

private:
    void LateUpdate() override;
    void Place(EffectPlace place);
    static Task<> CoImpact(Handle<const AnimatedBlock> view);
    Task<> CoPlay(const EffectRow& row, const AnimatedBlock* view);
    void Begin(const EffectStep& step);

    Particles* particles = nullptr;
    Animator* animator = nullptr;  // Of those that move parts.
    Handle<const BlockHandler> followed;
};

}  // namespace quillow
