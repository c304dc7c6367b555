#pragma once
#include <vector>

#include "engine/draw/MeshRenderer.h"
#include "foundation/Point.h"

namespace quillow {

// Turns cells into lines around them, and lines into meshes. Lengths are in cells; the middle of cell (0, 0) is (0, 0).
class OutlineBuilder {
public:
    using Line = std::vector<Vector2>;  // Closed: it ends where it begins, and has the inside on its left.

    // One line around each part of the cells and one in each hole, that far away from them. Cells that only touch at a
    // corner are one part.
    static std::vector<Line> Surround(const std::vector<Point>& cells, float distance);

    static Line MakeRound(const Line& line, float radius, int steps);  // The right-angled corners.

    // The upper edge of the picture lies on the outside. It repeats a whole number of times, about once in a cell.
    enum class LineOffset { Centered, Inner, Outer };  // To both sides of the line, or all of it inside or outside.
    static Mesh CreateLineMesh(const Line& line, float width, float repeats = 1,
                               LineOffset offset = LineOffset::Centered);

    // What lies between the lines. The picture covers the whole once.
    static Mesh Fill(const std::vector<Line>& lines);
};

}  // namespace quillow
