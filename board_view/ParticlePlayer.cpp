/*
 * Starts a list of particle effects together, works out when the last particle of the slowest one
 * is gone, and gives the object back to its pool after that time. A second component, which works
 * on its own, changes one effect as it starts, so that its emitters give a single burst of a set
 * size.
 */
#include <algorithm>
#include <vector>

#include "engine/draw/Particles.h"
#include "engine/scene/Component.h"
#include "engine/scene/Node.h"
#include "ui/pools/ObjectPoolManager.h"

namespace quillow {
namespace {

// Plays several particle effects together; then its object goes back to its pool.
class ParticlePlayer : public Component {
public:
    void Describe(Fields& fields) override;
    float Play();  // Returns the seconds until the last particle is gone.

private:
    Task<> CoReturn(float seconds);
    std::vector<Particles*> particleSystems;
};

const Registered<ParticlePlayer> registered("ParticlePlayer");

// One burst of so many particles, whatever the effect itself says.
class ParticleEmisionCount : public Component {
    void Describe(Fields& fields) override
    {
        fields.Optional("PS", particles);
        fields("emisionCount", emisionCount);
    }
    void Started() override
    {
        if (!particles) return;
        // The change goes into a copy that replaces the effect of this one `Particles`; the effect
        // it had before stays as it was.
        auto effect = std::make_shared<ParticleEffect>(particles->GetEffect());
        for (ParticleEmitter& emitter : effect->emitters) {
            emitter.count = emisionCount;
            emitter.rate = 0;
        }
        particles->SetEffect(effect);
    }

    Particles* particles = nullptr;
    int emisionCount = 0;
};
const Registered<ParticleEmisionCount> particleEmisionCount("ParticleEmisionCount");

void ParticlePlayer::Describe(Fields& fields)
{
    fields("particleSystems", particleSystems);
    fields.Action("Play", [this] { Play(); });
}

float ParticlePlayer::Play()
{
    float seconds = 0;
    for (Particles* particles : particleSystems) {
        // Those that play at once are not started here, but their time still counts below.
        if (!particles->playsAtOnce) particles->Play();
        // An emitter with a delay of 0.2, a duration of 1 and a longest lifetime of 0.5 takes 1.7
        // seconds. Without any emitters the wait is 0.
        for (const ParticleEmitter& emitter : particles->GetEffect().emitters)
            seconds = std::max(seconds, emitter.delay + emitter.duration + emitter.lifetime.y);
    }
    StartRoutine(CoReturn(seconds));
    return seconds;
}

Task<> ParticlePlayer::CoReturn(float seconds)
{
    co_await Seconds(seconds);
    ObjectPoolManager::Instance().ReturnObject(&GetNode());
}

}  // namespace
}  // namespace quillow
