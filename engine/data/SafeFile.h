// A file of saved data that survives the end of the program, or of the power, at any moment: the game replaces it
// without waiting for the disk, and a thread brings a copy there, which takes its place should a power cut tear it.
#pragma once
#include <atomic>
#include <filesystem>
#include <functional>
#include <future>
#include <optional>
#include <string>

namespace quillow {

class SafeFile {
public:
    explicit SafeFile(const std::filesystem::path& path) : path(path), copy(path.string() + ".before") {}

    // The newest content that `accept` takes; empty when there is none. A damaged file without a copy is reported and
    // set aside under another name, never overwritten. While one cannot be read at all, nothing is written either.
    std::string Read(const std::function<bool(const std::string&)>& accept);

    // True: the content outlives the program, and is on its way to the disk, which is waited for only while there is no
    // copy. False, with a log line: what was there before still is.
    bool Write(const std::string& content);
    void WaitForDisk();
    bool HasFailed() const { return hasFailed; }  // What was written last did not reach the disk: write it again.

private:
    void Copy();
    void SetAside(const std::filesystem::path& damaged);

    std::filesystem::path path, copy;
    bool isLocked = false;          // What stands there must not be replaced.
    bool hasCopy = false;           // Else the file stays until the disk has what comes next.
    std::atomic<int> uncopied = 0;  // Writes. The thread ends with the last one.
    std::atomic<bool> hasFailed = false;
    std::future<void> thread;
};

// Where a file or folder stands to which a link leads. All else is where it is.
std::filesystem::path FollowLinks(std::filesystem::path path);

// Of a plain file from anywhere. None when it is missing or no file.
std::optional<std::string> ReadWholeFile(const std::filesystem::path& path);

// False, with a log line: something else than a plain file stands there, or one that is write-protected.
bool MayReplace(const std::filesystem::path& path);

// To what takes another's place: its rights, and its owner where root works for him. Nothing where there was none.
void HandOnRights(const std::filesystem::path& from, const std::filesystem::path& to);

// Replaces a plain file by its whole successor, or leaves it as it is: false, with a log line. A link stays one, and a
// file keeps its rights.
bool ReplaceFile(const std::filesystem::path& path, const std::string& content);

}  // namespace quillow
