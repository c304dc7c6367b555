/*
 * Registers the mask and settles by rectangles, not by pixels, whether a touch at a point of the
 * world may reach an object below it.
 */
#include "engine/draw/Mask.h"

#include "engine/draw/Drawable.h"
#include "engine/scene/Node.h"

namespace quillow {

static const Registered<Mask> registered("Mask");

void Mask::Describe(Fields& fields)
{
    fields("showsPicture", showsPicture);
}

bool Mask::LetsTouchAt(Vector2 world, const Node& target) const
{
    const auto* picture = target.Find<Drawable>();
    // A target without a picture is still tested, as is one drawn inside.
    if (!IsRunning() || (picture && picture->maskUse != MaskUse::Inside)) return true;
    const auto covers = [&](const Node& node) {
        return !node.Rect() || node.Rect()->Rect().Contains(node.ToLocal(world).XY());
    };
    bool hasShape = false;
    for (const Drawable* shape : GetNode().FindAllInChildren<Drawable>()) {
        if (&shape->GetNode() != &GetNode() && shape->maskUse != MaskUse::Shape) continue;
        if (covers(shape->GetNode())) return true;
        hasShape = true;
    }
    // Once there is a shape, the bare rectangle no longer counts, even if the point missed them
    // all.
    return !hasShape && covers(GetNode());
}

}  // namespace quillow
