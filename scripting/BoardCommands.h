#pragma once
#include <iosfwd>

namespace quillow {

class BlockGrid;
class Script;
struct Point;
struct Vector2;

// Opens levels, taps cells, and prints the board as text.
void AddBoardCommands(Script& script);

// For other commands that go by cells.
Point ReadCell(std::istringstream& words);
Vector2 PixelOf(const BlockGrid& grid, Point cell);  // Its middle on the screen.

}  // namespace quillow
