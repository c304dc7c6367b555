// The touch area of an object of the world, or one that differs from the object's rectangle.
#pragma once
#include "engine/data/Vector.h"
#include "engine/input/TouchArea.h"

namespace quillow {

class BoxCollider : public TouchArea {
public:
    Vector3 center;
    Vector3 size{1, 1, 1};  // In the object's own units. A box without depth is touched all the same.

    void Describe(Fields& fields) override;

protected:
    bool Contains(Vector2 own) const override;
    float Depth() const override;
};

}  // namespace quillow
