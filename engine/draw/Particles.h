// Plays a particle effect at its object. Chance comes from `looksRandom`, so no effect changes a game. One that never
// ends brings nothing new while nobody looks.
#pragma once
#include "engine/draw/Drawable.h"
#include "engine/draw/ParticleEffect.h"

namespace quillow {

class Particles : public Drawable {
public:
    void SetEffect(std::shared_ptr<const ParticleEffect> value);
    const ParticleEffect& GetEffect() const { return *effect; }  // Only when it has one.

    void Play();   // From the start; particles that are still there stay.
    void Stop();   // No new ones come; the others live on.
    void Clear();  // All are gone at once.
    bool IsPlaying() const { return isEmitting || !particles.empty(); }
    int Count() const { return int(particles.size()); }

    void Draw(Canvas& canvas) override;
    void Describe(Fields& fields) override;

    bool playsAtOnce = true;  // Whenever the object appears.
    Color tint;               // For the emitters that want it,
    int variant = 0;          // so that one effect serves all colours and lives of a thing.

private:
    struct Particle {
        const ParticleEmitter* emitter;
        const Sprite* sprite;
        Vector2 position, velocity;  // Of the object, or of the world when it stays there.
        float age, lifetime, size, rotation, spin;
        Color color;
    };

    void Enabled() override;
    void Update() override;
    void Disabled() override { Clear(); }
    bool IsEndless() const;             // Only what never ends is left.
    void Emit(double from, double to);  // Seconds since it was played.
    const Sprite* PickPicture(const ParticleEmitter& emitter) const;
    void Add(const ParticleEmitter& emitter);
    static void Move(Particle& particle, float seconds);
    void Draw(Canvas& canvas, const Particle& particle) const;

    std::string effectName;
    std::shared_ptr<const ParticleEffect> effect;
    std::vector<Particle> particles;
    double time = 0;  // Seconds since it was played.
    bool isEmitting = false;
};

}  // namespace quillow
