/*
 * Checks that turning cells into positions and back loses nothing, for odd and even widths and
 * several cell sizes.
 */
#include <doctest/doctest.h>

#include "board/Coordinate.h"

using namespace quillow;

TEST_CASE("positions and cells match")
{
    Coordinate board;
    for (const float size : {1.0f, 1.143f, 0.3f}) {
        board.sizeX = board.sizeY = size;
        for (const int width : {9, 8}) {
            board.width = width;
            for (const Point p : board.AllCells()) CHECK(board.WorldToPuzzle(board.PuzzleToWorld(p)) == p);
        }
    }
    board.sizeX = board.sizeY = 1;
    board.width = 9;
    CHECK(board.WorldToPuzzle({0.5f, 0}).x == 4);  // Right between two cells: the even one.
    CHECK(board.WorldToPuzzle({1.5f, 0}).x == 6);
    // Cell 4 is centred on 0, so this is -0.6, rounded to -1 and not clamped to the board.
    CHECK(board.WorldToPuzzle({-4.6f, 0}).x == -1);
}
