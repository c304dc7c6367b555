/*
 * Turns a part of the time into a part of the way. Just the In form of each family is written out,
 * in gather; At gets the Out form by running it backwards, and InOut by joining two halves. A
 * curve, where there is one, replaces all of this.
 */
#include "engine/motion/Ease.h"

#include <cmath>
#include <numbers>

#include "engine/data/EnumName.h"
#include "engine/data/Fields.h"

namespace quillow {
namespace {

constexpr float pi = std::numbers::pi_v<float>;

float Bounce(float t)  // The "out" form: a ball that falls and comes to rest.
{
    // Since n is d squared, the first parabola reaches 1 at t = 1/d. The offsets make the others
    // meet at 1 too.
    constexpr float n = 7.5625f, d = 2.75f;
    if (t < 1 / d) return n * t * t;
    if (t < 2 / d) return t -= 1.5f / d, n * t * t + 0.75f;
    if (t < 2.5f / d) return t -= 2.25f / d, n * t * t + 0.9375f;
    return t -= 2.625f / d, n * t * t + 0.984375f;
}

float Elastic(float t, float amplitude, float period)
{
    // At 0 the formula leaves a small remainder, up to a 1024th of the amplitude, so the start
    // would jump.
    if (t <= 0 || t >= 1) return t;
    amplitude = std::max(amplitude, 1.0f);  // A smaller one could not reach the start.
    // Shifts the wave so that the sine is 1 / amplitude at t = 1, which makes the result exactly
    // one there.
    const float shift = period / (2 * pi) * std::asin(1 / amplitude);
    return -amplitude * std::exp2(10 * (t - 1)) * std::sin((t - 1 - shift) * 2 * pi / period);
}

}  // namespace

float Easing::At(float part, float duration) const
{
    if (curve) return curve->At(part);
    if (ease == Ease::Linear) return part;
    enum Form { In, Out, InOut };
    // Relies on the order of the enum: OutQuad is 5, (5 - 1) % 3 is 1, so Out, and 5 - 1 is
    // InQuad.
    const auto form = Form((int(ease) - 1) % 3);
    const auto gather = [&](float t) -> float {
        switch (Ease(int(ease) - form)) {
            case Ease::InSine:
                return 1 - std::cos(t * pi / 2);
            case Ease::InQuad:
                return t * t;
            case Ease::InCubic:
                return t * t * t;
            case Ease::InQuart:
                return t * t * t * t;
            case Ease::InQuint:
                return t * t * t * t * t;
            case Ease::InExpo:
                return t <= 0 ? 0 : std::exp2(10 * (t - 1));
            case Ease::InCirc:
                return 1 - std::sqrt(std::max(0.0f, 1 - t * t));
            case Ease::InBack: {
                const float overshoot = (strength != 0 ? strength : 1.70158f) * (form == InOut ? 1.525f : 1);
                return t * t * ((overshoot + 1) * t - overshoot);
            }
            case Ease::InElastic: {
                const float usual = form == InOut ? 0.45f : 0.3f;
                // Seconds become a part of the duration: 0.6 of 2 seconds is 0.3.
                return Elastic(t, strength, period > 0 && duration > 0 ? period / duration : usual);
            }
            case Ease::InBounce:
                return 1 - Bounce(1 - t);
            default:
                return t;
        }
    };
    if (form == In) return gather(part);
    if (form == Out) return 1 - gather(1 - part);
    // The second half is the first one turned about the middle: InOutQuad at 0.75 gives 1 - 0.25 /
    // 2 = 0.875.
    return part < 0.5f ? gather(2 * part) / 2 : 1 - gather(2 - 2 * part) / 2;
}

std::span<const ChoiceName> NamesOf(Ease)
{
    return ChoicesOf<Ease>();
}

}  // namespace quillow
