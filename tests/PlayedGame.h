// The whole game, played from a script, for one test.
#pragma once
#include <doctest/doctest.h>

#include <sstream>

#include "engine/scene/GameLoop.h"
#include "game/Game.h"
#include "scripting/Script.h"

namespace quillow {

struct PlayedGame {
    PlayedGame() { Do("seed 5\nuntil settled"); }
    ~PlayedGame() { GameLoop::Reset(); }

    void Do(const std::string& commands)
    {
        std::istringstream lines(commands);
        std::ostringstream errors;
        script.Run(lines, errors);
        REQUIRE(errors.str() == "");
    }

    std::ostringstream out;
    Script script{out, StartGame};
};

}  // namespace quillow
