// What effects show and when: a row for each in EffectKinds.cpp. How it looks is data: particles and animations.
#pragma once
#include <memory>
#include <span>
#include <vector>

#include "board/BlockTypes.h"

namespace quillow {

struct BlockEffect;
class ParticleEffect;

// What begins at one moment of an effect.
struct EffectStep {
    float after = 0;              // Seconds since the step before.
    const char* state = nullptr;  // Of the effect's animation.
    std::shared_ptr<const ParticleEffect> particles = nullptr;
    const char* sound = nullptr;
};

struct EffectRow {
    const char* name;  // Of the pool.

    // For which blocks. The first row that fits is played.
    BlockKind kind = BlockType::NONE;  // NONE: all.
    int life = -1;                     // Before the hit. -1: any.

    std::vector<EffectStep> steps;
    float rest = 1;  // Seconds from the last step until it is over.
};

class EffectKinds {
public:
    static const EffectRow& Get(const BlockEffect& effect);  // A plain burst in place of one that has no row.
    static std::span<const EffectRow> All();
};

}  // namespace quillow
