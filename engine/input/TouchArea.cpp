/*
 * Finds the node that a touch at a pixel belongs to. Areas enter a shared list when they are
 * constructed and leave it when destroyed; FindNode goes through the list, keeps those that
 * IsTouchedAt accepts and ranks them with IsInFrontOf.
 */
#include "engine/input/TouchArea.h"

#include "engine/draw/Camera.h"
#include "engine/draw/DrawOrder.h"
#include "engine/scene/Node.h"

namespace quillow {
namespace {

const Registered<TouchArea> touchArea("TouchArea");
const Registered<TouchDetector> touchDetector("TouchDetector");

std::vector<TouchArea*>& Areas()
{
    // Made at the first call, so it exists however early an area is constructed.
    static std::vector<TouchArea*> areas;
    return areas;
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
    const TouchArea* front = nullptr;
    for (const TouchArea* area : Areas())
        if (area->IsTouchedAt(pixel) && (!front || area->IsInFrontOf(*front))) front = area;
    return front ? &front->GetNode() : nullptr;
}

bool TouchArea::Contains(Vector2 own) const
{
    // Without a rectangle the node is touched nowhere, unless a derived class overrides this.
    return GetNode().Rect() && GetNode().Rect()->Rect().Contains(own);
}

float TouchArea::Depth() const
{
    return GetNode().Position().z;
}

bool TouchArea::IsTouchedAt(Vector2 pixel) const
{
    const Camera* camera = Camera::Of(GetNode());
    if (!IsRunning() || (camera && !camera->IsRunning())) return false;
    const Vector2 world = Camera::PixelToWorld(pixel, camera);
    const Placement& place = GetNode().World();
    // Compares the area the two axes span with zero: (2, 0) and (0, 3) give 6 against 0, while a
    // width of zero gives 0 on both sides.
    const bool isVisible = place.right.x * place.up.y != place.right.y * place.up.x;  // Not scaled to nothing.
    if (!isVisible || !Contains(place.OwnPoint(world).XY())) return false;
    for (const Node* node = &GetNode(); node; node = node->Parent())
        for (const auto& component : node->Components()) {
            // One refusal on the node or any ancestor is enough, so a canvas switched off blocks
            // all below it.
            const auto* filter = As<TouchFilter>(*component);
            if (filter && !filter->LetsTouchAt(world, GetNode())) return false;
        }
    return true;
}

bool TouchArea::IsInFrontOf(const TouchArea& other) const
{
    const bool isUi = DrawOrder::Of(GetNode()).isUi;
    if (isUi != DrawOrder::Of(other.GetNode()).isUi) return isUi;
    // Smaller z is nearer. Equal depths fall through to the order below.
    if (!isUi && Depth() != other.Depth()) return Depth() < other.Depth();
    return quillow::IsInFront(GetNode(), other.GetNode());
}

}  // namespace quillow
