#include "level_data/LevelFiles.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <random>
#include <set>

#include "engine/data/Log.h"
#include "engine/data/SafeFile.h"
#include "foundation/MobileStorage.h"
#include "level_data/FolderChange.h"

namespace quillow {
namespace {

namespace fs = std::filesystem;

const char* const rootName = "Data.Root";
const char* const unlockName = "itemUnlockLevel";
const char* const mergedName = "levelData";
const char* const idName = "id";

// Logs what is wrong with a text, or that there is none.
template <class T>
bool ReadFile(const fs::path& folder, const fs::path& path, T& value, const LinkedTexts& linkedTexts = {})
{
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

LevelFiles::LevelFiles(fs::path setFolder)
    : folder(std::move(setFolder)),
      levelFolder(folder / "000_NORMAL" / "000_NORMAL")
{
    FinishChange(levelFolder);
}

std::vector<int> LevelFiles::FindBehindGap() const
{
    std::vector<int> found;
    const int count = Count();
    std::error_code error;
    for (const auto& file : fs::directory_iterator(levelFolder, error)) {
        const std::string name = file.path().filename().string();
        int index = 0;
        std::from_chars(name.data(), name.data() + name.size(), index);
        if (index > count && name == PathOf(index).filename()) found.push_back(index);
    }
    std::ranges::sort(found);
    return found;
}

int LevelFiles::FindTwin(int index) const
{
    std::error_code error;
    const auto size = index < 0 ? 0 : fs::file_size(PathOf(index), error);
    for (int i = index - 1; i >= 0; --i)
        if (fs::file_size(PathOf(i), error) == size && ReadWholeFile(PathOf(i)) == ReadWholeFile(PathOf(index)))
            return i;
    return -1;
}

std::string LevelFiles::LeftByGit() const
{
    const std::vector<int> levels = FindBehindGap();
    if (levels.empty()) {
        const int last = Count() - 1, first = FindTwin(last);
        return first < 0 ? "" : fmt::format("Level {} is level {} once more: delete one", last + 1, first + 1);
    }
    const std::string others = levels.size() == 1 ? " is" : fmt::format(" and {} more are", levels.size() - 1);
    return fmt::format("{}.txt{} left out: there is no {}.txt", levels.front(), others, Count());
}

fs::path LevelFiles::TextPath(const std::string& name) const
{
    return folder / (name + ".txt");
}

fs::path LevelFiles::PathOf(int index) const
{
    return levelFolder / (std::to_string(index) + ".txt");
}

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
    if (fs::symlink_status(PathOf(count), error).type() == fs::file_type::not_found) return count;
    LogError("Not to be read as a level: " + PathOf(count).filename().string());
    return -1;
}

bool LevelFiles::Read(int index, LevelData& level) const
{
    level = {};
    return ReadFile(folder, PathOf(index), level);
}

std::optional<std::string> LevelFiles::WithoutPlace(const std::optional<std::string>& text)
{
    LevelData level;
    Problems problems;
    if (!text || !ReadData(*text, "", level, problems)) return std::nullopt;
    level.stage = 0;
    return WriteData(level);
}

std::string LevelFiles::IdOf(const LevelData& level)
{
    return TextOfMember(level.others, idName);
}

void LevelFiles::GiveNewId(LevelData& level)
{
    SetMember(level.others, idName, fmt::format("{:08x}", std::random_device()()));
}

std::string LevelFiles::IdOfVersion(std::string text)
{
    if (const size_t place = text.find("\"stage\": "); place != text.npos)
        text.erase(place, text.find_first_not_of(", \t\r\n", text.find(',', place)) - place);
    uint32_t sum = ~0u;  // CRC-32
    for (const char letter : text) {
        sum ^= uint8_t(letter);
        for (int bit = 0; bit < 8; ++bit) sum = sum >> 1 ^ (sum & 1 ? 0xedb88320u : 0);
    }
    return fmt::format("{:08x}", ~sum);
}

std::vector<int> LevelFiles::Find(const std::string& id) const
{
    std::vector<int> places;
    const int count = id.empty() ? 0 : Count();
    for (int i = 0; i < count; ++i) {
        LevelData level;
        Problems problems;
        ReadData(ReadWholeFile(PathOf(i)).value_or(""), "", level, problems);
        if (IdOf(level) == id) places.push_back(i);
    }
    return places;
}

bool LevelFiles::NameCopy(int index) const
{
    LevelData level;
    if (index >= Count() || !Read(index, level)) return false;
    const std::vector<int> places = Find(IdOf(level));
    if (places.size() < 2) return false;
    const auto age = [this](int place) {
        std::error_code error;
        return std::pair(fs::last_write_time(PathOf(place), error), place);
    };
    const int newest = *std::ranges::max_element(places, {}, age);
    if (newest == index) return true;
    if (Read(newest, level)) {
        GiveNewId(level);
        Write(newest, level);
    }
    return false;
}

// One that was only moved stays as it is: git would have a change that nobody made.
bool LevelFiles::Put(int index, LevelData level) const
{
    const fs::path path = PathOf(index);
    LevelData there;
    Problems problems;
    const bool isRead = ReadData(ReadWholeFile(path).value_or(""), "", there, problems);
    if (isRead && IdOf(level).empty() && !IdOf(there).empty()) SetMember(level.others, idName, IdOf(there));
    there.stage = level.stage = 0;
    if (isRead && WriteData(there) == WriteData(level)) return true;
    level.stage = index;
    if (IdOf(level).empty()) GiveNewId(level);
    return ReplaceFile(path, WriteData(level));
}

bool LevelFiles::Write(int index, LevelData level, const Check& check) const
{
    const FolderLock lock(levelFolder);  // Or the change of another program might end without it.
    return lock.IsHeld() && (!check || check()) && Put(index, std::move(level));
}

bool LevelFiles::Change(const Check& check, const std::function<bool(const LevelFiles& copy)>& change) const
{
    return ChangeFolder(levelFolder, [&](const fs::path& copyFolder) {
        if (check && !check()) return false;
        LevelFiles copy = *this;
        copy.levelFolder = copyFolder;
        return change(copy);
    });
}

bool LevelFiles::Move(int from, int to) const
{
    std::error_code error;
    if (fs::exists(fs::symlink_status(PathOf(to), error)))
        error = std::make_error_code(std::errc::file_exists);
    else
        fs::rename(PathOf(from), PathOf(to), error);
    if (error) LogError(fmt::format("Level {} not moved to {}: {}", from, to, error.message()));
    return !error;
}

bool LevelFiles::Insert(int index, LevelData level, const Check& check) const
{
    return Change(check, [&](const LevelFiles& copy) {
        const int count = copy.CountSurely();
        if (index < 0 || index > count) return false;
        for (int i = count; i > index; --i)
            if (!copy.Move(i - 1, i)) return false;
        return copy.Put(index, level);
    });
}

std::optional<int> LevelFiles::Add(LevelData level) const
{
    int place = -1;
    const bool isDone = Change({}, [&](const LevelFiles& copy) {
        place = copy.CountSurely();
        return place >= 0 && copy.Put(place, level);
    });
    return isDone ? std::optional(place) : std::nullopt;
}

std::optional<int> LevelFiles::CloseGaps(int index) const
{
    int place = index;
    const bool isDone = Change({}, [&](const LevelFiles& copy) {
        int count = copy.CountSurely();
        if (count < 0) return false;
        for (const int from : copy.FindBehindGap()) {
            if (from == index) place = count;
            if (!copy.Move(from, count++)) return false;
        }
        return true;
    });
    return isDone ? std::optional(place) : std::nullopt;
}

bool LevelFiles::Delete(int index, const Check& check) const
{
    return Change(check, [&](const LevelFiles& copy) {
        const int count = copy.CountSurely();
        if (index < 0 || index >= count || !MayReplace(PathOf(index)) || !fs::remove(copy.PathOf(index))) return false;
        for (int i = index + 1; i < count; ++i)
            if (!copy.Move(i, i - 1)) return false;
        return true;
    });
}

bool LevelFiles::Swap(int first, int second, const Check& check) const
{
    constexpr int aside = -1;
    return Change(check, [&](const LevelFiles& copy) {
        if (std::min(first, second) < 0 || std::max(first, second) >= copy.Count()) return false;
        return first == second || (copy.Move(first, aside) && copy.Move(second, first) && copy.Move(aside, second));
    });
}

bool LevelFiles::Merge(const Review& review) const
{
    std::vector<LevelData> levels;
    const FolderLock lock(levelFolder);  // All of one moment.
    const int count = lock.IsHeld() ? CountSurely() : -1;
    if (const std::string leftOut = LeftByGit(); !leftOut.empty()) LogWarning(leftOut);
    bool isRead = count >= 0;
    for (int i = 0; i < count; ++i) {
        if (!Read(i, levels.emplace_back())) {
            isRead = false;
            continue;
        }
        levels.back().stage = i;
        if (review) review(levels.back(), PathOf(i).lexically_relative(folder).string());
    }
    return isRead && ReplaceFile(MergedPath(), WriteData(levels));
}

fs::path LevelFiles::MergedPath() const
{
    return TextPath(mergedName);
}

fs::path LevelFiles::SplitPath() const
{
    return levelFolder / MergedPath().filename();
}

bool LevelFiles::Split(const Check& check) const
{
    std::vector<LevelData> levels;
    return ReadFile(folder, SplitPath(), levels) && WriteFirst(levels, check);
}

bool LevelFiles::WriteFirst(const std::vector<LevelData>& levels, const Check& check) const
{
    return Change(check, [&](const LevelFiles& copy) {
        std::set<std::string> ids;
        for (int i = 0; i < int(levels.size()); ++i) {
            if (!copy.Put(i, levels[size_t(i)])) return false;
            ids.insert(IdOf(levels[size_t(i)]));
        }
        for (int i = int(levels.size()); i < copy.Count(); ++i) {  // One of them may have stood there before.
            LevelData later;
            if (!copy.Read(i, later) || IdOf(later).empty() || !ids.contains(IdOf(later))) continue;
            GiveNewId(later);
            if (!copy.Put(i, later)) return false;
        }
        return true;
    });
}

bool LevelFiles::ReadRoot(DataRoot& root) const
{
    root = {};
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
    if (!Merge(review) || !ReadRoot(root)) return std::nullopt;
    FillSaveKeys(root);  // Without them in the binary, players would lose their progress.
    if (!WriteRoot(root)) return std::nullopt;
    return root;
}

std::optional<ItemUnlockLevel> LevelFiles::ReadOrMakeUnlockLevel() const
{
    ItemUnlockLevel items;
    std::error_code error;
    if (fs::exists(TextPath(unlockName), error)) {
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

bool LevelFiles::IsSet() const
{
    std::error_code error;
    return Count() > 0 || fs::exists(TextPath(rootName), error);
}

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
