/*
 * Emits, moves and draws the particles of one effect. Playing sets the time to zero and brings the
 * first burst; each update then moves and ages what is there, removes what has outlived its
 * lifetime, and adds as many as fall between the old time and the new. Emission is the difference
 * of two totals since the start, so fractions of a particle are not lost between steps. Particles
 * keep plain pointers to their emitter, so the shared effect must outlive them.
 */
#include "engine/draw/Particles.h"

#include "engine/data/Random.h"
#include "engine/draw/Attention.h"
#include "engine/draw/SpriteShape.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"

namespace quillow {
namespace {

const Registered<Particles> registered("Particles");

float Chance(Vector2 range)
{
    return looksRandom.Between(range.x, range.y);
}

template <class T>
const T& Pick(const std::vector<T>& all)
{
    return all[looksRandom.Below(int(all.size()))];
}

// The value of an evenly spread list at a part of a life.
float OverLife(const std::vector<float>& values, float part)
{
    if (values.empty()) return 1;
    // For the values 1, 1, 0 at part 0.75 this is 1.5: halfway between the second value and the
    // third, so 0.5.
    const float at = std::min(part, 1.0f) * float(values.size() - 1);
    const size_t index = size_t(at);
    return index + 1 < values.size() ? Lerp(values[index], values[index + 1], at - float(index)) : values.back();
}

// How many have begun at a time since the effect was played.
int CountUntil(const ParticleEmitter& emitter, double time)
{
    time -= emitter.delay;
    if (time < 0) return 0;
    const double duration = std::max<double>(emitter.duration, GameLoop::stepSeconds);
    const int rounds = emitter.loops ? 1 + int(time / duration) : 1;
    // With count 5, rate 10 and duration 1, time 2.5 gives 5 * 3 + 25 = 40 when looping, else 5 +
    // 10 = 15.
    return emitter.count * rounds + int(emitter.rate * (emitter.loops ? time : std::min(time, duration)));
}

bool IsOver(const ParticleEmitter& emitter, double time)
{
    // Without a rate there is only the burst, which is out once the delay has passed.
    return !emitter.loops && time >= emitter.delay + (emitter.rate > 0 ? emitter.duration : 0);
}

}  // namespace

void Particles::Describe(Fields& fields)
{
    Drawable::Describe(fields);
    const std::string before = effectName;
    fields("effect", effectName);
    fields("playsAtOnce", playsAtOnce);
    if (effectName != before) SetEffect(ParticleEffect::Get(effectName));
}

void Particles::SetEffect(std::shared_ptr<const ParticleEffect> value)
{
    // Before the old effect is let go, as the particles point into it.
    Clear();
    effect = std::move(value);
    if (IsRunning()) Enabled();
}

void Particles::Enabled()
{
    if (playsAtOnce) Play();
}

void Particles::Play()
{
    if (!effect || !IsRunning()) return;
    isEmitting = true;
    time = 0;
    // From before the start, where the total is 0; from 0 the first burst would count as already
    // out.
    Emit(-1, 0);
}

void Particles::Stop()
{
    isEmitting = false;
}

void Particles::Clear()
{
    Stop();
    particles.clear();
}

void Particles::Update()
{
    const float seconds = GameLoop::DeltaTime();
    if (seconds <= 0) return;
    for (Particle& particle : particles) Move(particle, seconds);
    std::erase_if(particles, [](const Particle& particle) { return particle.age >= particle.lifetime; });
    // While nobody looks, the time stands still too, so missed particles do not come in a heap
    // later. Asking isEmitting first matters: it is true only with an effect, which IsEndless
    // needs.
    if (!isEmitting || (IsEndless() && !Attention::IsOn(GetNode()))) return;
    Emit(time, time + seconds);
}

bool Particles::IsEndless() const
{
    return std::ranges::all_of(effect->emitters,
                               [&](const ParticleEmitter& emitter) { return emitter.loops || IsOver(emitter, time); });
}

void Particles::Emit(double from, double to)
{
    time = to;
    isEmitting = false;
    for (const ParticleEmitter& emitter : effect->emitters) {
        for (int count = CountUntil(emitter, to) - CountUntil(emitter, from); count > 0; --count) Add(emitter);
        isEmitting |= !IsOver(emitter, to);
    }
}

const Sprite* Particles::PickPicture(const ParticleEmitter& emitter) const
{
    const auto& pictures = emitter.pictures;
    if (pictures.empty()) return nullptr;
    if (!emitter.isVariant) return Pick(pictures).get();
    // A variant out of range takes the nearest picture: with three of them, -1 gives the first and
    // 7 the last.
    return pictures[std::min(size_t(std::max(variant, 0)), pictures.size() - 1)].get();
}

void Particles::Add(const ParticleEmitter& emitter)
{
    const float angle = (emitter.direction + Chance({-0.5f, 0.5f}) * emitter.spread) * radiansPerDegree;
    Particle added;
    added.emitter = &emitter;
    added.sprite = PickPicture(emitter);
    added.position = emitter.area * Vector2{Chance({-0.5f, 0.5f}), Chance({-0.5f, 0.5f})};
    added.velocity = Vector2{std::cos(angle), std::sin(angle)} * Chance(emitter.speed);
    added.age = 0;
    added.lifetime = Chance(emitter.lifetime);
    added.size = Chance(emitter.size);
    added.rotation = Chance(emitter.rotation);
    added.spin = Chance(emitter.spin);
    added.color = emitter.colors.empty() ? Color() : Pick(emitter.colors);
    if (emitter.isTinted) added.color = added.color * tint;
    // Placed in the world at birth, size included, since Draw then leaves out the object's
    // placement.
    if (emitter.staysInWorld) {
        const Placement& place = GetNode().World();
        added.position = place.Point(added.position).XY();
        added.velocity = place.Direction(added.velocity);
        added.size *= Length(place.up);
    }
    particles.push_back(added);
}

void Particles::Move(Particle& particle, float seconds)
{
    const ParticleEmitter& emitter = *particle.emitter;
    particle.age += seconds;
    // The exponential slows by the same part per second whatever the step: drag 1 alone leaves
    // about 37 % of the speed after a second.
    particle.velocity = (particle.velocity + emitter.gravity * seconds) * std::exp(-emitter.drag * seconds);
    particle.position = particle.position + particle.velocity * seconds;
    particle.rotation += particle.spin * seconds;
}

void Particles::Draw(Canvas& canvas)
{
    for (const Particle& particle : particles) Draw(canvas, particle);
}

void Particles::Draw(Canvas& canvas, const Particle& particle) const
{
    const ParticleEmitter& emitter = *particle.emitter;
    const float part = particle.age / particle.lifetime;
    const Vector2 picture = particle.sprite ? particle.sprite->size : Vector2{1, 1};
    // The longer side gets the particle's size: a picture of 2 by 1 at size 0.5 is scaled by 0.25
    // to 0.5 by 0.25.
    const float scale = particle.size * OverLife(emitter.sizeOverLife, part) / std::max(picture.x, picture.y);
    const float angle = particle.rotation * radiansPerDegree;
    const Vector2 right = Vector2{std::cos(angle), std::sin(angle)} * scale, up{-right.y, right.x};

    Placement place = emitter.staysInWorld ? Placement() : GetNode().World();
    place = {place.Direction(right), place.Direction(up), place.Point(particle.position)};
    Color shown = color * particle.color;
    shown.a *= OverLife(emitter.alphaOverLife, part);
    SpriteShape().Draw(canvas, particle.sprite, place, {picture * -0.5f, picture * 0.5f}, {shown, emitter.glow});
}

}  // namespace quillow
