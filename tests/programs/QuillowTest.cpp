// The program as a player's desktop runs it.
#include <doctest/doctest.h>
#include <signal.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <thread>

#include "engine/data/Preferences.h"
#include "platform/Platform.h"
#include "scripting/TemporaryFolder.h"

using namespace quillow;
using namespace std::chrono_literals;
namespace fs = std::filesystem;

namespace {

// Runs the real game as a child process in a temporary folder, which is its home, its working
// folder and the place of its output. doctest makes a new one for each test case, so no test sees
// what another saved.
struct Home {
    Home() { fs::create_directories(folder / "started in"); }

    // Returns in the parent at once with the child's id, which the caller must give to `Wait`. The
    // child sets its own surroundings and then becomes the game, so nothing that is set behind the
    // fork touches the test. The game starts in an empty folder of its own, where a file saved by
    // mistake would show.
    pid_t Start(const fs::path& data, std::vector<const char*> arguments = {}) const
    {
        const fs::path program = fs::read_symlink("/proc/self/exe").parent_path() / "quillow";
        fs::remove(folder / "log");  // Nobody takes what an earlier one told for this one's.
        const pid_t child = fork();
        if (child != 0) return child;
        prctl(PR_SET_PDEATHSIG, SIGKILL);  // A test that fails leaves no game behind.
        setenv("XDG_DATA_HOME", data.c_str(), 1);
        setenv("HOME", data.c_str(), 1);
        setenv("ASAN_OPTIONS", "detect_leaks=0", 1);  // The software OpenGL driver keeps what it allocated.
        fs::current_path(folder / "started in");
        // The streams stay open across `execv`: "log" gets the errors and "told" the normal output
        // of the game.
        freopen((folder / "log").c_str(), "w", stderr);
        freopen((folder / "told").c_str(), "w", stdout);
        arguments.insert(arguments.begin(), program.c_str());
        // `execv` finds the end of the words by this null pointer.
        arguments.push_back(nullptr);
        execv(program.c_str(), const_cast<char**>(arguments.data()));
        // Reached only if the game couldn't be started. `_exit` skips the cleanup of the test
        // runner, of which the child is a copy, and 127 is what a shell gives for a missing
        // program.
        _exit(127);
    }
    // A signal comes back as a negative number, 11 as -11, so a crash can't be taken for an exit
    // code.
    static int Wait(pid_t program)
    {
        int status = 0;
        waitpid(program, &status, 0);
        return WIFEXITED(status) ? WEXITSTATUS(status) : -WTERMSIG(status);
    }
    // Empty as long as there is no log, so it can be asked again and again from the moment of the
    // start.
    std::string Log() const
    {
        std::ifstream file(folder / "log");
        return {std::istreambuf_iterator(file), {}};
    }
    // How many lines of a file begin like this.
    static int Count(const fs::path& path, std::string_view start)
    {
        std::ifstream file(path);
        int count = 0;
        for (std::string line; std::getline(file, line);) count += line.starts_with(start);
        return count;
    }
    fs::path RunLog() const  // Of the solver; empty until it has one.
    {
        const fs::path run = folder / "started in" / "night";
        return fs::exists(run) && !fs::is_empty(run) ? fs::directory_iterator(run)->path() : fs::path();
    }
    // Waits at most 600 times 50 ms, which is 30 seconds. The condition is asked once more at the
    // end, so it must stay true once it is, and asking must change nothing.
    template <class Condition>
    static bool Becomes(Condition condition)
    {
        for (int i = 0; i < 600 && !condition(); ++i) std::this_thread::sleep_for(50ms);
        return condition();
    }

    const TemporaryFolder folder;
    // Has to stand below `folder`, because members are made in the order of their declaration.
    const fs::path saved = folder / "Quillow";
};

}  // namespace

TEST_CASE_FIXTURE(Home, "a second start says so and ends; a terminal that closes loses nothing")
{
    const pid_t first = Start(folder);
    REQUIRE(Becomes([this] { return Log().find("DataContainer.SetPostfix") != std::string::npos; }));
    // `Start` removes the log of the first game, which goes on writing to its nameless file. So
    // what `Log` reads from here on is only the second one's.
    CHECK(Wait(Start(folder)) == 1);
    CHECK(Log().starts_with("The game cannot run: it is running already\n"));  // The message box may warn behind it.
    std::this_thread::sleep_for(500ms);
    // Without this an older file could pass the last check. Now it's there only if the first game
    // wrote it again, after the terminal had closed.
    fs::remove(saved / "preferences");
    kill(first, SIGHUP);
    CHECK(Wait(first) == 0);
    CHECK(fs::exists(saved / "preferences"));
}

