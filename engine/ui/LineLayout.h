// Puts the children side by side, or below each other.
#pragma once
#include "engine/ui/LayoutGroup.h"

namespace quillow {

class LineLayout : public LayoutGroup {
public:
    Axis axis = Axis::Horizontal;
    float spacing = 0;
    bool setsWidth = false;  // Children get the length they ask for, or less; else they keep theirs.
    bool setsHeight = false;
    bool spreads = false;  // Free room is shared out among all children, not only the flexible ones.

    void Describe(Fields& fields) override;
    LengthWish Wish(Axis along) const override;
    LengthWish WishOfChild(const Node& child, Axis along) const;

private:
    void FindSlots(Axis along, std::vector<Slot>& slots) const override;
    void FindSlotsInLine(std::vector<Slot>& slots) const;
    void FindSlotsAcross(Axis along, std::vector<Slot>& slots) const;
    template <class Wishes>
    LengthWish Sum(Axis along, Wishes&& wishes) const;
    bool Sets(Axis along) const { return along == Axis::Horizontal ? setsWidth : setsHeight; }
};

}  // namespace quillow
