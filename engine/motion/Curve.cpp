/*
 * Evaluates a cubic Hermite curve: At picks the two keys around a time, and Between blends their
 * values and slopes.
 */
#include "engine/motion/Curve.h"

#include <algorithm>

#include "engine/data/Fields.h"

namespace quillow {

float Curve::At(float time) const
{
    if (keys.empty()) return 0;
    // The next key is strictly later, so the length in Between is above zero even when two keys
    // share a time.
    const auto next = std::find_if(keys.begin(), keys.end(), [&](const Key& key) { return key.time > time; });
    if (next == keys.begin()) return keys.front().value;
    if (next == keys.end()) return keys.back().value;
    return Between(next[-1], *next, time);
}

float Curve::Between(const Key& a, const Key& b, float time)
{
    const float length = b.time - a.time, t = (time - a.time) / length;
    const float t2 = t * t, t3 = t2 * t;
    // Slopes are per unit of time, hence the length. Flat from 0 to 10, a quarter of the way gives
    // 1.5625.
    return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * length * a.outTangent + (3 * t2 - 2 * t3) * b.value +
           (t3 - t2) * length * b.inTangent;
}

void Curve::Describe(Fields& fields)
{
    fields("keys", keys);
}

void Curve::Key::Describe(Fields& fields)
{
    fields("time", time);
    fields("value", value);
    fields("inTangent", inTangent);
    fields("outTangent", outTangent);
}

}  // namespace quillow
