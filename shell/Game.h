// Opens the game: the one way in for the player's window, for scripts and for tests.
#pragma once

namespace quillow {

void StartGame();

}  // namespace quillow
