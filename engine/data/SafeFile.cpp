#include "engine/data/SafeFile.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>
#include <fstream>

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

// True once the content is on the disk itself.
bool WriteToDisk(const fs::path& path, const std::string& content, mode_t rights)
{
    const int file = open(path.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, rights);
    if (file < 0) return false;
    const bool isWritten = WriteAll(file, content) && fsync(file) == 0;
    return close(file) == 0 && isWritten;
}

void SyncFolder(const fs::path& folder)
{
    const int file = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (file < 0) return;
    fsync(file);
    close(file);
}

}  // namespace

std::string SafeFile::Read(const std::function<bool(const std::string&)>& accept)
{
    for (const fs::path& candidate : {path, Beside(".before")}) {
        std::error_code error;
        if (fs::symlink_status(candidate, error).type() == fs::file_type::not_found) continue;
        errno = 0;
        auto content = ReadWholeFile(candidate);
        const char* const reason = errno != 0 ? std::strerror(errno) : "it is no file";
        const bool isWhole = content && Unseal(*content);
        if (isWhole && accept(*content)) return *content;
        if (content && !isWhole) {
            SetAside(candidate);
            continue;
        }
        isLocked = true;  // It may be read next time.
        LogError("Not read, so nothing will be saved: " + candidate.string() + ": " + (content ? "unknown" : reason));
    }
    return {};
}

bool SafeFile::Write(const std::string& content)
{
    const auto fail = [&] {
        LogError("Not saved: " + path.string() + ": " + std::strerror(errno));
        return false;
    };
    if (isLocked) return false;
    std::error_code error;
    fs::create_directories(path.parent_path(), error);
    const fs::path fresh = Beside(".new");
    if (!WriteToDisk(fresh, content + Seal(content), 0600)) return fail();
    // Between the two renames the kept file is the newest whole one; reading finds it.
    if (rename(path.c_str(), Beside(".before").c_str()) != 0 && errno != ENOENT) return fail();
    if (rename(fresh.c_str(), path.c_str()) != 0) return fail();
    SyncFolder(path.parent_path());
    return true;
}

fs::path SafeFile::Beside(const char* ending) const
{
    return path.string() + ending;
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

std::optional<std::string> ReadWholeFile(const fs::path& path)
{
    std::error_code error;
    std::ifstream file(path, std::ios::binary | std::ios::ate);
    if (!fs::is_regular_file(path, error) || !file) return std::nullopt;
    std::string bytes(size_t(file.tellg()), '\0');
    file.seekg(0);
    if (!file.read(bytes.data(), std::streamsize(bytes.size()))) return std::nullopt;
    return bytes;
}

bool ReplaceFile(const fs::path& path, const std::string& content)
{
    std::error_code error;
    fs::create_directories(path.parent_path(), error);
    const fs::path fresh = path.string() + ".new";
    if (WriteToDisk(fresh, content, 0666) && rename(fresh.c_str(), path.c_str()) == 0) {
        SyncFolder(path.parent_path());
        return true;
    }
    LogError("Not written: " + path.string() + ": " + std::strerror(errno));
    fs::remove(fresh, error);
    return false;
}

}  // namespace quillow
