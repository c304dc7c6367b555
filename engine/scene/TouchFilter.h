// Implemented by components that may keep touches from their own object and all that hangs below it.
#pragma once
#include "engine/data/Vector.h"

namespace quillow {

class Node;

class TouchFilter {
public:
    virtual bool LetsTouchAt(Vector2 world, const Node& target) const = 0;

protected:
    ~TouchFilter() = default;
};

}  // namespace quillow
