/*
 * Reads particle effects from JSON resources and keeps each by its name for the rest of the run,
 * so all who ask for one share the same constant data.
 */
#include "engine/draw/ParticleEffect.h"

#include <map>

#include "engine/scene/Resources.h"

namespace quillow {

void ParticleEmitter::Describe(Fields& fields)
{
    fields("count", count);
    fields("rate", rate);
    fields("duration", duration);
    fields("delay", delay);
    fields("loops", loops);
    fields("area", area);
    fields("direction", direction);
    fields("spread", spread);
    fields("lifetime", lifetime);
    fields("speed", speed);
    fields("size", size);
    fields("rotation", rotation);
    fields("spin", spin);
    fields("gravity", gravity);
    fields("drag", drag);
    fields("staysInWorld", staysInWorld);
    fields("sprites", sprites);
    fields("isVariant", isVariant);
    fields("colors", colors);
    fields("isTinted", isTinted);
    fields("sizeOverLife", sizeOverLife);
    fields("alphaOverLife", alphaOverLife);
    fields("glow", glow);
    // Looked up here, so that a new particle needs no search by name; cleared first, so that
    // describing again adds no duplicates.
    pictures.clear();
    for (const std::string& sprite : sprites) pictures.push_back(Sprites::Get(sprite));
}

void ParticleEffect::Describe(Fields& fields)
{
    fields("emitters", emitters);
}

std::shared_ptr<const ParticleEffect> ParticleEffect::Get(const std::string& name)
{
    static std::map<std::string, std::shared_ptr<const ParticleEffect>> all;
    // The reference stays valid while loading, since a map does not move its entries. It is filled
    // only afterwards, so an exception leaves it empty and the next call loads again.
    auto& found = all[name];
    if (found) return found;
    auto loaded = std::make_shared<ParticleEffect>();
    Resources::Load("particles/" + name + ".json", *loaded);
    return found = loaded;
}

}  // namespace quillow
