#pragma once
#include "engine/data/Vector.h"

namespace quillow {

struct BlockEffect;
enum class BlockColor;

// Shows an effect. Each object in a pool of effects carries one, and goes back to its pool by itself when all is over.
class EffectHandler {
public:
    virtual void PlayEffect(const BlockEffect& effect) = 0;

protected:
    ~EffectHandler() = default;
};

// A little lighter than the tiles, as the pictures that it tints are not all white.
Color TintOf(BlockColor color);

}  // namespace quillow
