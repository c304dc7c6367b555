#pragma once
#include "board_view/EffectHandler.h"
#include "engine/Component.h"

namespace quillow {

class Animator;
class Particles;
struct EffectRow;

// Plays an effect step by step, as its row in EffectKinds.cpp says.
class BurstHandler : public Component, public EffectHandler {
public:
    void Describe(Fields& fields) override;
    void PlayEffect(const BlockEffect& effect) override;

private:
    Task<> CoPlay(const EffectRow& row);

    Particles* particles = nullptr;
    Animator* animator = nullptr;  // Of those that move parts.
};

}  // namespace quillow
