#pragma once
#include <filesystem>
#include <optional>
#include <string>

namespace quillow {

// A text file that a tool works on while others may change it: what was last read of it, and nothing else is replaced.
class OpenFile {
public:
    using Text = std::optional<std::string>;  // None: there is no file.

    explicit OpenFile(std::filesystem::path path = {}, Text known = {}) : path(std::move(path)), known(std::move(known))
    {
    }

    const std::filesystem::path& Path() const { return path; }
    const Text& Known() const { return known; }

    OpenFile Now() const;  // The same file as it stands there now.
    bool HasChanged() const { return Now().known != known; }
    bool Write(const std::string& text);  // False, with a log line: the file is as it was.

private:
    std::filesystem::path path;
    Text known;
};

}  // namespace quillow
