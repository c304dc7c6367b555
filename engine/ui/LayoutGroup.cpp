#include "engine/ui/LayoutGroup.h"

#include "engine/scene/Node.h"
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
    const auto members = Members();
    auto slots = FindSlots(axis);
    if (isMirrored && axis == Axis::Horizontal)
        for (Slot& slot : slots) slot.start = GetNode().Rect()->Size().x - slot.start - slot.length;
    for (size_t i = 0; i < slots.size(); ++i) slots[i].child = members[i]->InstanceId();
    auto& before = placed[size_t(axis)];
    if (slots == before) return;
    for (size_t i = 0; i < slots.size(); ++i) {
        Hang(*members[i]);
        Layout::SetLength(*members[i], axis, slots[i].length);
        Place(*members[i], axis, slots[i].start);
    }
    before = std::move(slots);
}

std::vector<Node*> LayoutGroup::Members() const
{
    std::vector<Node*> members;
    for (const auto& child : GetNode().Children()) {
        const auto* element = child->Find<LayoutElement>();
        if (child->IsActiveSelf() && child->Rect() && !(element && element->isIgnored)) members.push_back(child.get());
    }
    return members;
}

float LayoutGroup::Inside(Axis axis) const
{
    return Along(GetNode().Rect()->Size(), axis) - padding.Total(axis);
}

}  // namespace quillow
