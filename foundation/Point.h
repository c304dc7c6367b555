#pragma once
#include <functional>
#include <string>

namespace quillow {

// A cell of the board: the column from the left, the row from the bottom, both from 0.
struct Point {
    int x = 0, y = 0;

    static const Point Empty;

    bool operator==(const Point&) const = default;
    Point operator-(Point other) const { return {x - other.x, y - other.y}; }
    std::string ToString() const { return "[" + std::to_string(x) + "," + std::to_string(y) + "]"; }
};
inline constexpr Point Point::Empty = {};

}  // namespace quillow

template <>
struct std::hash<quillow::Point> {
    size_t operator()(quillow::Point point) const { return size_t(point.x ^ point.y); }
};
