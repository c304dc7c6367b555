// Short ways to what is often done with scene objects.
#pragma once
#include "engine/scene/Node.h"

namespace quillow {

inline void SetLocalPositionY(Node& node, float y)
{
    const Vector3 now = node.LocalPosition();
    node.SetLocalPosition({now.x, y, now.z});
}
inline void SetLocalPositionZ(Node& node, float z)
{
    const Vector3 now = node.LocalPosition();
    node.SetLocalPosition({now.x, now.y, z});
}
inline void SetDefault(Node& node)
{
    node.SetLocalPosition({});
    node.SetLocalRotation({});
    node.SetLocalScale({1, 1, 1});
}

inline bool SetActiveOptimizely(Node* node, bool active)  // Whether that changed anything.
{
    if (!node || node->IsActiveSelf() == active) return false;
    node->SetActive(active);
    return true;
}

template <class T>
T* FindInParent(const Node& node)  // The node itself is not searched, unlike in `Node::FindInParents`.
{
    return node.Parent() ? node.Parent()->FindInParents<T>() : nullptr;
}

}  // namespace quillow
