// Opens the game: the one way in for the player's window, for scripts and for tests.
#pragma once
#include <future>

namespace quillow {

// Begins to read what the first frame shows. To be called before the window is opened, which takes as long. `get` the
// end of it before the game is started; without a game it is waited for, too, where the answer goes.
[[nodiscard]] std::future<void> ReadFirstScreen();

void StartGame();

}  // namespace quillow
