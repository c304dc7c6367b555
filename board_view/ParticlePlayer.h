#pragma once
#include <vector>

#include "engine/scene/Component.h"

namespace quillow {

class Particles;

// Plays several particle effects together; then its object goes back to its pool.
class ParticlePlayer : public Component {
public:
    void Describe(Fields& fields) override;
    float Play();  // Returns the seconds until the last particle is gone.

private:
    Task<> CoReturn(float seconds);
    std::vector<Particles*> particleSystems;
};

}  // namespace quillow
