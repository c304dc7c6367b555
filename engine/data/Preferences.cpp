/*
 * Keeps all values in a sorted map in memory and writes them as one text whenever a flush finds a
 * change. Open takes the folder's lock before it reads the file, and Close gives both back.
 * Setters only touch the map and note the change; Flush turns the whole map into lines and hands
 * them to SafeFile. The state is global and has no mutex, so calls from several threads must not
 * overlap.
 */
#include "engine/data/Preferences.h"

#include <SDL.h>
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <charconv>
#include <cmath>
#include <cstdlib>
#include <map>
#include <memory>
#include <optional>
#include <variant>

#include "engine/data/AtReset.h"
#include "engine/data/Log.h"
#include "engine/data/SafeFile.h"

namespace quillow {
namespace {

using Value = std::variant<int, float, std::string>;
using Values = std::map<std::string, Value, std::less<>>;

// Held as long as the game saves in the folder. The system takes it back from a program that dies.
class FolderLock {
public:
    explicit FolderLock(const std::filesystem::path& folder)
    {
        std::error_code error;
        std::filesystem::create_directories(folder, error);
        file = open((folder / "lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
        // Only a lock held by another counts as taken. If the folder or the file cannot be made,
        // the descriptor is -1, flock is skipped, and the game runs on without a lock.
        isTaken = file >= 0 && flock(file, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
    }
    FolderLock(const FolderLock&) = delete;
    ~FolderLock()
    {
        if (file >= 0) close(file);
    }
    bool IsTaken() const { return isTaken; }  // By another.

private:
    int file;
    bool isTaken;
};

Values values;
std::optional<FolderLock> lock;
// Set by NoteChange, and cleared by Close or a flush that succeeds. The count below is not touched
// by a flush.
bool isChanged = false;
bool isSaving = true;
int unfinished = 0;  // Changes that are saved together.
int timesChanged = 0;
std::optional<SafeFile> file;
const AtReset atReset(Preferences::Close);

void NoteChange()
{
    isChanged = true;
    ++timesChanged;
}

// The file has a line for each value: kind, key, value, with tabs between them.
std::string Escape(std::string_view text)
{
    std::string result;
    for (const char letter : text) switch (letter) {
            case '\\':
                result += "\\\\";
                break;
            case '\t':
                result += "\\t";
                break;
            case '\n':
                result += "\\n";
                break;
            default:
                result += letter;
        }
    return result;
}

std::string Unescape(std::string_view text)
{
    std::string result;
    for (size_t i = 0; i < text.size(); ++i) {
        // A lone backslash at the very end stands for itself. After any other backslash the next
        // letter is taken as it is, unless it is t or n, which also turns a doubled backslash back
        // into one.
        if (text[i] != '\\' || i + 1 == text.size()) {
            result += text[i];
            continue;
        }
        const char letter = text[++i];
        result += letter == 't' ? '\t' : letter == 'n' ? '\n' : letter;
    }
    return result;
}

template <class T>
std::string NumberText(T number)
{
    char text[32];
    // 32 places are enough for an int and for the shortest text of a float that reads back as the
    // same number. Neither this nor from_chars depends on the locale.
    return {text, std::to_chars(text, std::end(text), number).ptr};
}

template <class T>
bool ReadNumber(std::string_view text, Value& value)
{
    T number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    value = number;
    // The number must fill the whole text: "12x" leaves 12 in the value but answers false, which
    // makes ReadAll refuse the content.
    return error == std::errc() && end == text.data() + text.size();
}

std::string Write(const Values& values)
{
    std::string text;
    for (const auto& [key, value] : values) {
        const std::string start = "\t" + Escape(key) + "\t";
        if (const auto* number = std::get_if<int>(&value)) text += "int" + start + NumberText(*number);
        if (const auto* number = std::get_if<float>(&value)) text += "float" + start + NumberText(*number);
        if (const auto* letters = std::get_if<std::string>(&value)) text += "text" + start + Escape(*letters);
        text += '\n';
    }
    return text;
}

bool ReadLine(std::string_view line, Values& values)
{
    // In "int\tlives\t3" the tabs are at 3 and 9, so the key is the 5 letters from 4 on, and the
    // rest from 10 is the value. Tabs inside a key are escaped, so they can't be mistaken for
    // these.
    const size_t first = line.find('\t'), second = line.find('\t', first + 1);
    if (first == line.npos || second == line.npos) return false;
    const std::string_view kind = line.substr(0, first), text = line.substr(second + 1);
    Value& value = values[Unescape(line.substr(first + 1, second - first - 1))];
    if (kind == "int") return ReadNumber<int>(text, value);
    if (kind == "float") return ReadNumber<float>(text, value);
    value = Unescape(text);
    return kind == "text";
}

bool ReadAll(std::string_view text, Values& values)
{
    // SafeFile may offer a second content after the first was refused, and lines of the first must
    // not stay among its values.
    values.clear();
    while (!text.empty()) {
        const size_t end = text.find('\n');
        // Each line needs its line break, the last one too; a text that stops without one is
        // refused. An empty text is accepted and holds no values.
        if (end == text.npos || !ReadLine(text.substr(0, end), values)) return false;
        text.remove_prefix(end + 1);
    }
    return true;
}

template <class T, class Fallback>
T Get(std::string_view key, Fallback fallback)
{
    const auto found = values.find(key);
    // Kinds are not converted: an int asked for as a float gives the fallback.
    const T* value = found != values.end() ? std::get_if<T>(&found->second) : nullptr;
    return value ? *value : T(fallback);
}

void Set(std::string_view key, Value value)
{
    const auto found = values.find(key);
    // A value of another kind is never equal, so it replaces the old one and counts as a change.
    if (found != values.end() && found->second == value) return;
    values.insert_or_assign(std::string(key), std::move(value));
    NoteChange();
}

}  // namespace

bool Preferences::Open(const std::filesystem::path& folder)
{
    // Values that were not flushed are lost here, so flush before opening another folder.
    Close();
    if (folder.empty()) {
        LogWarning("There is no folder to save in: what happens now is forgotten at the end");
        isSaving = false;
        return true;
    }
    lock.emplace(folder);
    if (lock->IsTaken()) {
        Close();
        return false;
    }
    file.emplace(folder / "preferences");
    Values saved;
    // Read answers with an empty text when it accepted nothing, but a refused content may have
    // left its first lines in the map.
    if (file->Read([&](const std::string& text) { return ReadAll(text, saved); }).empty()) saved.clear();
    values = std::move(saved);
    return true;
}

void Preferences::Close()
{
    // The file goes before the lock: destroying its future waits for the copying thread, so
    // nothing of ours is still being written when another game may take the folder.
    file.reset();
    lock.reset();
    values.clear();
    isChanged = false;
    timesChanged = 0;
    isSaving = true;
}

std::filesystem::path Preferences::DefaultFolder()
{
    const char* named = std::getenv("XDG_DATA_HOME");
    // An empty variable is removed as well, since its first character is the final zero.
    if (named && *named != '/') unsetenv("XDG_DATA_HOME");  // By its rules only a full path counts.
    const std::unique_ptr<char, decltype(&SDL_free)> folder(SDL_GetPrefPath("", "Quillow"), SDL_free);
    return folder ? folder.get() : "";
}

int Preferences::GetInt(std::string_view key, int fallback)
{
    return Get<int>(key, fallback);
}
float Preferences::GetFloat(std::string_view key, float fallback)
{
    const float number = Get<float>(key, fallback);
    // Infinity and NaN can be stored and read back from the file, so they are caught here.
    return std::isfinite(number) ? number : fallback;
}
std::string Preferences::GetText(std::string_view key, std::string_view fallback)
{
    return Get<std::string>(key, fallback);
}

void Preferences::SetInt(std::string_view key, int value)
{
    Set(key, value);
}
void Preferences::SetFloat(std::string_view key, float value)
{
    Set(key, value);
}
void Preferences::SetText(std::string_view key, std::string_view value)
{
    Set(key, std::string(value));
}

bool Preferences::Has(std::string_view key)
{
    return values.contains(key);
}

std::vector<std::string> Preferences::KeysFrom(std::string_view prefix)
{
    std::vector<std::string> keys;
    // The map is sorted, so keys with the same prefix stand next to each other and the walk can
    // end at the first that differs. An empty prefix gives all keys.
    for (auto it = values.lower_bound(prefix); it != values.end() && it->first.starts_with(prefix); ++it)
        keys.push_back(it->first);
    return keys;
}

void Preferences::Delete(std::string_view key)
{
    const auto found = values.find(key);
    if (found == values.end()) return;
    values.erase(found);
    NoteChange();
}

void Preferences::DeleteAll()
{
    if (!values.empty()) NoteChange();
    values.clear();
}

bool Preferences::Flush()
{
    // A failed copy to the disk is reason enough to write again, even if no value has changed
    // since. Without a file, or inside SaveTogether, there is nothing to do yet and the answer is
    // true.
    if (!file || unfinished > 0 || (!isChanged && !file->HasFailed())) return true;
    isSaving = file->Write(Write(values));
    // After a failure the change stays noted, so the next flush tries again.
    isChanged = !isSaving;
    return isSaving;
}

void Preferences::WaitForDisk()
{
    if (file) file->WaitForDisk();
}

bool Preferences::IsSaving()
{
    return isSaving && !(file && file->HasFailed());
}

bool Preferences::SaveTogether(const std::function<void()>& change)
{
    {
        // The destructor lowers the count even if the change throws. The flush is then skipped,
        // but what was set stays in memory for a later one.
        struct Together {
            Together() { ++unfinished; }
            ~Together() { --unfinished; }
        } const together;
        change();
    }
    // Must come after the inner block, or the count would still hold it back. When calls are
    // nested, only the outermost one gets past that check.
    return Flush();
}

int Preferences::TimesChanged()
{
    return timesChanged;
}

}  // namespace quillow
