/*
 * Reads and changes the version in a settings file line by line, without parsing its format. Both
 * Read and Set find their lines by key through FindLine and then work on the text behind the key.
 * Set checks the version and finds all its lines before it changes one, and the file is replaced
 * as a whole at the end.
 */
#include "editor/release/VersioningByCSharp.h"

#include <algorithm>
#include <cstdio>
#include <sstream>
#include <vector>

#include "engine/data/Log.h"
#include "engine/data/SafeFile.h"
#include "foundation/MobileStorage.h"
#include "foundation/TextExtension.h"

namespace quillow {
namespace {

constexpr std::string_view nameKey = "bundleVersion:", codeKey = "AndroidBundleVersionCode:";
constexpr std::string_view buildKey = "buildNumber:", iosKey = "iOS:";

using Lines = std::vector<std::string>;

Lines ReadLines(const std::filesystem::path& file)
{
    Lines lines;
    std::istringstream text(ReadWholeFile(file).value_or(""));
    for (std::string line; std::getline(text, line);) {
        if (line.ends_with('\r')) line.pop_back();
        lines.push_back(line);
    }
    return lines;
}

// The first line that holds the key anywhere, so indentation does not matter.
Lines::iterator FindLine(Lines& lines, std::string_view key)
{
    return std::ranges::find_if(lines, [&](const std::string& line) { return line.find(key) != line.npos; });
}

// The key must be in the line, so call this only for one that FindLine found or that was tested
// for it.
std::string ValueIn(const std::string& line, std::string_view key)
{
    return Trim(line.substr(line.find(key) + key.size()));
}

// Keeps all up to the key, indentation included: "  bundleVersion: 1.0.19" becomes "
// bundleVersion: 1.0.20".
void SetValue(std::string& line, std::string_view key, const std::string& value)
{
    line = line.substr(0, line.find(key) + key.size()) + " " + value;
}

// The game compares it with those of the stores.
bool IsVersion(const std::string& text)
{
    // Six digits and the closing zero; the widths in the format below must stay one less than this
    // size.
    char parts[3][7];
    int end = 0;
    // The end is stored only after all three numbers were matched, so "1.0" leaves it at 0.
    // "1.0.19" ends at 6, its full length, while "1.0.19b" also ends at 6 but has 7 characters and
    // is refused.
    std::sscanf(text.c_str(), "%6[0-9].%6[0-9].%6[0-9]%n", parts[0], parts[1], parts[2], &end);
    return end > 0 && size_t(end) == text.size();
}

}  // namespace

std::filesystem::path VersioningByCSharp::SettingsFile()
{
    return MobileStorage::GetProjectRootPath() / "ProjectSettings.asset";
}

std::optional<BundleVersion> VersioningByCSharp::Read(const std::filesystem::path& file)
{
    Lines lines = ReadLines(file);
    const auto name = FindLine(lines, nameKey), code = FindLine(lines, codeKey);
    if (name == lines.end() || code == lines.end()) return {};
    return BundleVersion{ValueIn(*name, nameKey), ReadInt(ValueIn(*code, codeKey)).value_or(0)};
}

bool VersioningByCSharp::Set(const std::filesystem::path& file, const BundleVersion& version)
{
    if (!IsVersion(version.bundleVersion)) {
        LogError("A version is three numbers with dots between them, not \"" + version.bundleVersion + "\"");
        return false;
    }
    if (version.versionCode < 0) {
        LogError("A version's code is 0 or more, not " + std::to_string(version.versionCode));
        return false;
    }
    Lines lines = ReadLines(file);
    const auto name = FindLine(lines, nameKey), code = FindLine(lines, codeKey), build = FindLine(lines, buildKey);
    // The iOS number is taken from the line right below buildNumber. That may be past the last
    // line, so it is compared with the end before it is looked into.
    const auto ios = build == lines.end() ? build : build + 1;
    if (name == lines.end() || code == lines.end() || ios == lines.end() || ios->find(iosKey) == ios->npos) {
        LogError(file.string() +
                 " lacks a line of the version: bundleVersion, AndroidBundleVersionCode, or iOS below "
                 "buildNumber");
        return false;
    }
    SetValue(*name, nameKey, version.bundleVersion);
    SetValue(*code, codeKey, std::to_string(version.versionCode));
    SetValue(*ios, iosKey, version.bundleVersion);
    std::string text;
    for (const std::string& line : lines) text += line + "\n";
    return ReplaceFile(file, text);
}

}  // namespace quillow
