// Changes the files of a folder in one step: however the program ends, the folder is as before or as wanted.
#pragma once
#include <filesystem>
#include <functional>

namespace quillow {

// The change works on a copy, which takes the folder's place. False, with a log line, leaves all as it was.
bool ChangeFolder(const std::filesystem::path& folder,
                  const std::function<bool(const std::filesystem::path& copy)>& change);

// To be called before a folder is read: brings a change to its end that the last program could not.
void FinishChange(const std::filesystem::path& folder);

}  // namespace quillow
