#include "level_data/FolderChange.h"

#include "engine/data/Log.h"

namespace quillow {
namespace {

namespace fs = std::filesystem;

struct Places {
    explicit Places(const fs::path& folder) : fresh(folder.string() + ".new"), old(folder.string() + ".old") {}

    fs::path fresh, old;
};

// With links in place of the files' contents, where the disk knows them. Files are only ever replaced, never changed.
void CopyFolder(const fs::path& from, const fs::path& to, std::error_code& error)
{
    fs::copy(from, to, fs::copy_options::recursive | fs::copy_options::create_hard_links, error);
    if (!error) return;
    fs::remove_all(to, error);
    fs::copy(from, to, fs::copy_options::recursive, error);
}

}  // namespace

bool ChangeFolder(const fs::path& folder, const std::function<bool(const fs::path& copy)>& change)
{
    FinishChange(folder);
    const auto [fresh, old] = Places(folder);
    std::error_code error, ignored;
    fs::create_directories(folder, error);
    if (!error) CopyFolder(folder, fresh, error);
    const bool isChanged = !error && change(fresh);
    if (isChanged) fs::rename(folder, old, error);
    if (isChanged && !error) fs::rename(fresh, folder, error);
    if (error) LogError("Not changed: " + folder.string() + ": " + error.message());
    FinishChange(folder);
    return isChanged && !error;
}

// The folder is only ever missing while its successor is whole.
void FinishChange(const fs::path& folder)
{
    const auto [fresh, old] = Places(folder);
    std::error_code error;
    if (!fs::exists(folder, error) && fs::exists(fresh, error)) fs::rename(fresh, folder, error);
    fs::remove_all(fresh, error);
    fs::remove_all(old, error);
}

}  // namespace quillow
