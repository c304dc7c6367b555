/*
 * Describes a box as touch area: x and y decide whether a touch hits, z only how near it lies.
 */
#include "engine/input/BoxCollider.h"

#include "engine/scene/Node.h"

namespace quillow {

static const Registered<BoxCollider> boxCollider("BoxCollider");

void BoxCollider::Describe(Fields& fields)
{
    fields("center", center);
    fields("size", size);
}

bool BoxCollider::Contains(Vector2 own) const
{
    const Vector2 half = size.XY() * 0.5f;
    return Rectangle{center.XY() - half, center.XY() + half}.Contains(own);
}

float BoxCollider::Depth() const
{
    const float middle = GetNode().ToWorld(center).z;
    // Smaller z is nearer: middle 5 and world depth 2 give 4.
    return middle - std::abs(GetNode().World().depthScale * size.z) / 2;
}

}  // namespace quillow
