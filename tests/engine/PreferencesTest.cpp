/*
 * Checks how preferences are kept on disk: which folder is used, what a restart reads back, and
 * what happens after kills, damage and failing writes. The Saved fixture opens a fresh folder for
 * each test and listens to the log. Most tests set values, flush, spoil something in the folder
 * and open it again with Restart. Flush writes the file before it returns, while the copy
 * "preferences.before" may follow later, so tests that touch the files call WaitForDisk first.
 * Some tests do their saving in a second process that is killed, made to fail or refused.
 */
#include <doctest/doctest.h>
#include <sys/mman.h>
#include <unistd.h>

#include <fstream>
#include <limits>

#include "engine/data/Preferences.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"
#include "scripting/TemporaryFolder.h"
#include "tests/QuietLog.h"
#include "tests/RunAndKill.h"

using namespace quillow;
namespace fs = std::filesystem;

namespace {

struct Saved {
    Saved() { Preferences::Open(folder); }
    ~Saved() { Preferences::Close(); }
    // Opens again without a flush, so changes that were not saved are lost as in a real restart.
    void Restart() const { Preferences::Open(folder); }
    void Damage(const char* name) const
    {
        // A write still under way could otherwise replace the file after it was damaged.
        Preferences::WaitForDisk();
        // Opening for reading and writing keeps the old content; for writing alone it would be
        // emptied. One byte changes, the length does not.
        std::fstream file(folder / name, std::ios::in | std::ios::out);
        file.seekp(6);
        file << '#';
    }

    const TemporaryFolder folder;
    HeardLog log;
};

}  // namespace

TEST_CASE_FIXTURE(Saved, "the game is saved in the folder that the player names in full, or else in his home")
{
    const char* before = getenv("HOME");
    // Copied at once, since setenv may make the pointer from getenv invalid.
    const std::string home = before ? before : "/", data = (folder / "data").string();
    setenv("HOME", folder.c_str(), 1);
    // Just a full path in XDG_DATA_HOME counts; an empty or relative one falls back to
    // .local/share in the home folder.
    for (const auto& [named, parent] :
         {std::pair(data, folder / "data"), {"", folder / ".local/share"}, {"data", folder / ".local/share"}}) {
        setenv("XDG_DATA_HOME", named.c_str(), 1);
        CHECK(Preferences::DefaultFolder() == parent / "Quillow/");
    }
    unsetenv("XDG_DATA_HOME");
    setenv("HOME", home.c_str(), 1);
}

TEST_CASE_FIXTURE(Saved, "values come back with their kind")
{
    // Holds a real line break as well as a backslash followed by "n", which must not turn into
    // each other, and a byte that is no valid UTF-8.
    const std::string odd = "tab\tline\nback\\slash \\n \xff end";
    Preferences::SetInt("lowest", std::numeric_limits<int>::min());
    Preferences::SetFloat("tenth", 0.1f);
    Preferences::SetFloat("lost", std::numeric_limits<float>::quiet_NaN());
    Preferences::SetText(odd, odd);
    Preferences::SetText("empty", "");
    Preferences::SetInt("gone", 1);
    Preferences::Delete("gone");
    CHECK(Preferences::Flush());
    Restart();
    CHECK(Preferences::GetInt("lowest") == std::numeric_limits<int>::min());
    CHECK(Preferences::GetFloat("tenth") == 0.1f);
    // A value that is not a number comes back as the default.
    CHECK(Preferences::GetFloat("lost", 7) == 7);
    CHECK(Preferences::GetText(odd) == odd);
    CHECK(Preferences::Has("empty"));
    CHECK_FALSE(Preferences::Has("gone"));
    // Asking for another kind gives the default too; nothing is converted.
    CHECK(Preferences::GetInt("tenth", 7) == 7);
    CHECK(Preferences::GetText("lowest", "none") == "none");
    CHECK(log.lines.size() == 0);
    Preferences::DeleteAll();
    Preferences::Flush();
    Restart();
    CHECK_FALSE(Preferences::Has("empty"));
}

TEST_CASE_FIXTURE(Saved, "pause and quit save, nothing else does by itself")
{
    Preferences::SetInt("coins", 5);
    SUBCASE("pause")
    {
        GameLoop::RaisePause(true);
    }
    SUBCASE("quit")
    {
        GameLoop::RaiseQuit();
    }
    // Set after the save and never flushed, so the restart must bring back 5.
    Preferences::SetInt("coins", 6);
    Restart();
    CHECK(Preferences::GetInt("coins") == 5);
}

