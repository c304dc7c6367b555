/*
 * Plays a level by script and reads the printed states back as words, so that the moves and
 * outcomes of three states can be compared without depending on the rest of the output.
 */
#include <doctest/doctest.h>

#include <sstream>

#include "game/Game.h"
#include "scripting/Script.h"

using namespace quillow;

TEST_CASE("a script plays by itself, for some turns or to the end")
{
    std::ostringstream out, errors;
    {
        Script script(out, StartGame);
        std::istringstream lines("seed 1\nlevel 2\nuntil settled\nstate\nauto 2\nstate\nauto 99\nstate\n");
        CHECK(script.Run(lines, errors));
    }
    CHECK(errors.str() == "");

    std::vector<int> moves;
    std::vector<std::string> outcomes;
    std::istringstream words(out.str());
    for (std::string word; words >> word;) {
        if (word == "moves") words >> moves.emplace_back();
        if (word == "outcome") words >> outcomes.emplace_back();
    }
    REQUIRE(moves.size() == 3);
    // The first state comes before "auto 2" and the second after it: two moves are spent.
    CHECK(moves[1] == moves[0] - 2);
    CHECK(outcomes[1] == "playing");
    CHECK(outcomes[2] != "playing");
}
