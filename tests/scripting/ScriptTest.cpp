/*
 * Plays short scripts on a fresh game and compares what they print and what they complain of. Play
 * resets the state, runs the commands and hands back the verdict with both texts. The cases then
 * check that runs repeat, that a tap reports what covers its target, and that a failing line ends
 * in an exact reason.
 */
#include <doctest/doctest.h>

#include <sstream>

#include "engine/data/AtReset.h"
#include "engine/data/Random.h"
#include "engine/device/Screen.h"
#include "engine/scene/GameLoop.h"
#include "game/Game.h"
#include "scripting/Script.h"

using namespace quillow;

namespace {

struct Result {
    bool isGood;
    std::string out, errors;
};

Result Play(const std::string& commands)
{
    ResetAll();
    std::istringstream lines(commands);
    std::ostringstream out, errors;
    // Braces evaluate their entries from left to right, so Run is done before the two texts are
    // read; the members of Result must keep this order.
    Result result{Script(out, StartGame).Run(lines, errors), out.str(), errors.str()};
    GameLoop::Reset();
    return result;
}

}  // namespace

TEST_CASE("two runs of a script give the same output")
{
    // "nonsense" is no command; that no error comes shows that nothing after "quit" is carried
    // out.
    const std::string commands = "seed 7\nsize 720 1280\ntap 360 700\nframes 5\ntree\nquit\nnonsense\n";
    const Result first = Play(commands), second = Play(commands);
    CHECK(first.errors == "");
    CHECK(first.out.find("Sign") != std::string::npos);
    CHECK(first.out == second.out);
}

TEST_CASE("a script tells when something covers what it taps")
{
    CHECK(Play("until settled\ntap Settings\n").out == "");
    CHECK(
        Play("frames 3\ntap now Settings\n").out.starts_with("Settings is covered by Popup Parent/ReadyRibbonPopup/"));
    CHECK(Play("popup ShopPopup\npopup SettingPopup\ntap Close\nuntil gone SettingPopup\n").errors == "");
}

TEST_CASE("a script ends with a reason at what it cannot do")
{
    const struct {
        const char *commands, *reason;
    } cases[]{
        {"frames 2\ndance\n", "line 2, \"dance\": there is no command dance; drive --help lists them\n"},
        {"tap Nobody here\n", "line 1, \"tap Nobody here\": Nobody here did not come within 3600 frames\n"},
        {"until Nobody 5\n",
         "line 1, \"until Nobody 5\": Nobody did not come within 5 frames; ReadyRibbonPopup is open\n"},
        {"until gone Sign 5\n",
         "line 1, \"until gone Sign 5\": the end of Sign did not come within 5 frames; ReadyRibbonPopup is open\n"},
        {"frames\n", "line 1, \"frames\": the number is missing\n"},
        {"frames -1\n", "line 1, \"frames -1\": time does not run backwards\n"},
        {"shot\n", "line 1, \"shot\": the path is missing\n"},
        {"prefs /dev/null\n", "line 1, \"prefs /dev/null\": nothing can be saved there\n"},
        {"frames 1 2\n", "line 1, \"frames 1 2\": too many words: 2\n"},
    };
    for (const auto& [commands, reason] : cases) {
        const Result result = Play(commands);
        CHECK_FALSE(result.isGood);
        CHECK(result.errors == reason);
    }
}
