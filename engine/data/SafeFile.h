// A file of saved data that survives a kill at any moment: written aside, then renamed, the one before is kept.
#pragma once
#include <filesystem>
#include <functional>
#include <optional>
#include <string>

namespace quillow {

class SafeFile {
public:
    explicit SafeFile(std::filesystem::path path) : path(std::move(path)) {}

    // The newest content that `accept` takes; empty when there is none. A damaged file is reported and set aside
    // under another name, never overwritten. While one cannot be read at all, nothing is written either.
    std::string Read(const std::function<bool(const std::string&)>& accept);

    // False, with a log line: the content is not on the disk, and what was there before still is.
    bool Write(const std::string& content);

private:
    std::filesystem::path Beside(const char* ending) const;
    void SetAside(const std::filesystem::path& damaged);

    std::filesystem::path path;
    bool isLocked = false;  // What stands there must not be replaced.
};

// Where a file or folder stands to which a link leads. All else is where it is.
std::filesystem::path FollowLinks(std::filesystem::path path);

// Of a plain file from anywhere. None when it is missing or no file.
std::optional<std::string> ReadWholeFile(const std::filesystem::path& path);

// False, with a log line: something else than a plain file stands there, or one that is write-protected.
bool MayReplace(const std::filesystem::path& path);

// Replaces a plain file by its whole successor, or leaves it as it is: false, with a log line. A link stays one, and a
// file keeps its rights.
bool ReplaceFile(const std::filesystem::path& path, const std::string& content);

}  // namespace quillow