TEST_CASE_FIXTURE(Saved, "a pause writes the file once, whoever saves something")
{
    class Saver : public Component {
        void OnPause(bool) override
        {
            Preferences::SetInt("pauses", Preferences::GetInt("pauses") + 1);
            Preferences::Flush();
            // Although Flush was just called, no file is there yet: during a pause the write is
            // put off until every component had its turn.
            CHECK_FALSE(fs::exists(*folder / "preferences"));
        }

    public:
        const fs::path* folder = nullptr;
    };
    for (int i = 0; i < 2; ++i) Node::Root().AddChild("Saver").Add<Saver>().folder = &folder;
    GameLoop::RaisePause(true);
    // Both savers added 1 before the single write, so it holds 2.
    Restart();
    CHECK(Preferences::GetInt("pauses") == 2);
    GameLoop::Reset();
}

TEST_CASE_FIXTURE(Saved, "a kill at any step of a write loses nothing that was flushed")
{
    Preferences::SetInt("coins", 1);
    Preferences::Flush();
    Preferences::SetInt("coins", 2);
    Preferences::Flush();
    Preferences::WaitForDisk();
    // Keeps the starting state, as each round below spoils the folder.
    const TemporaryFolder before;
    fs::copy(folder, before);
    // Also seen here when the other process sets it.
    auto& flushed = *static_cast<int*>(mmap(nullptr, 1, PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
    // Each round lets the other process get one stop further before the kill, until it reaches its
    // end by itself.
    bool wasKilled = true;
    for (int stops = 0; wasKilled; ++stops) {
        CAPTURE(stops);
        // Keeps the test from running forever if the process never gets to its end.
        REQUIRE(stops < 1000);
        fs::remove_all(folder);
        fs::copy(before, folder);
        Restart();
        // The copied folder holds 2, which counts as flushed before the process has saved
        // anything.
        flushed = 2;
        wasKilled = RunAndKill(stops, [&] {
            for (const int coins : {3, 4, 5}) {
                Preferences::SetInt("coins", coins);
                // Set after the flush has succeeded. A kill between the two leaves more on disk
                // than noted here, hence the >= below.
                if (Preferences::Flush()) flushed = coins;
            }
            Preferences::WaitForDisk();
        });
        Restart();
        CHECK(Preferences::GetInt("coins") >= flushed);
        // The next start can save again.
        Preferences::SetInt("coins", 6);
        CHECK(Preferences::Flush());
        Restart();
        CHECK(Preferences::GetInt("coins") == 6);
    }
    // Shows that the last round really ran through all three saves.
    CHECK(flushed == 5);
    CHECK(log.lines.size() == 0);
}

TEST_CASE_FIXTURE(Saved, "changes that belong together are saved at their end, and later ones also when one throws")
{
    CHECK_THROWS(Preferences::SaveTogether([&] {
        // The inner group ends normally, but must not save while the outer one is open.
        Preferences::SaveTogether([] { Preferences::SetInt("coins", 2); });
        throw std::runtime_error("");
    }));
    Restart();
    CHECK_FALSE(Preferences::Has("coins"));
    // The throw must have closed the group, or this flush would still be held back.
    Preferences::SetInt("later", 1);
    CHECK(Preferences::Flush());
    Restart();
    CHECK(Preferences::Has("later"));
}

TEST_CASE_FIXTURE(Saved, "a damaged file is replaced by its copy, or else kept and reported")
{
    for (const int coins : {1, 2}) {
        Preferences::SetInt("coins", coins);
        Preferences::Flush();
    }
    // The copy holds 2 as well, so the restart takes it over and has nothing to report.
    Damage("preferences");
    Restart();
    CHECK(log.lines.size() == 0);
    CHECK(Preferences::GetInt("coins") == 2);

    // The second round finds the first ".damaged" files in place and must choose new names instead
    // of overwriting them.
    for (const char* ending : {".damaged", ".damaged2"}) {
        log.lines.clear();
        Preferences::SetInt("coins", 3);
        Preferences::Flush();
        Damage("preferences");
        Damage("preferences.before");
        Restart();
        CHECK(log.lines.size() == 2);
        CHECK_FALSE(Preferences::Has("coins"));
        for (const char* name : {"preferences", "preferences.before"})
            CHECK(fs::exists(folder / (name + std::string(ending))));
    }
}

TEST_CASE_FIXTURE(Saved, "what could not be written is said and written later")
{
    fs::remove_all(folder);
    std::ofstream(folder.string()) << "a file where the folder should be";
    Preferences::SetInt("coins", 1);
    CHECK_FALSE(Preferences::Flush());
    CHECK(log.lines.size() == 1);
    fs::remove(folder);
    // The value stayed in memory, and the folder is made anew.
    CHECK(Preferences::Flush());
    Restart();
    CHECK(Preferences::GetInt("coins") == 1);
}

TEST_CASE_FIXTURE(Saved, "what only the disk refuses is said and written again")
{
    Preferences::SetInt("coins", 1);
    Preferences::Flush();
    Preferences::WaitForDisk();
    fs::create_directory(folder / "preferences.before.new");  // Stands for a fault of the disk.
    Preferences::SetInt("coins", 2);
    // The file itself can be written, so Flush succeeds; the fault shows up later, with the copy.
    CHECK(Preferences::Flush());
    Preferences::WaitForDisk();
    CHECK_FALSE(Preferences::IsSaving());
    CHECK(log.lines.size() == 1);
    fs::remove(folder / "preferences.before.new");
    // Nothing was changed since, yet the failed copy has to be written again.
    CHECK(Preferences::Flush());
    Preferences::WaitForDisk();
    CHECK(Preferences::IsSaving());
    // Without the file the restart depends on the copy, which proves that it holds 2.
    fs::remove(folder / "preferences");
    Restart();
    CHECK(Preferences::GetInt("coins") == 2);
}

TEST_CASE_FIXTURE(Saved, "a file that cannot be opened now is neither damaged nor replaced")
{
    for (const int coins : {1, 2}) {
        Preferences::SetInt("coins", coins);
        Preferences::Flush();
    }
    Preferences::WaitForDisk();
    fs::rename(folder / "preferences", folder / "aside");
    // Both stand for a missing right or file handle.
    const char* reason = "it is no file";
    SUBCASE("a folder")
    {
        fs::create_directory(folder / "preferences");
    }
    SUBCASE("a link to itself")
    {
        // The link's target is relative to its own folder, so it leads back to itself and the
        // system gives up with an error that ends in these words.
        fs::create_symlink("preferences", folder / "preferences");
        reason = "symbolic links";
    }
    Restart();
    REQUIRE(log.lines.size() == 1);
    CHECK(log.lines[0].ends_with(reason));
    CHECK(Preferences::GetInt("coins") == 2);
    Preferences::SetInt("coins", 3);
    // Saving is refused, as it would replace a file whose content could not be read. Once that
    // file is back, it still holds 2, not 3.
    CHECK_FALSE(Preferences::Flush());
    fs::remove(folder / "preferences");
    fs::rename(folder / "aside", folder / "preferences");
    Restart();
    CHECK(Preferences::GetInt("coins") == 2);
}

#ifdef __x86_64__
TEST_CASE_FIXTURE(Saved, "a disk that fails once, wherever that is, ends no saving and loses nothing")
{
    std::optional<Told> told;
    // Makes the first call fail, then the second and so on. An empty result means that no call was
    // left to fail, and ends the loop after its checks.
    for (int call = 0; call == 0 || told; ++call) {
        CAPTURE(call);
        for (const int coins : {1, 2}) {
            Preferences::SetInt("coins", coins);
            Preferences::Flush();
        }
        Preferences::WaitForDisk();
        // Lets go of the folder, since the other process could not open it otherwise.
        Preferences::Close();
        told = RunAndFail(call, [this] {
            Restart();
            const int before = Preferences::GetInt("coins");
            Preferences::SetInt("coins", 3);
            Preferences::Flush();
            Preferences::SetInt("coins", 4);
            // A single fault may spoil one flush, but the next must succeed.
            return (Preferences::Flush() || Preferences::Flush()) && before == 2;
        });
        CHECK(told != Told::Failure);
        Restart();
        // If the process told nothing, the 2 from before must at least be there; in the other
        // cases 4 was flushed.
        CHECK(Preferences::GetInt("coins") >= (told == Told::Nothing ? 2 : 4));
    }
}
#endif

TEST_CASE_FIXTURE(Saved, "only one game saves in a folder")
{
    const auto openInAnotherGame = [&] {
        const pid_t child = Fork();
        if (child == 0) {
            // Drops what the child inherited, so that just the parent's hold on the folder counts.
            // That hold must outlast this.
            Preferences::Close();
            // Leaves without the exit handlers and buffers taken over from the test program. The
            // exit code is 1 if the folder could be opened.
            _exit(Preferences::Open(folder));
        }
        int status = 0;
        waitpid(child, &status, 0);
        return WEXITSTATUS(status) == 1;
    };
    CHECK_FALSE(openInAnotherGame());
    Preferences::Close();
    CHECK(openInAnotherGame());
    CHECK(Preferences::Open(folder));
}
