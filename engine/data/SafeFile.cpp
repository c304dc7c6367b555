#include "engine/data/SafeFile.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>
#include <fstream>
#include <tuple>

#include "engine/data/Log.h"

namespace quillow {
namespace {

namespace fs = std::filesystem;

constexpr size_t sealLength = 17;  // 16 hexadecimal digits and a line break, at the end of the file.

// Tells a whole file from a damaged one (FNV-1a).
std::string Seal(std::string_view content)
{
    uint64_t hash = 0xcbf29ce484222325;
    for (const unsigned char byte : content) hash = (hash ^ byte) * 0x100000001b3;
    char text[sealLength + 1];
    std::snprintf(text, sizeof text, "%016llx\n", static_cast<unsigned long long>(hash));
    return text;
}

// Takes the seal off a content that is whole.
bool Unseal(std::string& content)
{
    if (content.size() < sealLength) return false;
    const std::string seal = content.substr(content.size() - sealLength);
    content.resize(content.size() - sealLength);
    return seal == Seal(content);
}

bool WriteAll(int file, std::string_view text)
{
    while (!text.empty()) {
        const ssize_t written = write(file, text.data(), text.size());
        if (written < 0 && errno != EINTR) return false;
        if (written > 0) text.remove_prefix(size_t(written));
    }
    return true;
}

enum class Until { Written, OnDisk };  // What is only written outlives the program, but no power cut.

// Closes the file.
bool WriteAndClose(int file, const std::string& content, Until until)
{
    if (file < 0) return false;
    const bool isWritten = WriteAll(file, content) && (until == Until::Written || fsync(file) == 0);
    return close(file) == 0 && isWritten;
}

// A new file in the same folder, under a name that nobody has, and that nobody chooses.
int CreateBeside(const fs::path& path, fs::path& created)
{
    const std::string name = "." + path.filename().string() + ".quillow-new";
    for (int i = 1;; ++i) {
        created = path.parent_path() / (name + std::to_string(i));
        const int file = open(created.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0666);
        if (file >= 0 || errno != EEXIST) return file;
    }
}

// So that the disk knows the names in it, too.
bool SyncFolder(const fs::path& folder)
{
    const int file = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (file < 0) return false;
    const bool isDone = fsync(file) == 0 || errno == EINVAL;  // Some file systems have no need of it.
    close(file);
    return isDone;
}

// In the game's own folder, where nobody else writes and no link leads away.
bool Replace(const fs::path& path, const std::string& content, Until until)
{
    const fs::path fresh = path.string() + ".new";
    const int file = open(fresh.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    if (WriteAndClose(file, content, until) && rename(fresh.c_str(), path.c_str()) == 0 &&
        (until == Until::Written || SyncFolder(path.parent_path())))
        return true;
    LogError("Not saved: " + path.string() + ": " + std::strerror(errno));
    return false;
}

}  // namespace

std::string SafeFile::Read(const std::function<bool(const std::string&)>& accept)
{
    auto copied = ReadWholeFile(copy);
    const bool isCopyWhole = copied && Unseal(*copied);
    for (const fs::path& candidate : {path, copy}) {
        std::error_code error;
        if (fs::symlink_status(candidate, error).type() == fs::file_type::not_found) continue;
        errno = 0;
        auto content = ReadWholeFile(candidate);
        const int fault = errno;
        const bool isWhole = content && Unseal(*content);
        if (isWhole && accept(*content)) {
            hasCopy = isCopyWhole && content == copied;
            return *content;
        }
        if (content && !isWhole) {
            if (!isCopyWhole) SetAside(candidate);  // Else a power cut tore it, as is to be expected.
            continue;
        }
        if (!content && fault == EIO && isCopyWhole && candidate == path) {
            SetAside(candidate);  // A bad spot on the disk stays.
            continue;
        }
        isLocked = true;  // It may be read next time.
        const char* const reason = content ? "unknown" : fault != 0 ? std::strerror(fault) : "it is no file";
        LogError("Not read, so nothing will be saved: " + candidate.string() + ": " + reason);
    }
    return {};
}

bool SafeFile::Write(const std::string& content)
{
    if (isLocked) return false;
    std::error_code error;
    fs::create_directories(path.parent_path(), error);
    const std::string sealed = content + Seal(content);
    hasCopy = hasCopy || Replace(copy, sealed, Until::OnDisk);
    if (!hasCopy || !Replace(path, sealed, Until::Written)) return false;
    if (uncopied++ > 0) return true;  // The thread sees it.
    try {
        thread = std::async(std::launch::async, [this] { Copy(); });
    } catch (const std::system_error&) {  // There can be none now.
        Copy();
    }
    return true;
}

void SafeFile::Copy()
{
    int copying = 0;
    do {
        copying = uncopied;
        const auto newest = ReadWholeFile(path);
        hasFailed = !newest || !Replace(copy, *newest, Until::OnDisk);
    } while ((uncopied -= copying) > 0);
}

void SafeFile::WaitForDisk()
{
    if (thread.valid()) thread.wait();
}

void SafeFile::SetAside(const fs::path& damaged)
{
    std::error_code error;
    fs::path aside = damaged.string() + ".damaged";
    for (int i = 2; fs::exists(aside, error); ++i) aside = damaged.string() + ".damaged" + std::to_string(i);
    fs::rename(damaged, aside, error);
    isLocked = isLocked || error;
    LogError("Damaged: " + damaged.string() +
             (error ? ", and it cannot be moved, so nothing will be saved" : ", kept as " + aside.filename().string()));
}

fs::path FollowLinks(fs::path path)
{
    constexpr int mostLinks = 40;  // As for the system.
    std::error_code error;
    for (int i = 0; i < mostLinks && fs::is_symlink(path, error); ++i) {
        path = path.parent_path() / fs::read_symlink(path, error);
        if (!path.has_filename()) path = path.parent_path();  // The link was made with a slash at its end.
    }
    return path;
}

std::optional<std::string> ReadWholeFile(const fs::path& path)
{
    std::error_code error;
    if (!fs::is_regular_file(path, error)) return std::nullopt;  // To open a pipe would wait for its other end.
    std::ifstream file(path, std::ios::binary | std::ios::ate);
    const std::streamoff size = file.tellg();
    if (size < 0) return std::nullopt;
    std::string bytes(size_t(size), '\0');
    file.seekg(0);
    if (!file.read(bytes.data(), std::streamsize(bytes.size()))) return std::nullopt;
    return bytes;
}

bool MayReplace(const fs::path& path)
{
    struct stat file = {};
    const char* fault = nullptr;
    if (stat(path.c_str(), &file) != 0)
        fault = errno == ENOENT ? nullptr : std::strerror(errno);
    else if (!S_ISREG(file.st_mode))
        fault = "it is no file";
    else if ((file.st_mode & 0222) == 0 || access(path.c_str(), W_OK) != 0)
        fault = "it is write-protected";
    if (fault) LogError("Left as it is: " + path.string() + ": " + fault);
    return !fault;
}

void HandOnRights(const fs::path& from, const fs::path& to)
{
    struct stat before = {};
    if (stat(from.c_str(), &before) != 0) return;
    std::ignore = chown(to.c_str(), before.st_uid, before.st_gid);
    std::ignore = chmod(to.c_str(), before.st_mode);
}

bool ReplaceFile(const fs::path& path, const std::string& content)
{
    if (!MayReplace(path)) return false;
    const fs::path target = FollowLinks(path);
    std::error_code error;
    fs::create_directories(path.parent_path(), error);
    fs::path fresh;
    const int file = CreateBeside(target, fresh);
    if (file >= 0) HandOnRights(target, fresh);
    if (WriteAndClose(file, content, Until::OnDisk) && rename(fresh.c_str(), target.c_str()) == 0) {
        SyncFolder(target.parent_path());
        return true;
    }
    LogError("Not written: " + path.string() + ": " + std::strerror(errno));
    if (file >= 0) fs::remove(fresh, error);
    return false;
}

}  // namespace quillow
