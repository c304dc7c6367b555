#pragma once

namespace quillow {

class Script;

// Opens levels, taps cells, and prints the board as text.
void AddBoardCommands(Script& script);

}  // namespace quillow
