// Points, sizes, colours and placements. World and UI both have y upwards.
#pragma once
#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <numbers>

namespace quillow {

struct Vector2 {
    float x = 0, y = 0;
    bool operator==(const Vector2&) const = default;
};
struct Vector3 {
    float x = 0, y = 0, z = 0;
    Vector3() = default;
    constexpr Vector3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    constexpr Vector3(Vector2 v, float z = 0) : x(v.x), y(v.y), z(z) {}
    Vector2 XY() const { return {x, y}; }
    bool operator==(const Vector3&) const = default;
};
struct Color {
    float r = 1, g = 1, b = 1, a = 1;
    bool operator==(const Color&) const = default;
};

inline Vector2 operator+(Vector2 a, Vector2 b)
{
    return {a.x + b.x, a.y + b.y};
}
inline Vector2 operator-(Vector2 a, Vector2 b)
{
    return {a.x - b.x, a.y - b.y};
}
inline Vector2 operator*(Vector2 a, Vector2 b)
{
    return {a.x * b.x, a.y * b.y};
}
inline Vector2 operator*(Vector2 a, float f)
{
    return {a.x * f, a.y * f};
}
inline Vector3 operator+(Vector3 a, Vector3 b)
{
    return {a.x + b.x, a.y + b.y, a.z + b.z};
}
inline Vector3 operator-(Vector3 a, Vector3 b)
{
    return {a.x - b.x, a.y - b.y, a.z - b.z};
}
inline Vector3 operator*(Vector3 a, float f)
{
    return {a.x * f, a.y * f, a.z * f};
}
inline Color operator+(Color a, Color b)
{
    return {a.r + b.r, a.g + b.g, a.b + b.b, a.a + b.a};
}
inline Color operator-(Color a, Color b)
{
    return {a.r - b.r, a.g - b.g, a.b - b.b, a.a - b.a};
}
inline Color operator*(Color a, float f)
{
    return {a.r * f, a.g * f, a.b * f, a.a * f};
}
inline Color operator*(Color a, Color b)
{
    return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a};
}

inline uint8_t ToByte(float part)  // Of a colour, as pictures hold it.
{
    return uint8_t(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f);
}

inline constexpr float radiansPerDegree = std::numbers::pi_v<float> / 180;

inline float Length(Vector2 v)
{
    return std::hypot(v.x, v.y);
}
inline float Length(Vector3 v)
{
    return std::hypot(v.x, v.y, v.z);
}
inline Vector2 Normalised(Vector2 v)  // 1 long, or nothing when it was nothing.
{
    const float length = Length(v);
    return length > 0 ? v * (1 / length) : Vector2{};
}

template <class T>
T Lerp(T from, T to, float part)
{
    return from + (to - from) * part;
}

// An upright rectangle; `min` is its lower left corner.
struct Rectangle {
    Vector2 min, max;
    Vector2 Size() const { return max - min; }
    Vector2 Center() const { return (min + max) * 0.5f; }
    std::array<Vector2, 4> Corners() const { return {min, {min.x, max.y}, max, {max.x, min.y}}; }  // In order around.
    void Include(Vector2 p)  // Grows as far as the point.
    {
        min = {std::min(min.x, p.x), std::min(min.y, p.y)};
        max = {std::max(max.x, p.x), std::max(max.y, p.y)};
    }
    bool Touches(const Rectangle& other) const
    {
        return min.x <= other.max.x && min.y <= other.max.y && max.x >= other.min.x && max.y >= other.min.y;
    }
    bool Contains(Vector2 p) const { return p.x >= min.x && p.x <= max.x && p.y >= min.y && p.y <= max.y; }
    bool operator==(const Rectangle&) const = default;
};

// Where an object stands in the world: a turned, scaled plane seen straight from the front, and its depth.
struct Placement {
    Vector2 right{1, 0}, up{0, 1};  // Where the object's own axes point.
    Vector3 origin;
    float depthScale = 1;

    Vector2 Direction(Vector2 own) const { return right * own.x + up * own.y; }
    Vector3 Point(Vector3 own) const { return {Direction(own.XY()) + origin.XY(), origin.z + own.z * depthScale}; }
    // The object's own coordinates of a world point. An object scaled to nothing answers its origin.
    Vector3 OwnPoint(Vector3 world) const
    {
        const float area = right.x * up.y - right.y * up.x;
        const Vector2 d = world.XY() - origin.XY();
        const float depth = depthScale != 0 ? (world.z - origin.z) / depthScale : 0;
        if (area == 0) return {0, 0, depth};
        return {(d.x * up.y - d.y * up.x) / area, (d.y * right.x - d.x * right.y) / area, depth};
    }
};

}  // namespace quillow
