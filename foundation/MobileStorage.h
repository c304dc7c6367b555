#pragma once
#include <filesystem>
#include <optional>
#include <string>

namespace quillow {

// One text of a data set, "3.txt" among the levels unless told otherwise.
struct LevelPath {
    static constexpr const char* DEFAULT_CATEGORY = "000_NORMAL";
    static constexpr const char* DEFAULT_PACKAGE = "000_NORMAL";

    LevelPath(int index) : LevelPath(std::to_string(index)) {}
    LevelPath(std::string name, std::string category = DEFAULT_CATEGORY, std::string package = DEFAULT_PACKAGE)
        : name(std::move(name)),
          category(std::move(category)),
          package(std::move(package))
    {
    }

    std::string name, category, package;  // An empty category or package is no folder.
};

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
    static std::filesystem::path GetAssetFolder();  // Of the project. Empty without one.

    // --- Files of the set being edited. False, with a log line: all is as it was. A name that leads out of its folder
    // has no path, and no file.
    static std::filesystem::path MakeFilePath(const LevelPath& file);
    static bool IsExistFile(const LevelPath& file);
    static std::optional<std::string> ReadText(const LevelPath& file);
    static bool WriteText(const LevelPath& file, const std::string& content);
    static bool WriteTextToAbsPath(const std::string& path, const std::string& content);  // Below the set's folder.
    static bool DeleteFile(const LevelPath& file);
    static bool MoveFile(const LevelPath& from, const LevelPath& to);  // Never over another one.
    static std::string MakeZeroPadded(int levelIndex);                 // "007".

    // All files with that ending (".txt"), with their folders. Others that stand there stay.
    static bool CopyFolder(const std::filesystem::path& source, const std::filesystem::path& target,
                           const std::string& extension);
};

// Files and folders beside the player's own. An absolute path stays as it is.
class MobileFile {
public:
    static std::filesystem::path GetFullPath(const std::filesystem::path& shortPath);
    static bool Exists(const std::filesystem::path& shortPath);
};
class MobileDirectory {
public:
    static bool Exists(const std::filesystem::path& shortPath);
    static bool CreateDirectory(const std::filesystem::path& shortPath);  // With those above it.
};

// Names of sets and files come from data and from people: this one stays in its folder, and the build can take it.
bool IsPlainName(const std::string& name);

}  // namespace quillow
