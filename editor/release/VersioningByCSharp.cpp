#include "editor/release/VersioningByCSharp.h"

#include <algorithm>
#include <cstdio>
#include <sstream>
#include <vector>

#include "engine/data/Log.h"
#include "foundation/DataText.h"
#include "foundation/MobileStorage.h"
#include "foundation/TextExtension.h"

namespace quillow {
namespace {

constexpr std::string_view nameKey = "bundleVersion:", codeKey = "AndroidBundleVersionCode:";
constexpr std::string_view buildKey = "buildNumber:", iosKey = "iOS:";

using Lines = std::vector<std::string>;

Lines SplitLines(const std::string& settings)
{
    Lines lines;
    std::istringstream text(settings);
    for (std::string line; std::getline(text, line);) {
        if (line.ends_with('\r')) line.pop_back();
        lines.push_back(line);
    }
    return lines;
}

Lines::iterator FindLine(Lines& lines, std::string_view key)
{
    return std::ranges::find_if(lines, [&](const std::string& line) { return line.find(key) != line.npos; });
}

std::string ValueIn(const std::string& line, std::string_view key)
{
    return Trim(line.substr(line.find(key) + key.size()));
}

std::string Fault()
{
    return VersioningByCSharp::SettingsFile().string() +
           " lacks a line of the version: bundleVersion, AndroidBundleVersionCode, or iOS below buildNumber";
}

void SetValue(std::string& line, std::string_view key, const std::string& value)
{
    line = line.substr(0, line.find(key) + key.size()) + " " + value;
}

// The game compares it with those of the stores.
bool IsVersion(const std::string& text)
{
    char parts[3][7];
    int end = 0;
    std::sscanf(text.c_str(), "%6[0-9].%6[0-9].%6[0-9]%n", parts[0], parts[1], parts[2], &end);
    return end > 0 && size_t(end) == text.size();
}

}  // namespace

void BundleVersion::Describe(Fields& fields)
{
    fields("bundleVersion", bundleVersion);
    fields("versionCode", versionCode);
}

std::filesystem::path VersioningByCSharp::SettingsFile()
{
    return MobileStorage::GetProjectRootPath() / "ProjectSettings.asset";
}

std::optional<BundleVersion> VersioningByCSharp::Read(const std::string& settings)
{
    Lines lines = SplitLines(settings);
    const auto name = FindLine(lines, nameKey), code = FindLine(lines, codeKey);
    if (name == lines.end() || code == lines.end() || HasConflict(settings)) return {};
    return BundleVersion{ValueIn(*name, nameKey), ReadInt(ValueIn(*code, codeKey)).value_or(0)};
}

std::string VersioningByCSharp::Set(const std::string& settings, const BundleVersion& version)
{
    if (!IsVersion(version.bundleVersion)) {
        LogError("A version is three numbers with dots between them, not \"" + version.bundleVersion + "\"");
        return {};
    }
    Lines lines = SplitLines(settings);
    const auto name = FindLine(lines, nameKey), code = FindLine(lines, codeKey), build = FindLine(lines, buildKey);
    const auto ios = build == lines.end() ? build : build + 1;
    if (name == lines.end() || code == lines.end() || ios == lines.end() || ios->find(iosKey) == ios->npos) {
        LogError(Fault());
        return {};
    }
    SetValue(*name, nameKey, version.bundleVersion);
    SetValue(*code, codeKey, std::to_string(version.versionCode));
    SetValue(*ios, iosKey, version.bundleVersion);
    std::string text;
    for (const std::string& line : lines) text += line + "\n";
    return text;
}

const EditedSettings::Form VersioningByCSharp::form{
    .toJson =
        [](const std::string& settings, Problems& problems) {
            auto version = Read(settings);
            if (version) return WriteJson(*version, JsonForm::Compact);
            problems.push_back(Fault());
            return std::string();
        },
    .put =
        [](const std::string& settings, const std::string& json) {
            BundleVersion version;
            Problems none;
            ReadData(json, "", version, none);
            return Set(settings, version);
        },
};

}  // namespace quillow
