#pragma once
#include <filesystem>
#include <string>

namespace quillow {

// Where the developer tools keep their files.
class MobileStorage {
public:
    // The project that the tools work on: by default the folder the program was started in, if it is one. Empty on a
    // phone: there the level files lie among the player's own.
    static const std::filesystem::path& GetProjectRootPath();
    static void SetProjectRootPath(std::filesystem::path path);

    static std::string GetPostfix();             // The name of the set being edited, "MASTER" unless chosen.
    static std::filesystem::path GetBasePath();  // The folder of its texts: see LevelFiles.
    static std::filesystem::path GetBasePath(const std::string& setName);
};

// Names of sets and files come from data and from people: this one stays in its folder.
bool IsPlainName(const std::string& name);

}  // namespace quillow
