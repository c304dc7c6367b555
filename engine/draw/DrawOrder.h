// What is drawn above what: first by the sorting order of the nearest object above that has one, then the canvases
// above the world, then, in the world, by depth. Equals are drawn in the order of the tree.
#pragma once
#include <compare>
#include <cstdint>

namespace quillow {

class Node;

struct DrawOrder {
    static constexpr double depthStep = 0.00001;  // World units; finer differences do not count.

    int sortingOrder = 0;
    bool isUi = false;
    int64_t nearness = 0;  // In depth steps; 0 on canvases.

    static DrawOrder Of(const Node& node);
    void SetDepth(float z);

    auto operator<=>(const DrawOrder&) const = default;
};

// Whether `a` is drawn above `b`. What hangs below an object is drawn above it, all else being equal.
bool IsInFront(const Node& a, const Node& b);

}  // namespace quillow