TEST_CASE_FIXTURE(Home, "each start has a chance of its own")
{
    std::set<std::string> drawn;
    for (const char* player : {"Ann", "Ben", "Cem"}) {
        const fs::path preferences = folder / player / "Quillow/preferences";
        REQUIRE(Preferences::Open(preferences.parent_path()));
        Platform::SetConsentAgree(Platform::CONSENT::TOS_Agreed, true);
        Preferences::Close();
        const pid_t game = Start(folder / player);
        // Stopping the game before this line is in the file would compare lists that aren't
        // complete.
        REQUIRE(Becomes([&] { return Count(preferences, "int\tDAILY_MISSION_3") == 1; }));
        kill(game, SIGTERM);
        CHECK(Wait(game) == 0);
        std::ifstream file(preferences);
        std::string missions;
        for (std::string line; std::getline(file, line);)
            if (line.starts_with("int\tDAILY_MISSION_")) missions += line;
        drawn.insert(missions);
    }
    // Two players may draw the same missions by chance, so it's enough that not all three did.
    CHECK(drawn.size() > 1);
}

TEST_CASE_FIXTURE(Home, "without a display the game says so, and ends as it should")
{
    for (int i = 0; i < 6; ++i) {
        // The child inherits the variable at the fork, so it's set just before the start and put
        // back right after it. Even rounds leave the choice of a driver to SDL, odd ones ask for
        // one that doesn't exist.
        setenv("SDL_VIDEODRIVER", i % 2 ? "none of all" : "", 1);  // Empty: nobody asks for one.
        const pid_t game = Start(folder);
        setenv("SDL_VIDEODRIVER", "offscreen", 1);
        REQUIRE(Becomes([this] { return Log().find("The game cannot run: No display") != std::string::npos; }));
        CHECK(Wait(game) == 1);
    }
}

TEST_CASE_FIXTURE(Home, "without a home the game saves nowhere")
{
    // No folder can be made below /proc, not even by root, so both `XDG_DATA_HOME` and `HOME` lead
    // nowhere.
    const pid_t game = Start("/proc/none", {"game-gamelink://open?UserLv=1"});  // Nothing for the solver.
    REQUIRE(Becomes([this] { return Log().find("DataContainer.SetPostfix") != std::string::npos; }));
    std::this_thread::sleep_for(500ms);
    kill(game, SIGTERM);
    CHECK(Wait(game) == 0);
    CHECK(Log().find("There is no folder to save in") != std::string::npos);
    // The game must not fall back on the folder that it was started in.
    CHECK(fs::is_empty(folder / "started in"));
}

TEST_CASE_FIXTURE(Home, "from the command line the solver plays its levels, ends by itself and touches no saved game")
{
    CHECK(Wait(Start(folder, {"--no-window", "RunGroup=night", "Levels=1-2", "PlayCount=2"})) == 0);
    CHECK_FALSE(fs::exists(saved));
    // Two levels, played twice each, end four times.
    CHECK(Count(RunLog(), "OnEndGame: ") == 4);
    CHECK(Count(RunLog(), "OnEndSolver: ") == 1);
    // A word that is no number and a group that can't be a folder are refused with 2, as a wrong
    // use and not as a failed run.
    CHECK(Wait(Start(folder, {"--no-window", "PlayCount=many"})) == 2);
    CHECK(Wait(Start(folder, {"--no-window", "RunGroup=/dev/null"})) == 2);
}

TEST_CASE_FIXTURE(Home, "a run of the solver that is stopped tells of the levels that it has finished")
{
    const pid_t solver = Start(folder, {"--no-window", "RunGroup=night", "Levels=1-100", "PlayCount=3"});
    // The fourth end belongs to the second level, so one level is finished for certain. A hundred
    // levels leave enough to do that the signal finds the solver at work.
    REQUIRE(Becomes([this] { return Count(RunLog(), "OnEndGame: ") > 3; }));
    kill(solver, SIGINT);
    CHECK(Wait(solver) == 0);
    const int levels = Count(folder / "told", "| ") - 1;  // Without the head.
    CHECK(levels > 0);
    // Whole division drops the level that was cut off: 5 ends make one finished level of 3 plays.
    CHECK(levels == Count(RunLog(), "OnEndGame: ") / 3);
}
