/*
 * Computes where a tween is on a way that need not be straight. Begin has to come before At: it
 * learns where the motion starts, and Path and ShakeRoute build their points from that. At then
 * turns a part of the way into a place, and copes with parts outside 0 to 1, which some eases
 * give.
 */
#include "engine/motion/Path.h"

#include <numbers>

#include "engine/data/Random.h"

namespace quillow {

Path Path::Bezier(Vector3 firstControl, Vector3 secondControl, Vector3 end)
{
    return Path(Kind::Bezier, {firstControl, secondControl, end});
}

Path Path::Lines(std::vector<Vector3> points)
{
    return Path(Kind::Lines, std::move(points));
}

Path Path::Smooth(std::vector<Vector3> points)
{
    return Path(Kind::Smooth, std::move(points));
}

void Path::Begin(Vector3 from, Vector3)
{
    std::vector<Vector3> all{from};
    all.insert(all.end(), points.begin(), points.end());
    // Begin may come again with another start, so the segments and lengths are built anew.
    segments.clear();
    if (kind == Kind::Bezier)
        segments.push_back({from, points[0], points[1], points[2]});
    else
        for (size_t i = 0; i + 1 < all.size(); ++i) segments.push_back(MakeSegment(all, i));

    lengths.clear();
    float length = 0;
    Vector3 last = from;
    for (const Segment& segment : segments)
        for (int step = 1; step <= stepsPerSegment; ++step) {
            const Vector3 next = segment.At(float(step) / stepsPerSegment);
            // A running total over all segments, measured along straight chords.
            lengths.push_back(length += Length(next - last));
            last = next;
        }
}

Path::Segment Path::MakeSegment(const std::vector<Vector3>& all, size_t index) const
{
    const Vector3 start = all[index], end = all[index + 1];
    // Controls at the thirds make the cubic a straight line travelled evenly.
    if (kind == Kind::Lines) return {start, Lerp(start, end, 1 / 3.0f), Lerp(start, end, 2 / 3.0f), end};
    // The ends lack a neighbour, so one is mirrored: from 2 to 5, the point before is -1.
    const Vector3 before = index > 0 ? all[index - 1] : start - (end - start);
    const Vector3 after = index + 2 < all.size() ? all[index + 2] : end + (end - start);
    // The slope at a point is half the way between its neighbours, and a control lies a third of
    // the slope away: a sixth.
    return {start, start + (end - before) * (1 / 6.0f), end - (after - start) * (1 / 6.0f), end};
}

Vector3 Path::Segment::At(float t) const
{
    const float u = 1 - t;
    return start * (u * u * u) + firstControl * (3 * u * u * t) + secondControl * (3 * u * t * t) + end * (t * t * t);
}

Vector3 Path::At(float part) const
{
    // Needs at least one segment. A path without length goes straight to its end.
    if (part >= 1 || lengths.back() <= 0) return segments.back().end;
    const float wanted = std::max(part, 0.0f) * lengths.back();
    const size_t step = size_t(std::lower_bound(lengths.begin(), lengths.end(), wanted) - lengths.begin());
    const float before = step > 0 ? lengths[step - 1] : 0, length = lengths[step] - before;
    const float inStep = length > 0 ? (wanted - before) / length : 0;
    return segments[step / stepsPerSegment].At((float(step % stepsPerSegment) + inStep) / stepsPerSegment);
}

Vector3 JumpRoute::At(float part) const
{
    // With 2 jumps, part 0.25 is the middle of the first, and 4 * 0.5 * 0.5 gives the full height.
    // Beyond the end no new jump begins.
    const float inJump = part >= 1 ? 1 : part * jumps - std::floor(part * jumps);
    return Lerp(from, to, part) + Vector3(0, 4 * height * inJump * (1 - inJump));
}

void ShakeRoute::Begin(Vector3 from, Vector3)
{
    constexpr float pi = std::numbers::pi_v<float>;
    points = {from};
    float angle = looksRandom.Between(0.0f, 2 * pi);
    for (int i = 0; i < turns; ++i) {
        // Four turns reach 1, 0.75, 0.5 and 0.25 of the strength.
        const float reach = strength * float(turns - i) / float(turns);
        points.push_back(from + Vector3(std::cos(angle), std::sin(angle)) * reach);
        angle += pi + looksRandom.Between(-pi / 2, pi / 2);  // Roughly to the other side.
    }
    points.push_back(from);
}

Vector3 ShakeRoute::At(float part) const
{
    const float at = std::clamp(part, 0.0f, 1.0f) * float(points.size() - 1);
    // At part 1 this keeps to the last pair, so that index + 1 exists.
    const size_t index = std::min(size_t(at), points.size() - 2);
    return Lerp(points[index], points[index + 1], at - float(index));
}

}  // namespace quillow
