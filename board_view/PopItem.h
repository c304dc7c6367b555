#pragma once
#include "board_view/AnimatedBlock.h"
#include "board_view/EffectHandler.h"

namespace quillow {

// The ball that clears a colour. One more from its pool shows how it goes off.
class PopItem : public AnimatedBlock, public EffectHandler {
public:
    void PlayEffect(const BlockEffect& effect) override;

private:
    Task<> CoFire();
};

}  // namespace quillow
