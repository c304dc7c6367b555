/*
 * Turns the names of level texts into paths and reads, writes, moves and copies the files there. A
 * path grows from the project root, or from the player's folder when that root is empty, through
 * the name of the set, the category and the package to the file. MakeFilePath answers a refused
 * name with an empty path, and the methods that build on it rely on that. The project root is
 * shared by all of them, so setting it redirects later calls.
 */
#include "foundation/MobileStorage.h"

#include <fmt/format.h>

#include <cstdlib>

#include "engine/data/AtReset.h"
#include "engine/data/Log.h"
#include "engine/data/Preferences.h"
#include "engine/data/SafeFile.h"
#include "foundation/Root.h"

namespace quillow {
namespace {

namespace fs = std::filesystem;

const char* const levelFolder = "levels";

// An empty result is a valid answer: it sends GetBasePath to the player's own folder.
fs::path FindProject()
{
    std::error_code error;
    const fs::path started = fs::current_path(error);
    return fs::is_directory(started / levelFolder, error) ? started : fs::path();
}

// The search runs at the first call. Later ones get the same path by reference, through which
// SetProjectRootPath replaces it.
fs::path& ProjectRoot()
{
    static fs::path path = FindProject();
    return path;
}
// Searches anew, so a root that was set by hand does not outlast a reset.
const AtReset atReset([] { ProjectRoot() = FindProject(); });

}  // namespace

const fs::path& MobileStorage::GetProjectRootPath()
{
    return ProjectRoot();
}

void MobileStorage::SetProjectRootPath(fs::path path)
{
    ProjectRoot() = std::move(path);
}

std::string MobileStorage::GetPostfix()
{
    const std::string inUse = Root::GetPostfix();
    // The stored choice wins; the set in use is merely the default, and "MASTER" the last resort.
    return Preferences::GetText("RoriduRodedezuz.Postfix", inUse.empty() ? "MASTER" : inUse);
}

fs::path MobileStorage::GetBasePath()
{
    return GetBasePath(GetPostfix());
}

fs::path MobileStorage::GetBasePath(const std::string& setName)
{
    const fs::path& project = GetProjectRootPath();
    // With the root "/work" the set "MASTER" lies in "/work/levels/MASTER", without a root in
    // "Data/MASTER" of the player's folder.
    return (project.empty() ? Preferences::DefaultFolder() / "Data" : project / levelFolder) / setName;
}

fs::path MobileStorage::GetAssetFolder()
{
    const fs::path& project = GetProjectRootPath();
    return project.empty() ? fs::path() : project / "assets";
}

fs::path MobileStorage::MakeFilePath(const LevelPath& file)
{
    fs::path path = GetBasePath();
    for (const std::string& folder : {file.category, file.package}) {
        // Checked before it is appended, since an absolute part would replace the whole path so
        // far.
        if (!folder.empty() && !IsPlainName(folder)) return {};
        path /= folder;
    }
    return IsPlainName(file.name) ? path / (file.name + ".txt") : fs::path();
}

bool MobileStorage::IsExistFile(const LevelPath& file)
{
    std::error_code error;
    return fs::is_regular_file(MakeFilePath(file), error);
}

std::optional<std::string> MobileStorage::ReadText(const LevelPath& file)
{
    return ReadWholeFile(MakeFilePath(file));
}

bool MobileStorage::WriteText(const LevelPath& file, const std::string& content)
{
    const fs::path path = MakeFilePath(file);
    return !path.empty() && ReplaceFile(path, content);
}

bool MobileStorage::WriteTextToAbsPath(const std::string& path, const std::string& content)
{
    // Normalizing moves any ".." that is left to the front, so a look at the first part is enough:
    // "a/../b" becomes "b.txt" and is written, "a/../../b" becomes "../b.txt" and is refused.
    const fs::path below = fs::path(path + ".txt").lexically_normal();
    return below.is_relative() && *below.begin() != ".." && ReplaceFile(GetBasePath() / below, content);
}

bool MobileStorage::DeleteFile(const LevelPath& file)
{
    std::error_code error;
    // A file that is not there sets no error, so deleting it twice succeeds twice.
    fs::remove(MakeFilePath(file), error);
    return !error;
}

bool MobileStorage::MoveFile(const LevelPath& from, const LevelPath& to)
{
    const fs::path source = MakeFilePath(from), target = MakeFilePath(to);
    std::error_code error;
    // Checked first because a rename can replace a file at the target. A refused target name ends
    // in the same error. The target's folder must exist already: rename makes none.
    if (target.empty() || fs::exists(target, error))
        error = std::make_error_code(std::errc::file_exists);
    else
        fs::rename(source, target, error);
    if (error) LogError("Not moved: " + source.string() + " to " + target.string() + ": " + error.message());
    return !error;
}

std::string MobileStorage::MakeZeroPadded(int levelIndex)
{
    // The sign is written apart so that the three places count digits alone: 7 gives "007", -7
    // "-007", 1234 stays "1234".
    return fmt::format("{}{:03}", levelIndex < 0 ? "-" : "", std::abs(levelIndex));
}

bool MobileStorage::CopyFolder(const fs::path& source, const fs::path& target, const std::string& extension)
{
    std::error_code error;
    if (fs::create_directories(target, error)) LogInfo("Storage : CreateDirectory");
    for (const auto& entry : fs::directory_iterator(source, error)) {
        const fs::path copy = target / entry.path().filename();
        if (entry.is_directory()) {
            // The first failure ends the whole copy; what was copied until then stays.
            if (!CopyFolder(entry.path(), copy, extension)) return false;
        } else if (entry.path().extension() == extension) {
            // Asked before the write, after which the file would be there in both cases.
            const char* const what = fs::exists(copy) ? "Overwrite" : "Copy";
            const auto text = ReadWholeFile(entry.path());
            if (!text || !ReplaceFile(copy, *text)) return false;
            LogWarning(fmt::format("Storage : {}({}) , ({})", what, entry.path().string(), copy.string()));
        }
    }
    // Set when the source could not be opened, in which case the loop had no rounds.
    if (error) LogError("Not copied: " + source.string() + ": " + error.message());
    return !error;
}

fs::path MobileFile::GetFullPath(const fs::path& shortPath)
{
    return Preferences::DefaultFolder() / shortPath;
}

bool MobileFile::Exists(const fs::path& shortPath)
{
    std::error_code error;
    return fs::is_regular_file(GetFullPath(shortPath), error);
}

bool MobileDirectory::Exists(const fs::path& shortPath)
{
    std::error_code error;
    return fs::is_directory(MobileFile::GetFullPath(shortPath), error);
}

bool MobileDirectory::CreateDirectory(const fs::path& shortPath)
{
    fs::path made;
    // This loop just logs, for "a/b" first "a" and then "a/b"; the folders are made in one call
    // below.
    for (const fs::path& part : shortPath) {
        made /= part;
        LogInfo("fullPath:" + MobileFile::GetFullPath(made).string());
    }
    std::error_code error;
    fs::create_directories(MobileFile::GetFullPath(shortPath), error);
    if (error) LogError("No folder: " + shortPath.string() + ": " + error.message());
    return !error;
}

bool IsPlainName(const std::string& name)
{
    // The length is given because the list ends with a null character, which would otherwise be
    // cut off.
    return !name.empty() && name != "." && name != ".." &&
           name.find_first_of(std::string_view("/\\[];#|\"<>\0", 11)) == name.npos;
}

}  // namespace quillow
