/*
 * Keeps the levels of a set as numbered text files, where the file name is the level's number, and
 * joins them into the texts that the build needs. Changes that touch several files run through
 * Change, on a copy of the level folder that takes the folder's place when all went well. Write
 * replaces a single file in the live folder under the same lock. Collect runs the way to the
 * binary: Merge writes the list of levels, and ReadRoot takes it in through the root text.
 */
#include "level_data/LevelFiles.h"

#include <fmt/format.h>

#include <charconv>

#include "engine/data/Log.h"
#include "engine/data/SafeFile.h"
#include "foundation/MobileStorage.h"
#include "level_data/FolderChange.h"

namespace quillow {
namespace {

namespace fs = std::filesystem;

// Without their ending, which TextPath adds.
const char* const rootName = "Data.Root";
const char* const unlockName = "itemUnlockLevel";
const char* const mergedName = "levelData";

// Logs what is wrong with a text, or that there is none.
template <class T>
bool ReadFile(const fs::path& folder, const fs::path& path, T& value, const LinkedTexts& linkedTexts = {})
{
    // One problem is enough for false, though the value may already hold what could be read.
    Problems problems;
    const std::string file = path.lexically_relative(folder).generic_string();
    if (const auto text = ReadWholeFile(path))
        ReadData(*text, file, value, problems, linkedTexts);
    else
        problems.push_back("There is no file " + path.string());
    for (const std::string& problem : problems) LogError(problem);
    return problems.empty();
}

}  // namespace

// The member folder is declared before levelFolder and so is ready when that is built from it. The
// parameter has been moved from by then.
LevelFiles::LevelFiles(fs::path setFolder)
    : folder(std::move(setFolder)),
      levelFolder(folder / "000_NORMAL" / "000_NORMAL")
{
    FinishChange(levelFolder);
}

// Whoever puts files there by hand may leave a gap.
bool LevelFiles::TellLeftOut() const
{
    const int count = Count();
    bool isAny = false;
    std::error_code error;
    for (const auto& file : fs::directory_iterator(levelFolder, error)) {
        const std::string name = file.path().filename().string();
        int index = 0;
        const auto [end, fault] = std::from_chars(name.data(), name.data() + name.size(), index);
        // With levels 0 to 4, count is 5: "7.txt" is told, while "7.txt.bak", "notes.txt" and
        // "3.txt" are passed over.
        if (fault != std::errc() || std::string_view(end) != ".txt" || index <= count) continue;
        LogError(fmt::format("{} is left out: there is no {}.txt", name, count));
        isAny = true;
    }
    return isAny;
}

fs::path LevelFiles::TextPath(const std::string& name) const
{
    return folder / (name + ".txt");
}

fs::path LevelFiles::PathOf(int index) const
{
    return levelFolder / (std::to_string(index) + ".txt");
}

// Asks the disk at each call. Files 0, 1 and 3 give 2.
int LevelFiles::Count() const
{
    std::error_code error;
    int count = 0;
    while (fs::is_regular_file(PathOf(count), error)) ++count;
    return count;
}

// -1 when it is not sure that the last one is the last: a file that cannot be reached for now must not be lost.
int LevelFiles::CountSurely() const
{
    std::error_code error;
    const int count = Count();
    // Count also stops at a folder or at a link whose target is missing. symlink_status sees
    // these, and the -1 then makes Insert, Delete and Merge refuse.
    if (fs::symlink_status(PathOf(count), error).type() == fs::file_type::not_found) return count;
    LogError("Not to be read as a level: " + PathOf(count).filename().string());
    return -1;
}

bool LevelFiles::Read(int index, LevelData& level) const
{
    // Without a file, the caller gets a fresh level and not what the variable held before.
    level = {};
    return ReadFile(folder, PathOf(index), level);
}

// Takes no lock itself: callers hold it through Write or Change. The index wins over the stage
// that the level brings along.
bool LevelFiles::Put(int index, LevelData level) const
{
    level.stage = index;
    return ReplaceFile(PathOf(index), WriteData(level));
}

bool LevelFiles::Write(int index, LevelData level) const
{
    const FolderLock lock(levelFolder);  // Or the change of another program might end without it.
    return lock.IsHeld() && Put(index, std::move(level));
}

bool LevelFiles::Change(const std::function<bool(const LevelFiles& copy)>& change) const
{
    return ChangeFolder(levelFolder, [&](const fs::path& copyFolder) {
        // The change must work through this copy, as the outer object still points to the live
        // folder. It may use Put and Move, but not Write or Insert: these would wait for the lock
        // that ChangeFolder already holds, and fail.
        LevelFiles copy = *this;
        copy.levelFolder = copyFolder;
        return change(copy);
    });
}

bool LevelFiles::Move(int from, int to) const
{
    std::error_code error;
    // Asked first because rename would replace a level that is there.
    if (fs::exists(PathOf(to), error))
        error = std::make_error_code(std::errc::file_exists);
    else
        fs::rename(PathOf(from), PathOf(to), error);
    if (error) LogError(fmt::format("Level {} not moved to {}: {}", from, to, error.message()));
    return !error;
}

bool LevelFiles::Insert(int index, LevelData level) const
{
    return Change([&](const LevelFiles& copy) {
        const int count = copy.CountSurely();
        // An index equal to count appends. A count of -1 refuses any index.
        if (index < 0 || index > count) return false;
        // From the end, so that the next place is free: with 5 levels and index 2, 4 goes to 5, 3
        // to 4 and 2 to 3.
        for (int i = count; i > index; --i)
            if (!copy.Move(i - 1, i)) return false;
        return copy.Put(index, level);
    });
}

bool LevelFiles::Delete(int index) const
{
    return Change([&](const LevelFiles& copy) {
        const int count = copy.CountSurely();
        // MayReplace is asked about the live file, while the removal happens in the copy.
        if (index < 0 || index >= count || !MayReplace(PathOf(index)) || !fs::remove(copy.PathOf(index))) return false;
        // Upwards, into the gap just made: with 5 levels and index 2, 3 goes to 2, then 4 to 3.
        for (int i = index + 1; i < count; ++i)
            if (!copy.Move(i, i - 1)) return false;
        return true;
    });
}

bool LevelFiles::Swap(int first, int second) const
{
    // Move never replaces a file, so one level has to step aside, to "-1.txt", which no level
    // uses. If a later move fails, that file goes no further than the copy.
    constexpr int aside = -1;
    return Change([&](const LevelFiles& copy) {
        if (std::min(first, second) < 0 || std::max(first, second) >= copy.Count()) return false;
        return first == second || (copy.Move(first, aside) && copy.Move(second, first) && copy.Move(aside, second));
    });
}

bool LevelFiles::Merge(const Review& review) const
{
    std::vector<LevelData> levels;
    const FolderLock lock(levelFolder);  // All of one moment.
    const int count = lock.IsHeld() ? CountSurely() : -1;
    bool isRead = count >= 0;
    for (int i = 0; i < count; ++i) {
        // Goes on after a damaged level, so that one run logs the problems of all. The merged list
        // is replaced only if each could be read.
        if (!Read(i, levels.emplace_back())) {
            isRead = false;
            continue;
        }
        // Insert, Delete and Swap rename files without touching their text, so the stage inside
        // may be an old one.
        levels.back().stage = i;
        if (review) review(levels.back(), PathOf(i).lexically_relative(folder).string());
    }
    return isRead && ReplaceFile(TextPath(mergedName), WriteData(levels));
}

bool LevelFiles::Split() const
{
    std::vector<LevelData> levels;
    // Reads the list from the level folder, not the one that Merge writes a level higher, in the
    // set folder.
    if (!ReadFile(folder, levelFolder / TextPath(mergedName).filename(), levels)) return false;
    return Change([&](const LevelFiles& copy) {
        for (int i = 0; i < int(levels.size()); ++i)
            if (!copy.Put(i, levels[size_t(i)])) return false;
        return true;
    });
}

bool LevelFiles::ReadRoot(DataRoot& root) const
{
    root = {};
    // Turns a name in the root text into the text of that file in the set folder. For a name that
    // is not plain, the disk isn't asked.
    return ReadFile(folder, TextPath(rootName), root, [&](const std::string& name) {
        return IsPlainName(name) ? ReadWholeFile(TextPath(name)) : std::nullopt;
    });
}

bool LevelFiles::WriteRoot(DataRoot& root) const
{
    return ReplaceFile(TextPath(rootName), WriteData(root));
}

std::optional<DataRoot> LevelFiles::Collect(const Review& review) const
{
    std::error_code error;
    DataRoot root;
    if (!fs::exists(TextPath(rootName), error)) {  // Nothing is written into a folder of something else.
        LogError("There is no file " + TextPath(rootName).string());
        return std::nullopt;
    }
    // Merge must come before ReadRoot, which reads the list it writes.
    if (TellLeftOut() || !Merge(review) || !ReadRoot(root)) return std::nullopt;
    FillSaveKeys(root);  // Without them in the binary, players would lose their progress.
    // The keys must be in the text before the root is given out, or a binary could hold keys that
    // the next build doesn't find.
    if (!WriteRoot(root)) return std::nullopt;
    return root;
}

std::optional<ItemUnlockLevel> LevelFiles::ReadOrMakeUnlockLevel() const
{
    ItemUnlockLevel items;
    std::error_code error;
    if (fs::exists(TextPath(unlockName), error)) {
        // A damaged file is not replaced by a new one: the designer's values would be lost.
        if (ReadFile(folder, TextPath(unlockName), items)) return items;
        return std::nullopt;
    }
    if (Count() == 0) {
        LogError("You MUST have more then one 'Level Data' at least.");
        return std::nullopt;
    }
    if (!WriteUnlockLevel(items)) return std::nullopt;
    return items;
}

bool LevelFiles::WriteUnlockLevel(ItemUnlockLevel items) const
{
    return ReplaceFile(TextPath(unlockName), WriteData(items));
}

// Files that exist stay untouched. The root text comes last, as Collect takes it for the sign of a
// set.
bool LevelFiles::MakeSet() const
{
    std::error_code error;
    DataRoot root;
    root.levelData.isGiven = true;
    root.itemUnlockLevel.emplace();
    return (fs::exists(TextPath(unlockName), error) || WriteUnlockLevel(*root.itemUnlockLevel)) &&
           (fs::exists(TextPath(rootName), error) || WriteRoot(root));
}

}  // namespace quillow
