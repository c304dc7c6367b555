#pragma once
#include <array>
#include <cmath>
#include <vector>

#include "engine/data/Vector.h"
#include "foundation/Point.h"

namespace quillow {

// Where the cells of a board lie. Positions are local to the board, whose middle is its origin.
class Coordinate {
public:
    int width = 9;
    int height = 9;
    float sizeX = 1;  // Of a cell, in world units.
    float sizeY = 1;

    bool Contains(Point p) const { return p.x >= 0 && p.x < width && p.y >= 0 && p.y < height; }

    Vector3 PuzzleToWorld(Point p) const { return PuzzleToWorld(float(p.x), float(p.y)); }
    Vector3 PuzzleToWorld(float x, float y) const
    {
        return {sizeX * (x - float(width) * 0.5f + 0.5f), sizeY * (y - float(height) * 0.5f + 0.5f)};
    }

    // The cell under a position, also beyond the board. A position right between two cells belongs to the even one.
    Point WorldToPuzzle(Vector3 v) const
    {
        return {int(std::lrint(v.x / sizeX + float(width) * 0.5f - 0.5f)),
                int(std::lrint(v.y / sizeY + float(height) * 0.5f - 0.5f))};
    }

    // Smaller is nearer: higher rows stand in front, and right of two columns.
    static float DepthOfRow(int row) { return -0.005f - 0.0002f * float(row); }
    Vector3 PositionByOrder(Point p) const  // Where a block rests.
    {
        return {PuzzleToWorld(p).XY(), DepthOfRow(p.y) - 0.00001f * float(p.x)};
    }

    // In the order of level data: column by column from the left, each from the bottom.
    std::vector<Point> AllCells() const
    {
        std::vector<Point> cells;
        for (int x = 0; x < width; ++x)
            for (int y = 0; y < height; ++y) cells.push_back({x, y});
        return cells;
    }
};

// Always in this order, also those off the board.
constexpr std::array<Point, 4> NeighborsOf(Point p)
{
    return {{{p.x - 1, p.y}, {p.x + 1, p.y}, {p.x, p.y - 1}, {p.x, p.y + 1}}};
}

}  // namespace quillow
