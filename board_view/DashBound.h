#pragma once
#include "board_view/OutlineBuilder.h"
#include "foundation/Point.h"

namespace quillow {

// A dashed line around what the player shall look at. Its texture is one dash and the gap after it.
class DashBound : public MeshRenderer {
public:
    void Describe(Fields& fields) override;

    void SetBlockPositions(const std::vector<Point>& cells);  // Its object stands in the middle of cell (0, 0).
    void SetRect(Rectangle rectangle);
    const Mesh& Inside() const { return inside; }  // What the line surrounds.
    void AnimateTex();                             // The dashes run along the line.

private:
    void Surround(const std::vector<OutlineBuilder::Line>& lines);
    Task<> CoAnimateTex();

    float round = 8;       // Radius of the corners, in percent of a cell or of the rectangle's width.
    float lineWidth = 20;  // In percent of a cell.
    Mesh inside;
};

}  // namespace quillow
