#include <doctest/doctest.h>

#include "board/Coordinate.h"

using namespace quillow;

TEST_CASE("positions and cells match")
{
    for (const float size : {1.0f, 1.143f, 0.3f}) {
        Coordinate::sizeX = Coordinate::sizeY = size;
        for (const int width : {9, 8}) {
            Coordinate::width = width;
            for (const Point p : AllCells()) CHECK(Coordinate::WorldToPuzzle(Coordinate::PuzzleToWorld(p)) == p);
        }
    }
    Coordinate::sizeX = Coordinate::sizeY = 1;
    Coordinate::width = 9;
    CHECK(Coordinate::WorldToPuzzle({0.5f, 0}).x == 4);  // Right between two cells: the even one.
    CHECK(Coordinate::WorldToPuzzle({1.5f, 0}).x == 6);
    CHECK(Coordinate::WorldToPuzzle({-4.6f, 0}).x == -1);
}
