/*
 * Finds the frontmost touch area under a pixel. Areas enter a shared list when constructed and
 * leave it when destroyed; `FindNode` asks each whether it is touched and keeps the one in front,
 * null if there is none. On equal rank the earlier one stays.
 */
#include "engine/TouchArea.h"

#include "engine/Input.h"
#include "engine/Node.h"

namespace quillow {
namespace {

const Registered<TouchArea> touchArea("TouchArea");
const Registered<TouchDetector> touchDetector("TouchDetector");

std::vector<TouchArea*>& Areas()
{
    static std::vector<TouchArea*> areas;
    return areas;
}

bool IsOnCanvas(const Node* node)
{
    while (node && !node->Rect()) node = node->Parent();
    return node;
}

// What is drawn later compares greater: first the sorting order of its canvas or group, then its place in the tree.
std::vector<int> DrawingOrder(const Node& node)
{
    std::vector<int> order;
    int sortingOrder = 0;
    for (const Node* at = &node; at->Parent(); at = at->Parent()) {
        // The nearest sorting order other than 0 wins; 0 leaves the choice to the parents.
        if (sortingOrder == 0) sortingOrder = at->sortingOrder;
        order.push_back(at->SiblingIndex());
    }
    order.push_back(sortingOrder);
    // Collected from the node upwards, but compared from the root down. A child follows its
    // parent, as {0, 2, 1} is greater than {0, 2}.
    std::ranges::reverse(order);
    return order;
}

}  // namespace

TouchArea::TouchArea()
{
    Areas().push_back(this);
}

TouchArea::~TouchArea()
{
    std::erase(Areas(), this);
}

Node* TouchArea::FindNode(Vector2 pixel)
{
    const Vector2 world = Input::ToWorld(pixel);
    const TouchArea* front = nullptr;
    for (const TouchArea* area : Areas())
        if (area->IsTouchedAt(world) && (!front || area->IsInFrontOf(*front))) front = area;
    return front ? &front->GetNode() : nullptr;
}

bool TouchArea::Contains(Vector2 own) const
{
    return GetNode().Rect() && GetNode().Rect()->Rect().Contains(own);
}

float TouchArea::Depth() const
{
    return GetNode().Position().z;
}

bool TouchArea::IsTouchedAt(Vector2 world) const
{
    if (!IsRunning()) return false;
    const Placement& place = GetNode().World();
    // Zero when both axes fall on one line: right (2, 0) with up (0, 0) gives 0.
    const bool isVisible = place.right.x * place.up.y != place.right.y * place.up.x;  // Not scaled to nothing.
    if (!isVisible || !Contains(place.OwnPoint(world).XY())) return false;
    // Starts at the object itself, so its own filters count too, and a single refusal is enough.
    for (const Node* node = &GetNode(); node; node = node->Parent())
        for (const auto& component : node->Components()) {
            const auto* filter = dynamic_cast<const TouchFilter*>(component.get());
            if (filter && !filter->LetsTouchAt(world)) return false;
        }
    return true;
}

bool TouchArea::IsInFrontOf(const TouchArea& other) const
{
    const bool isOnCanvas = IsOnCanvas(&GetNode());
    if (isOnCanvas != IsOnCanvas(&other.GetNode())) return isOnCanvas;
    // Off the canvas the smaller z is in front; equal depths fall through to the drawing order.
    if (!isOnCanvas && Depth() != other.Depth()) return Depth() < other.Depth();
    return DrawingOrder(GetNode()) > DrawingOrder(other.GetNode());
}

}  // namespace quillow
