// Changes the files of a folder in one step: however the program ends, the folder is as before or as wanted. A link to
// a folder stays one.
#pragma once
#include <filesystem>
#include <functional>

namespace quillow {

// As long as it lives, no other program changes that folder in this way. Waits a while until those have ended that do,
// and brings to its end what one of them could not.
class FolderLock {
public:
    explicit FolderLock(const std::filesystem::path& folder);
    ~FolderLock();
    FolderLock(const FolderLock&) = delete;

    bool IsHeld() const { return isHeld; }  // Else, with a log line, nothing may be changed.

private:
    const std::filesystem::path folder;
    const int parent;
    bool isHeld = false;
};

// The change works on a copy, which takes the folder's place. False, with a log line unless it was the change that
// answered so, leaves all as it was.
bool ChangeFolder(const std::filesystem::path& folder,
                  const std::function<bool(const std::filesystem::path& copy)>& change);

// To be called before a folder is read: brings a change to its end that the last program could not.
void FinishChange(const std::filesystem::path& folder);

}  // namespace quillow
