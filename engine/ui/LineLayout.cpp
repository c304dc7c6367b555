/*
 * Sets children in a row or a column. Along its axis the lengths add up and share the room; across
 * it each child is fitted on its own. Wish reports the sum to a layout further out, and FindSlots
 * uses the same wishes of the children, so that asking and placing agree.
 */
#include "engine/ui/LineLayout.h"

#include "engine/ui/ContentFitter.h"

namespace quillow {

static const Registered<LineLayout> lineLayout("LineLayout");

void LineLayout::Describe(Fields& fields)
{
    LayoutGroup::Describe(fields);
    fields("axis", axis);
    fields("spacing", spacing);
    fields("setsWidth", setsWidth);
    fields("setsHeight", setsHeight);
    fields("spreads", spreads);
}

LengthWish LineLayout::WishOfChild(const Node& child, Axis along) const
{
    LengthWish wish;
    if (Sets(along)) {
        wish = Layout::WishOf(child, along);
    } else {
        const auto* fitter = child.Find<ContentFitter>();
        const float fitted = fitter ? fitter->FittedLength(along) : -1;
        const float length = fitted >= 0 ? fitted : Along(child.Rect()->Size(), along);
        // A length that is not set here can neither shrink nor grow.
        wish = {length, length, 0};
    }
    // Also for children whose length is not set: they get a share of the room and stand within it.
    if (spreads && along == axis) wish.flexible = std::max(wish.flexible, 1.0f);
    return wish;
}

LengthWish LineLayout::Wish(Axis along) const
{
    return Sum(along, Members() | std::views::transform([&](auto& child) { return WishOfChild(*child, along); }));
}

// Of those of the children.
template <class Wishes>
LengthWish LineLayout::Sum(Axis along, Wishes&& wishes) const
{
    LengthWish all{0, 0, 0};
    int count = 0;
    for (const LengthWish wish : wishes) {
        // Lengths add up along the line; across it the largest counts.
        const auto add = [&](float& total, float own) { total = along == axis ? total + own : std::max(total, own); };
        add(all.minimum, wish.minimum);
        add(all.preferred, wish.preferred);
        add(all.flexible, wish.flexible);
        ++count;
    }
    // Three children of 50 with spacing 10 and padding 5 at both ends want 180. Without children
    // there is no gap, not a negative one.
    const float gaps = along == axis ? spacing * float(std::max(count, 1) - 1) : 0;
    const float fixed = padding.Total(along) + gaps;
    return {all.minimum + fixed, all.preferred + fixed, all.flexible};
}

void LineLayout::FindSlots(Axis along, std::vector<Slot>& slots) const
{
    along == axis ? FindSlotsInLine(slots) : FindSlotsAcross(along, slots);
}

void LineLayout::FindSlotsInLine(std::vector<Slot>& slots) const
{
    static std::vector<LengthWish> wishes;  // Kept between frames for its memory.
    wishes.clear();
    for (const auto& child : Members()) wishes.push_back(WishOfChild(*child, axis));
    const LengthWish all = Sum(axis, wishes);
    const float room = Along(GetNode().Rect()->Size(), axis);
    const float free = std::max(0.0f, room - all.preferred);
    const float range = all.preferred - all.minimum;
    // With minimum 100, preferred 200 and room 150 this is 0.5, and each child stands halfway
    // between its two lengths. Below the minimum it stays 0, and the line runs out of the group.
    const float part =
        range > 0 ? std::clamp((room - all.minimum) / range, 0.0f, 1.0f) : 1;  // From least to preferred.
    const float alignmentPart = AlignmentFromStart(axis);

    // Flexible children use up the free room, so alignment moves the line only when there are
    // none.
    float start = padding.Before(axis) + (all.flexible > 0 ? 0 : alignmentPart * free);
    for (auto wish = wishes.begin(); const auto& child : Members()) {
        // Of 100 free units, children with flexible 1 and 3 get 25 and 75.
        const float share = all.flexible > 0 ? free * wish->flexible / all.flexible : 0;
        const float length = Lerp(wish->minimum, wish->preferred, part) + share;
        const float own = Sets(axis) ? length : wish->preferred;
        // A child that keeps its own length is aligned within the length it was given.
        slots.push_back({start + alignmentPart * (length - own), own, child->InstanceId()});
        start += length + spacing;
        ++wish;
    }
}

void LineLayout::FindSlotsAcross(Axis along, std::vector<Slot>& slots) const
{
    const float room = Inside(along);
    for (const auto& child : Members()) {
        const LengthWish wish = WishOfChild(*child, along);
        // In a room of 80, a child that prefers 50 gets 50, a flexible one 80.
        const float most = wish.flexible > 0 ? room : wish.preferred;
        const float length =
            Sets(along) ? std::clamp(room, wish.minimum, std::max(wish.minimum, most)) : wish.preferred;
        slots.push_back(
            {padding.Before(along) + AlignmentFromStart(along) * (room - length), length, child->InstanceId()});
    }
}

}  // namespace quillow
