/*
 * Most of this runs the built programs as a user would, through a shell, and compares their exit
 * codes and their text. `Run` gathers both into an `Answer`, so a test needs no more than a
 * program's name and its words. The ports and the order of words are tested inside the test
 * process instead, by using the classes themselves.
 */
#include <doctest/doctest.h>

#include <filesystem>

#include "programs/CommandLine.h"
#include "programs/LoopbackServers.h"

using namespace quillow;

namespace {

struct Answer {
    int code;
    std::string text;
};

// The test's own binary shows where the built programs lie, so the working folder of the test run
// doesn't matter.
const std::filesystem::path folder = std::filesystem::read_symlink("/proc/self/exe").parent_path();

Answer Run(const std::string& program, const std::string& words)
{
    setenv("PROGRAM", (folder / program).c_str(), 1);  // So that the shell takes no folder's name apart.
    // `words` stands before the redirections, so one that a caller puts there counts first: with
    // `>/dev/full` both streams go to that device. Empty input keeps a program from waiting for a
    // terminal.
    const std::string command = "\"$PROGRAM\" " + words + " 2>&1 </dev/null";
    FILE* output = popen(command.c_str(), "r");
    std::string text;
    for (int letter = std::fgetc(output); letter != EOF; letter = std::fgetc(output)) text += char(letter);
    const int status = pclose(output);
    // A program that a signal ended has no exit code, and -1 equals none of the codes that the
    // tests expect.
    return {WIFEXITED(status) ? WEXITSTATUS(status) : -1, text};
}

}  // namespace

TEST_CASE("all programs tell how they are used, and refuse what they don't know")
{
    for (const auto& source : std::filesystem::directory_iterator(folder / "../../../programs")) {
        if (source.path().extension() != ".cpp") continue;
        const std::string program = ToLower(source.path().stem());
        CAPTURE(program);
        const Answer help = Run(program, "--help"), refusal = Run(program, "--hepl");
        CHECK(help.code == 0);
        CHECK(help.text.substr(0, help.text.find_first_of(" \n")) == program);
        const std::string usage = help.text.substr(0, help.text.find('\n') + 1);
        CHECK(refusal.code == 2);
        CHECK(refusal.text == program + ": it can't use \"--hepl\". Usage: " + usage);
    }
    // Each write to /dev/full fails as on a full disk, so help that nobody could read must not
    // count as success.
    CHECK(Run("drive", "--help >/dev/full").code == 1);
}

TEST_CASE("two programs never serve at the same port")
{
    const LoopbackServers first;
    const std::string address = first.Address();
    // `first` has to live until here, since it holds the port that is asked for again.
    CHECK_FALSE(LoopbackServers(std::stoi(address.substr(address.rfind(':') + 1))).IsOpen());
}

TEST_CASE("the words of a program come in any order")
{
    char program[] = "quillow", events[] = "--events", edit[] = "--edit", level[] = "5";
    for (std::vector<char*> words : {std::vector{program, events, edit, level}, {program, edit, level, events}}) {
        CommandLine line(int(words.size()), words.data(), "quillow");
        CHECK(line.Take("--edit"));
        CHECK(line.TakeNumber(1) == 5);
        CHECK(line.Take("--events"));
        line.End();
    }
}
