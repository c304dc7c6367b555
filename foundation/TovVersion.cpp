#include "foundation/TovVersion.h"

#include <fmt/format.h>

#include <regex>
#include <stdexcept>
#include <tuple>

namespace quillow {

SemanticVersion::SemanticVersion(const std::string& versionString) : versionString(versionString)
{
    // Bounded: versions come from servers, and on a long run of digits the search would overflow the stack.
    static const std::regex form(R"((\d{1,10})\.(\d{1,10})\.(\d{1,10}))");
    std::smatch numbers;
    if (!std::regex_search(versionString, numbers, form))
        throw std::invalid_argument("Version string is not semVer format! " + versionString);
    major = std::stoi(numbers[1]);
    minor = std::stoi(numbers[2]);
    patch = std::stoi(numbers[3]);
}

std::strong_ordering SemanticVersion::operator<=>(const SemanticVersion& other) const
{
    return std::tie(major, minor, patch) <=> std::tie(other.major, other.minor, other.patch);
}

std::strong_ordering TovVersion::operator<=>(const TovVersion& other) const
{
    const bool haveNames = semanticVersion && other.semanticVersion;
    const bool haveCodes = versionCode && other.versionCode;
    if (haveCodes && (versionCode != other.versionCode || !haveNames)) return *versionCode <=> *other.versionCode;
    if (haveNames) return *semanticVersion <=> *other.semanticVersion;
    if ((semanticVersion && other.versionCode) || (versionCode && other.semanticVersion))
        throw std::logic_error("The SemVer and the Code are not comparable!");
    return std::strong_ordering::equal;
}

bool TovVersion::Equals(const TovVersion& other) const
{
    return semanticVersion == other.semanticVersion && versionCode == other.versionCode;
}

std::string TovVersion::ToString() const
{
    if (!semanticVersion) return versionCode ? std::to_string(*versionCode) : "";
    if (!versionCode) return semanticVersion->versionString;
    return fmt::format("Version: {}, BundleVersionCode: {}", semanticVersion->versionString, *versionCode);
}

}  // namespace quillow
