#pragma once
#include <vector>

#include "engine/ui/Layout.h"

namespace quillow {

struct DependentAnchor {
    enum class Method { PLUS, MULTIPLEX };

    Axis axis = Axis::Horizontal;
    Method method = Method::PLUS;
    float value = 0;
};

// Makes a rectangle as large as another size says: so much more, or so many times as much, along each axis.
struct DependentAnchorInfo {
    Node* target = nullptr;
    std::vector<DependentAnchor> anchors{{Axis::Horizontal}, {Axis::Vertical}};

    void Apply(Vector2 size) const;
};

}  // namespace quillow
