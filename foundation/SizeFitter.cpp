#include "foundation/SizeFitter.h"

#include <cmath>

#include "engine/scene/Node.h"

namespace quillow {

static const Registered<SizeFitter> sizeFitter("SizeFitter");

void SizeFitter::FitTo(const Node& target)
{
    Node& node = GetNode();
    RectTransform& rect = *node.Rect();
    rect.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    rect.SetPivot(target.Rect()->Pivot());
    rect.SetSize(target.Rect()->Size());
    const Placement &to = target.World(), &around = node.Parent()->World();
    const auto turn = [](Vector2 axis) { return std::atan2(axis.y, axis.x) / radiansPerDegree; };
    node.SetLocalScale({Length(to.right) / Length(around.right), Length(to.up) / Length(around.up), 1});
    node.SetLocalRotation({0, 0, turn(to.right) - turn(around.right)});
    node.SetPosition(to.origin);
}

}  // namespace quillow
