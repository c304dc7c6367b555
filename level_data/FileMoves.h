// Renames several files as one step: when one cannot be moved, those before it go back.
#pragma once
#include <filesystem>
#include <vector>

namespace quillow {

struct FileMove {
    std::filesystem::path from, to;
};

// In their order. False, with a log line, leaves all as it was. No file is ever moved over another one.
bool MoveFiles(const std::vector<FileMove>& moves);

}  // namespace quillow
