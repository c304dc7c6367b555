// Puts the children into cells of one size, row by row from the top.
#pragma once
#include "engine/ui/LayoutGroup.h"

namespace quillow {

class GridLayout : public LayoutGroup {
public:
    Vector2 cellSize{100, 100};
    Vector2 spacing;
    int columns = 0;  // 0: as many as fit.

    void Describe(Fields& fields) override;
    LengthWish Wish(Axis axis) const override;
    int ColumnsThatFit() const;

private:
    void FindSlots(Axis axis, std::vector<Slot>& slots) const override;
    float LengthOf(int cells, Axis axis) const;
};

}  // namespace quillow
