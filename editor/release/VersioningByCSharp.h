#pragma once
#include <filesystem>
#include <optional>
#include <string>

namespace quillow {

struct BundleVersion {
    std::string bundleVersion;  // As players read it.
    int versionCode = 0;        // As the stores count; one that is no number reads as 0.
    bool operator==(const BundleVersion&) const = default;
};

// The file that names the game's version. The build takes it from there.
class VersioningByCSharp {
public:
    static std::filesystem::path SettingsFile();  // Of the project that the tools work on.

    static std::optional<BundleVersion> Read(const std::filesystem::path& file);
    // Changes its three lines and no other. False, with a log line that says why: the file is as it was.
    static bool Set(const std::filesystem::path& file, const BundleVersion& version);
};

}  // namespace quillow
