#pragma once

namespace quillow {

struct BlockEffect;

// Shows an effect. Each object in a pool of effects carries one, and goes back to its pool by itself when all is over.
class EffectHandler {
public:
    virtual void PlayEffect(const BlockEffect& effect) = 0;

protected:
    ~EffectHandler() = default;
};

}  // namespace quillow
