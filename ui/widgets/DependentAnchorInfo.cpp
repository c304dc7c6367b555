/*
 * Derives the size delta of the target from another size: with PLUS and 20, a source of 100 gives
 * 120. Axes without an anchor keep theirs.
 */
#include "ui/widgets/DependentAnchorInfo.h"

#include "engine/scene/Node.h"

namespace quillow {

void DependentAnchorInfo::Apply(Vector2 size) const
{
    for (const auto& [axis, method, value] : anchors) {
        Vector2 delta = target->Rect()->SizeDelta();
        const float source = Along(size, axis);
        Along(delta, axis) = method == DependentAnchor::Method::PLUS ? source + value : source * value;
        target->Rect()->SetSizeDelta(delta);
    }
}

}  // namespace quillow
