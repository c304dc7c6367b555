/*
 * Defines its own fsync and rename, which stand in for those of the C library, to record what a
 * power cut could leave of the preferences file and its copy. While a folder is watched, each
 * rename adds possible contents under a name, and a sync of the folder drops the older ones. After
 * every such change a Moment is kept, with the number of coins that must survive from then on. The
 * test saves in several ways, then fills the folder with each recorded combination and opens it as
 * a new start would.
 */
#include <doctest/doctest.h>
#include <fcntl.h>
#include <sys/stat.h>
#include <sys/syscall.h>
#include <unistd.h>

#include <fstream>
#include <mutex>
#include <set>

#include "engine/data/Preferences.h"
#include "engine/data/SafeFile.h"
#include "engine/scene/GameLoop.h"
#include "scripting/TemporaryFolder.h"
#include "tests/QuietLog.h"

using namespace quillow;
namespace fs = std::filesystem;

namespace {

using Content = std::optional<std::string>;  // None: there is no such file.

// All that a power cut may leave under a name: what stood there when the folder was last waited for, or came later.
struct Name {
    std::vector<Content> older, newest;
    std::vector<Content> All() const
    {
        std::vector<Content> all = older;
        all.insert(all.end(), newest.begin(), newest.end());
        return all;
    }
};

// Stands between the program and one folder: a disk that keeps only what it was told to keep.
struct ForgetfulDisk {
    // Any content in file may meet any in copy, as the two names reach the disk independently.
    struct Moment {
        std::vector<Content> file, copy;
        int promised;
    };

    void Begin(const fs::path& watched, const Content& file, const Content& copy)
    {
        names[0] = {{}, {file}};
        names[1] = {{}, {copy}};
        moments.clear();
        folder = watched;
    }
    // Needs the mutex to be held, as do Rename and Sync; Promise takes it by itself.
    void Note() { moments.push_back({names[0].All(), names[1].All(), promised}); }
    void Promise(int coins)
    {
        const std::lock_guard lock(mutex);
        promised = coins;
        Note();
    }
    void Rename(const fs::path& from, const fs::path& to)
    {
        if (to.parent_path() != folder) return;
        // The comparison serves as index: 1 for the copy, 0 for the file itself.
        Name& name = names[to.extension() == ".before"];
        // Until the folder is synced, the name may still show whatever it could show before this
        // rename.
        name.older = name.All();
        // Works because the real rename follows later, so the content still stands under its old
        // name.
        const std::string content = ReadWholeFile(from).value();
        name.newest = {content};
        // Erasing both asks whether the file was synced and forgets it, since a later file may get
        // the same inode number. The third torn form needs at least 9 bytes of content, or substr
        // throws.
        if (synced.erase(InodeOf(from)) == 0)  // It may also be cut off or have a hole.
            for (const std::string& torn :
                 {std::string(), content.substr(0, content.size() / 2), std::string(9, '\0') + content.substr(9)})
                name.newest.emplace_back(torn);
        Note();
    }
    void Sync(int file)
    {
        struct stat info{};
        fstat(file, &info);
        // A synced file changes nothing under the two names yet; its mark counts when it is
        // renamed.
        if (!S_ISDIR(info.st_mode)) return void(synced.insert(info.st_ino));
        // For example, a rename from A to B leaves {A, B} possible, and this leaves just B.
        for (Name& name : names) name.older.clear();
        Note();
    }
    static ino_t InodeOf(const fs::path& path)
    {
        struct stat info{};
        stat(path.c_str(), &info);
        return info.st_ino;
    }

    std::mutex mutex;
    fs::path folder;  // None: it rests.
    Name names[2];    // The file, its copy.
    std::set<ino_t> synced;
    int promised = 0;  // What no power cut may take from now on.
    std::vector<Moment> moments;
} disk;

}  // namespace

extern "C" int fsync(int file)
{
    // Goes to the kernel directly, as a call of fsync would end up here again.
    if (disk.folder.empty()) return int(syscall(SYS_fsync, file));
    usleep(500);  // Meanwhile the game goes on.
    const std::lock_guard lock(disk.mutex);
    disk.Sync(file);
    return 0;
}

extern "C" int rename(const char* from, const char* to) noexcept
{
    // Held over the real rename too, so that no sync can come between the note and the deed.
    const std::lock_guard lock(disk.mutex);
    if (!disk.folder.empty()) disk.Rename(from, to);
    return renameat(AT_FDCWD, from, AT_FDCWD, to);
}

TEST_CASE("a power cut at any moment takes nothing that the disk was waited for, and does no damage that is told")
{
    const HeardLog log;
    const TemporaryFolder folder;
    const auto fill = [&](const Content& file, const Content& copy) {
        Preferences::Close();
        fs::remove_all(folder);
        fs::create_directories(folder);
        if (file) std::ofstream(folder / "preferences") << *file;
        if (copy) std::ofstream(folder / "preferences.before") << *copy;
        Preferences::Open(folder);
    };
    const auto save = [&](int coins) {
        Preferences::SetInt("coins", coins);
        CHECK(Preferences::Flush());
    };
    // Gives the bytes of a file that the program itself wrote, so that the starts below are real
    // ones.
    const auto make = [&](int coins) {
        fill({}, {});
        save(coins);
        return ReadWholeFile(folder / "preferences");
    };
    const Content older = make(1), newer = make(2);
    // What a start may find, and the coins that must be read from it; 0 where neither file exists.
    const struct {
        Content file, copy;
        int coins;
    } starts[]{{{}, {}, 0}, {newer, {}, 2}, {newer, older, 2}, {newer, newer, 2}, {{}, newer, 2}};
    for (const auto& start : starts) {
        CAPTURE(&start - starts);
        fill(start.file, start.copy);
        disk.Begin(folder, start.file, start.copy);
        disk.Promise(start.coins);
        for (int coins = 3; coins < 9; ++coins) {
            save(coins);
            // 3 is saved by a pause and 6 by a quit, and just these are promised. A cut after the
            // flush of 5 may therefore bring back 3, but never less.
            if (coins % 3 > 0) continue;
            coins == 3 ? GameLoop::RaisePause(true) : GameLoop::RaiseQuit();
            disk.Promise(coins);
        }
        Preferences::Close();
        // From here on nothing is recorded; otherwise the renames of the refills would add to the
        // list that the loop below walks through.
        disk.folder.clear();
        for (const auto& [files, copies, promised] : disk.moments)
            for (const Content& file : files)
                for (const Content& copy : copies) {
                    fill(file, copy);
                    REQUIRE(Preferences::GetInt("coins") >= promised);
                    // Taking over from a torn or absent file must happen without a word in the
                    // log.
                    REQUIRE(log.lines.size() == 0);
                }
    }
    Preferences::Close();
}
