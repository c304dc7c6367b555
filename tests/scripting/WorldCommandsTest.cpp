/*
 * Checks script commands that change the world around the game: where it saves, the clock, the
 * network and the ads. Each script starts after ResetAll and is judged by the game's data or by
 * the lines it prints.
 */
#include <doctest/doctest.h>

#include <sstream>

#include "engine/data/AtReset.h"
#include "engine/device/RecordingDevice.h"
#include "engine/scene/GameLoop.h"
#include "foundation/DateTime.h"
#include "foundation/Root.h"
#include "game/Game.h"
#include "scripting/Script.h"
#include "scripting/TemporaryFolder.h"
#include "tests/QuietLog.h"

using namespace quillow;

TEST_CASE("levels that a script counts as cleared are saved where it says, also with blanks in the name")
{
    const QuietLog quiet;
    const TemporaryFolder parent;
    // The first script clears levels, the second merely opens a page. ResetAll comes between them,
    // so the level data found in the second round must come from the folder that both use.
    for (const std::string commands : {"cleared 20\n", "page MainPage\n"}) {
        ResetAll();
        std::istringstream lines("prefs " + (parent / "my saves").string() + "\n" + commands);
        std::ostringstream out, errors;
        Script script(out, StartGame);
        script.Run(lines, errors);
        CHECK(errors.str() == "");
        CHECK(Root::Data()->LastLevel() == 20);
        CHECK_FALSE(Root::Data()->levelData[20].Record().locked);
    }
    ResetAll();
}

TEST_CASE("a script plays the film of the house, and every way in which there is none")
{
    // A film that is closed early asks first: Leave loses the reward, Stay lets it run on to the
    // reward. With broken ads or no network there is no reward, and nothing has to be closed.
    const struct {
        const char *commands, *printed;
    } cases[] = {
        {"video A\nuntil gone AdFilm\nframes 3\n", "reward\n"},
        {"video A\ntap Close\ntap Leave\nframes 3\n", "no reward\n"},
        {"video A\ntap Close\ntap Stay\nuntil gone AdFilm\nframes 3\n", "reward\n"},
        {"ads broken\nvideo A\nframes 3\nads good\n", "no reward\n"},
        {"network off\nvideo A\nframes 3\n", "no reward\n"},
        {"ads nofill\nvideo A\ntap Close\ntap Leave\nframes 200\nvideo A\nframes 3\nads good\n",
         "no reward\nno reward\n"},
    };
    const QuietLog quiet;
    for (const auto& [commands, printed] : cases) {
        CAPTURE(commands);
        ResetAll();
        std::istringstream lines(std::string("clock 2025-03-01 10:00:00\nframes 200\n") + commands);
        std::ostringstream out, errors;
        Script script(out, StartGame);
        script.Run(lines, errors);
        CHECK(errors.str() == "");
        CHECK(out.str() == printed);
    }
}
