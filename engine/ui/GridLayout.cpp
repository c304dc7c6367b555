/*
 * Works out the length a grid wants and the slot of each child, separately for each axis. Both
 * take the number of columns from ColumnsThatFit, so without a fixed number the height depends on
 * the present width.
 */
#include "engine/ui/GridLayout.h"

namespace quillow {

static const Registered<GridLayout> gridLayout("GridLayout");

void GridLayout::Describe(Fields& fields)
{
    LayoutGroup::Describe(fields);
    fields("cellSize", cellSize);
    fields("spacing", spacing);
    fields("columns", columns);
}

int GridLayout::ColumnsThatFit() const
{
    if (columns > 0) return columns;
    const float step = cellSize.x + spacing.x;
    // The last cell needs no gap, so one is added to the room: 320 inside, cells of 100 and gaps
    // of 10 give 330 / 110 = 3. The tiny extra keeps rounding from losing a column that just fits.
    return step > 0 ? std::max(1, int((Inside(Axis::Horizontal) + spacing.x + 0.001f) / step)) : 1;
}

float GridLayout::LengthOf(int cells, Axis axis) const
{
    return cells == 0 ? 0 : float(cells) * (Along(cellSize, axis) + Along(spacing, axis)) - Along(spacing, axis);
}

LengthWish GridLayout::Wish(Axis axis) const
{
    const int count = int(std::ranges::distance(Members())), across = ColumnsThatFit();
    if (axis == Axis::Vertical) {
        // Rows are rounded up: 7 children in 3 columns need (7 + 2) / 3 = 3.
        const float height = LengthOf((count + across - 1) / across, axis) + padding.Total(axis);
        return {height, height};
    }
    const float least = LengthOf(columns > 0 ? columns : std::min(count, 1), axis);
    // A free grid prefers to be about square: 7 children ask for 3 columns.
    const float preferred = LengthOf(columns > 0 ? columns : int(std::ceil(std::sqrt(count))), axis);
    return {least + padding.Total(axis), preferred + padding.Total(axis)};
}

void GridLayout::FindSlots(Axis axis, std::vector<Slot>& slots) const
{
    // Columns without a child do not count, so that alignment moves the cells in use; at least 1
    // avoids a division by zero.
    const int count = int(std::ranges::distance(Members())), across = std::min(ColumnsThatFit(), std::max(count, 1));
    const int cells = axis == Axis::Horizontal ? across : (count + across - 1) / across;
    const float first = padding.Before(axis) + AlignmentFromStart(axis) * (Inside(axis) - LengthOf(cells, axis));
    for (int i = 0; const auto& child : Members()) {
        const int cell = axis == Axis::Horizontal ? i % across : i / across;
        slots.push_back({first + float(cell) * (Along(cellSize, axis) + Along(spacing, axis)), Along(cellSize, axis),
                         child->InstanceId()});
        ++i;
    }
}

}  // namespace quillow
