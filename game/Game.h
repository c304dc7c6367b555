// Opens the game: the one way in for the player's window, for scripts and for tests.
#pragma once
#include <future>

namespace quillow {

// Begins to read what the first frame shows. To be called before the window is opened, which takes as long. Whoever
// then starts the game waits for the end of it first, with `get`.
[[nodiscard]] std::future<void> ReadFirstScreen();

void StartGame();

}  // namespace quillow
