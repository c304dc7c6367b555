// What a particle effect looks like, as data: one or several emitters that work together.
//
//  { "emitters": [
//      { "sprites": ["particle_splash", "particle_dot"], "count": 12, "lifetime": [0.4, 0.7], "speed": [2, 4],
//        "gravity": [0, -9], "size": [0.2, 0.35], "sizeOverLife": [1, 1, 0], "spin": [-180, 180] },
//      { "sprites": ["particle_glow"], "rate": 30, "duration": 0.5, "glow": 1 } ] }
//
// Pairs such as [0.4, 0.7] are the least and the most of what each particle draws by chance. "...OverLife" lists are
// spread evenly from birth to death. Lengths are units of the object, angles degrees, counter-clockwise.
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/data/Vector.h"
#include "engine/draw/Sprites.h"

namespace quillow {

class Fields;

struct ParticleEmitter {
    int count = 0;       // All at once, at the start of each round.
    float rate = 0;      // Beside them, in each second of the duration.
    float duration = 1;  // Seconds of a round.
    float delay = 0;     // Before the first round.
    bool loops = false;

    Vector2 area;                                     // Width and height of where they begin, around the object.
    float direction = 90;                             // Upwards.
    float spread = 360;                               // The whole angle around the direction.
    Vector2 lifetime{1, 1}, speed{1, 1}, size{1, 1};  // The size of the picture's longer side.
    Vector2 rotation, spin;                           // At the start; in each second.
    Vector2 gravity;
    float drag = 0;             // The part of its speed that it loses in a second, at the present speed.
    bool staysInWorld = false;  // It does not follow the object once it has begun.

    std::vector<std::string> sprites;  // Each particle is one of them,
    bool isVariant = false;            // or all are the one that `Particles::variant` says.
    std::vector<Color> colors;         // And has one of these, or white.
    bool isTinted = false;             // Mixed with `Particles::tint`.
    std::vector<float> sizeOverLife, alphaOverLife;
    float glow = 0;

    void Describe(Fields& fields);
    std::vector<SpriteRef> pictures;  // Of `sprites`.
};

class ParticleEffect {
public:
    // From "particles/NAME.json", read once.
    static std::shared_ptr<const ParticleEffect> Get(const std::string& name);

    void Describe(Fields& fields);
    std::vector<ParticleEmitter> emitters;
};

}  // namespace quillow
