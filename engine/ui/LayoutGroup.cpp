/*
 * Places the children of a group along one axis at a time. The derived class computes a slot for
 * each member, and Arrange touches the children only if some slot differs from the last time.
 */
#include "engine/ui/LayoutGroup.h"

#include "engine/ui/LayoutElement.h"

namespace quillow {
namespace {

void Place(Node& child, Axis axis, float start)
{
    RectTransform& rect = *child.Rect();
    Vector2 position = rect.AnchoredPosition();
    if (axis == Axis::Horizontal)
        position.x = start + rect.Size().x * rect.Pivot().x;
    else
        position.y = -start - rect.Size().y * (1 - rect.Pivot().y);
    rect.SetAnchoredPosition(position);
}

// At the upper left corner, whatever the size of the group.
void Hang(Node& child)
{
    RectTransform& rect = *child.Rect();
    // Read first, because new anchors change what the size comes to.
    const Vector2 size = rect.Size();
    rect.SetAnchors({0, 1}, {0, 1});
    rect.SetSizeDelta(size);
}

}  // namespace

void Padding::Describe(Fields& fields)
{
    fields("left", left);
    fields("right", right);
    fields("top", top);
    fields("bottom", bottom);
}

void LayoutGroup::Describe(Fields& fields)
{
    fields("padding", padding);
    fields("alignment", alignment);
}

void LayoutGroup::Arrange(Axis axis)
{
    if (!GetNode().Rect()) return;
    static std::vector<Slot> slots;  // Kept between frames for its memory.
    slots.clear();
    FindSlots(axis, slots);
    if (isMirrored && axis == Axis::Horizontal)
        for (Slot& slot : slots) slot.start = GetNode().Rect()->Size().x - slot.start - slot.length;
    auto& before = placed[size_t(axis)];
    if (slots == before) return;
    // Slots and members run side by side, so FindSlots must add exactly one for each, in the same
    // order.
    for (auto slot = slots.begin(); const auto& child : Members()) {
        Hang(*child);
        // Before Place, which reckons with the new size.
        Layout::SetLength(*child, axis, slot->length);
        Place(*child, axis, slot->start);
        ++slot;
    }
    before.swap(slots);
}

bool LayoutGroup::TakesPart(const std::unique_ptr<Node>& child)
{
    if (!child->IsActiveSelf() || !child->Rect()) return false;
    const auto* element = child->Find<LayoutElement>();
    return !element || !element->isIgnored;
}

float LayoutGroup::Inside(Axis axis) const
{
    return Along(GetNode().Rect()->Size(), axis) - padding.Total(axis);
}

}  // namespace quillow
