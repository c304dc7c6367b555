#pragma once
#include <functional>
#include <string>
#include <tuple>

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

// Several values as one, none of which is a place of its own.
template <class T1, class T2>
using DoublePoint = std::tuple<T1, T2>;
template <class T1, class T2, class T3>
using TriplePoint = std::tuple<T1, T2, T3>;
template <class T1, class T2, class T3, class T4>
using QuadruplePoint = std::tuple<T1, T2, T3, T4>;
template <class... T>
using MultiplePoint = std::tuple<T...>;

}  // namespace quillow

template <>
struct std::hash<quillow::Point> {
    size_t operator()(quillow::Point point) const { return size_t(point.x ^ point.y); }
};
