// Ways that a tween can take instead of the straight one.
//
//  MoveTo(coin, Path::Bezier({3, 0}, {3, 5}, counter.Position()), 0.7).SetEase(Ease::Linear);
#pragma once
#include <vector>

#include "engine/motion/TweenState.h"

namespace quillow {

// A line or curve from where the object stands, travelled at constant speed.
class Path final : public TweenRoute {
public:
    static Path Bezier(Vector3 firstControl, Vector3 secondControl, Vector3 end);
    static Path Lines(std::vector<Vector3> points);
    static Path Smooth(std::vector<Vector3> points);  // A curve through all of them (Catmull-Rom).

    void Begin(Vector3 from, Vector3 to) override;
    Vector3 At(float part) const override;

private:
    enum class Kind { Bezier, Lines, Smooth };
    struct Segment {  // All kinds become cubic curves.
        Vector3 start, firstControl, secondControl, end;
        Vector3 At(float t) const;
    };
    static constexpr int stepsPerSegment = 10;  // In which its length is measured.

    Path(Kind kind, std::vector<Vector3> points) : kind(kind), points(std::move(points)) {}
    Segment MakeSegment(const std::vector<Vector3>& all, size_t index) const;

    Kind kind;
    std::vector<Vector3> points;
    std::vector<Segment> segments;
    std::vector<float> lengths;  // Up to the end of each step.
};

// Arcs over the straight way.
class JumpRoute final : public TweenRoute {
public:
    JumpRoute(float height, int jumps) : height(height), jumps(float(jumps)) {}
    void Begin(Vector3 start, Vector3 end) override { from = start, to = end; }
    Vector3 At(float part) const override;

private:
    float height, jumps;
    Vector3 from, to;
};

// Darts to and fro, less and less, and comes back to where it began.
class ShakeRoute final : public TweenRoute {
public:
    ShakeRoute(float strength, int turns) : strength(strength), turns(turns) {}
    void Begin(Vector3 from, Vector3 to) override;
    Vector3 At(float part) const override;

private:
    float strength;
    int turns;
    std::vector<Vector3> points;
};

}  // namespace quillow
