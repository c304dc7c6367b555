#pragma once
#include "editor/release/EditedSettings.h"

namespace quillow {

struct BundleVersion {
    void Describe(Fields& fields);

    std::string bundleVersion = "1.0.19";  // As players read it.
    int versionCode = 35;                  // As the stores count; one that is no number reads as 0.
};

// The file that names the game's version. The build takes it from there.
class VersioningByCSharp {
public:
    static std::filesystem::path SettingsFile();  // Of the project that the tools work on.

    static std::optional<BundleVersion> Read(const std::string& settings);
    // With its three lines changed, and no other. Empty, with a log line that says why: it can't be set.
    static std::string Set(const std::string& settings, const BundleVersion& version);
    static const EditedSettings::Form form;
};

}  // namespace quillow
