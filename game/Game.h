// Opens the game: the one way in for the player's window, for scripts and for tests.
#pragma once

namespace quillow {

// Begins to read what the first frame shows. To be called before the window is opened, which takes as long.
void ReadFirstScreen();

void StartGame();

}  // namespace quillow
