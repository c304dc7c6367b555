// What effects show and when: a row in EffectKinds.cpp for each that is more than particles and one sound. How it looks
// is data: particles and animations.
#pragma once
#include <concepts>
#include <memory>
#include <span>
#include <vector>

#include "board/DudeDadovConstant.h"

namespace quillow {

struct BlockEffect;
class ParticleEffect;

// Seconds, fixed or tuned by designers.
class EffectTime {
public:
    EffectTime(std::convertible_to<double> auto seconds) : seconds(double(seconds)) {}
    EffectTime(float Timing::* tuned) : tuned(tuned) {}
    double Get() const { return tuned ? GetTiming().*tuned : seconds; }

private:
    double seconds = 0;
    float Timing::* tuned = nullptr;
};

// Particles by name, read at once, so that no turn has to wait for them.
struct EffectParticles {
    EffectParticles() = default;
    EffectParticles(const char* name);  // "": none.
    std::shared_ptr<const ParticleEffect> effect;
    bool isGiven = false;
};

// Tiles around an effect lean in while it gathers force, or are pushed away, and swing back.
struct EffectPull {
    float strength = 0;  // In cells, beside it; below 0 it pushes.
    float reach = 0;     // In cells. There nothing is felt any more.
    double seconds = 0.07;
};

// What begins at one moment of an effect.
struct EffectStep {
    EffectTime after = 0;         // The step before.
    const char* state = nullptr;  // Of the effect's animation.
    EffectParticles particles{};
    const char* sound = nullptr;
    float volume = 1;  // Of the sound.
    EffectPull pull{};
};

enum class EffectPlace {
    Cell,
    Follows,    // It stays with its block.
    LeftOfRow,  // On the first cell of the row.
    TopOfColumn,
    KeepsInside,  // It reaches out to the left, or to the right when it stands at the left edge.
};

struct EffectRow {
    const char* name;

    // For which blocks. The first row that fits is played.
    BlockKind kind = BlockType::NONE;  // NONE: all.
    int life = -1;                     // Before the hit. -1: any.

    EffectStep start{};
    std::vector<EffectStep> later{};
    EffectTime rest = 1;  // From the last step until it is over.
    EffectPlace place = EffectPlace::Cell;
    bool keepsSize = false;     // It is drawn for cells of 1 unit and never follows the board's.
    bool needsColor = false;    // Without one it shows nothing.
    bool awaitsImpact = false;  // It begins when the clip of the block's view comes to its blow.
};

class EffectKinds {
public:
    static const EffectRow& Get(const BlockEffect& effect);  // A plain burst in place of one that does not exist.
    static std::span<const EffectRow> All();                 // Read when first asked for.
};

}  // namespace quillow
