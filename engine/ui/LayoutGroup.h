// What rows, columns and grids share: room at the edges, and where the children stand when there is more room.
#pragma once
#include <array>
#include <ranges>
#include <vector>

#include "engine/scene/Node.h"
#include "engine/ui/Layout.h"

namespace quillow {

struct Padding {
    float left = 0, right = 0, top = 0, bottom = 0;
    void Describe(Fields& fields);
    float Before(Axis axis) const { return axis == Axis::Horizontal ? left : top; }
    float Total(Axis axis) const { return axis == Axis::Horizontal ? left + right : top + bottom; }
};

class LayoutGroup : public LayoutController, public LayoutSource {
public:
    Padding padding;
    Vector2 alignment{0, 1};  // Parts of the free room on the left and below: (0, 1) is the upper left corner.
    bool isMirrored = false;  // All from the right instead of from the left.

    void Describe(Fields& fields) override;
    void Arrange(Axis axis) final;

protected:
    // Where a child stands along an axis, counted from the left or from the top.
    struct Slot {
        float start = 0, length = 0;
        int child = 0;
        bool operator==(const Slot&) const = default;
    };
    virtual void FindSlots(Axis axis, std::vector<Slot>& slots) const = 0;  // Adds one for each member.

    // The active children that take part.
    auto Members() const { return std::views::filter(GetNode().Children(), TakesPart); }
    float Inside(Axis axis) const;  // The length within the padding.
    float AlignmentFromStart(Axis axis) const { return axis == Axis::Horizontal ? alignment.x : 1 - alignment.y; }

private:
    void Enabled() override { placed = {}; }  // A child may have been elsewhere meanwhile.
    static bool TakesPart(const std::unique_ptr<Node>& child);

    std::array<std::vector<Slot>, 2> placed;  // Of the last time, along each axis.
};

}  // namespace quillow
