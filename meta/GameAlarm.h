#pragma once

namespace quillow {

// The notifications that call a player back: set while the game is away, as long as the options allow them.
class GameAlarm {
public:
    static void RegisterAlarm();  // All of them anew.
    static void AllUnRegister();
};

}  // namespace quillow
