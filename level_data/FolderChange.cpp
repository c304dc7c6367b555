#include "level_data/FolderChange.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <cstring>

#include "engine/data/Log.h"
#include "engine/data/SafeFile.h"

namespace quillow {
namespace {

namespace fs = std::filesystem;

// The old folder only has a name of its own where the disk cannot let the two change places in one step.
struct Places {
    explicit Places(const fs::path& named) : folder(FollowLinks(named)) {}

    fs::path Beside(const char* ending) const
    {
        return folder.parent_path() / ("." + folder.filename().string() + ending);
    }

    const fs::path folder, fresh = Beside(".quillow-new"), old = Beside(".quillow-old");
};

// With links in place of the files' contents, where the disk knows them: they keep their owners and rights. Files are
// only ever replaced, never changed.
void CopyFolder(const fs::path& from, const fs::path& to)
{
    constexpr auto all = fs::copy_options::recursive | fs::copy_options::copy_symlinks;
    try {
        fs::copy(from, to, all | fs::copy_options::create_hard_links);
    } catch (const fs::filesystem_error&) {
        fs::remove_all(to);
        fs::copy(from, to, all);
    }
    HandOnRights(from, to);
}

bool TakePlace(const Places& at)
{
    return renameat2(AT_FDCWD, at.fresh.c_str(), AT_FDCWD, at.folder.c_str(), RENAME_EXCHANGE) == 0 ||
           (rename(at.folder.c_str(), at.old.c_str()) == 0 && rename(at.fresh.c_str(), at.folder.c_str()) == 0);
}

// The program died between two renames. Since then, others may have made the folder anew.
void PutBack(const Places& at)
{
    if (!fs::exists(at.folder) || fs::is_empty(at.folder)) return fs::rename(at.old, at.folder);
    fs::path kept = at.folder.string() + ".before";
    for (int i = 2; fs::exists(kept); ++i) kept = at.folder.string() + ".before" + std::to_string(i);
    fs::rename(at.old, kept);
    LogError("Found twice: " + at.folder.string() + ", so what it held before is kept as " + kept.string());
}

// When anything is in doubt, all stays for the next time.
void Finish(const Places& at)
{
    if (fs::exists(at.old)) {
        if (!fs::exists(at.fresh) && fs::exists(at.folder))  // That is where it went.
            fs::remove_all(at.old);
        else
            PutBack(at);
    }
    fs::remove_all(at.fresh);
}

// Tells what the disk refuses.
bool Try(const char* trouble, const Places& at, const std::function<bool()>& work)
{
    try {
        return work();
    } catch (const fs::filesystem_error& fault) {
        LogError(std::string(trouble) + ": " + at.folder.string() + ": " + fault.code().message());
        return false;
    }
}

bool TryToFinish(const fs::path& folder)
{
    const Places at(folder);
    return Try("Not tidied up", at, [&] {
        Finish(at);
        return true;
    });
}

int OpenParent(const fs::path& folder)
{
    const fs::path parent = FollowLinks(folder).parent_path();
    std::error_code error;
    fs::create_directories(parent, error);
    return open(parent.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
}

}  // namespace

FolderLock::FolderLock(const fs::path& folder) : folder(folder), parent(OpenParent(folder))
{
    constexpr int longest = 5'000;  // Milliseconds: the other program may have been stopped.
    for (int i = 0; i < longest && parent >= 0; ++i) {
        isHeld = flock(parent, LOCK_EX | LOCK_NB) == 0;
        if (isHeld || errno != EWOULDBLOCK) break;
        usleep(1000);
    }
    if (!isHeld)
        LogError("Not locked: " + folder.string() + ": " +
                 (errno == EWOULDBLOCK ? "another program is changing it" : std::strerror(errno)));
    isHeld = isHeld && TryToFinish(folder);
}

FolderLock::~FolderLock()
{
    if (isHeld) TryToFinish(folder);
    if (parent >= 0) close(parent);
}

bool ChangeFolder(const fs::path& folder, const std::function<bool(const fs::path& copy)>& change)
{
    const Places at(folder);
    return Try("Not changed", at, [&] {
        const FolderLock lock(folder);
        if (!lock.IsHeld()) return false;
        fs::create_directories(at.folder);
        const auto time = fs::last_write_time(at.folder);
        CopyFolder(at.folder, at.fresh);
        if (!change(at.fresh)) return false;
        if (fs::last_write_time(at.folder) != time) {  // By one who knows no lock, and whose files the copy lacks.
            LogError("Not changed: " + at.folder.string() + ": others have just changed it");
            return false;
        }
        if (!TakePlace(at)) throw fs::filesystem_error("", {errno, std::generic_category()});
        return true;
    });
}

void FinishChange(const fs::path& folder)
{
    const Places at(folder);
    std::error_code error;
    if (!fs::exists(at.fresh, error) && !fs::exists(at.old, error)) return;
    const FolderLock lock(folder);  // What is there may be the work of a program that runs.
}

}  // namespace quillow
