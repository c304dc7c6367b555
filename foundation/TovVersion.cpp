/*
 * Finds three-part versions in free text and orders application versions that carry a name, a
 * build number or both. Ordering looks at the build numbers first and falls back on the names,
 * whereas Equals and Hash take both parts into account. At least one part has to be present, which
 * the constructor checks and ToString relies on.
 */
#include "foundation/TovVersion.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <stdexcept>
#include <string_view>
#include <tuple>
#include <vector>

namespace quillow {

namespace {

int ReadNumber(std::string_view digits)
{
    int number = 0;
    // The text holds digits only, so the one possible failure is a number above the range of int,
    // such as 2147483648.
    if (std::from_chars(digits.data(), digits.data() + digits.size(), number).ec != std::errc())
        throw std::out_of_range("The version has too large a number: " + std::string(digits));
    return number;
}

}  // namespace

SemanticVersion::SemanticVersion(const std::string& versionString) : versionString(versionString)
{
    constexpr const char* digits = "0123456789";
    const std::string_view text = versionString;
    std::vector<std::string_view> numbers;  // With one dot between them.
    size_t end = 0;
    while (numbers.size() < 3) {
        const size_t start = text.find_first_of(digits, end);
        if (start == text.npos) throw std::invalid_argument("Version string is not semVer format! " + versionString);
        // A number joins the ones before it only if exactly one dot lies between them, otherwise
        // the search begins again with it. "v2 build 22.0310.00" drops the 2 and ends as 22, 310,
        // 0. The first test also keeps `text[end]` within the text.
        if (start != end + 1 || text[end] != '.') numbers.clear();
        // When the digits run to the end of the text, the search returns npos, which becomes the
        // text's length here.
        end = std::min(text.find_first_not_of(digits, start), text.size());
        numbers.push_back(text.substr(start, end - start));
    }
    major = ReadNumber(numbers[0]);
    minor = ReadNumber(numbers[1]);
    patch = ReadNumber(numbers[2]);
}

std::strong_ordering SemanticVersion::operator<=>(const SemanticVersion& other) const
{
    // Compared as numbers from left to right, so 22.9.0 comes before 22.10.0.
    return std::tie(major, minor, patch) <=> std::tie(other.major, other.minor, other.patch);
}

TovVersion::TovVersion(std::optional<SemanticVersion> semanticVersion, std::optional<int> versionCode)
    : semanticVersion(std::move(semanticVersion)),
      versionCode(versionCode)
{
    // The parameter of the same name has been moved from by now, so the member is asked.
    if (!this->semanticVersion && !versionCode) throw std::invalid_argument("Both cannot be null!");
}

std::strong_ordering TovVersion::operator<=>(const TovVersion& other) const
{
    const bool haveNames = semanticVersion && other.semanticVersion;
    const bool haveCodes = versionCode && other.versionCode;
    // Equal codes decide only if a name is missing. With both names present they fall through, so
    // 1.2.3 and 1.2.4 under the same code still differ.
    if (haveCodes && (versionCode != other.versionCode || !haveNames)) return *versionCode <=> *other.versionCode;
    if (haveNames) return *semanticVersion <=> *other.semanticVersion;
    throw std::logic_error("The SemVer and the Code are not comparable!");
}

bool TovVersion::Equals(const TovVersion& other) const
{
    // Unlike ==, this does not throw when one side has only a name and the other only a code: they
    // are simply unequal.
    return semanticVersion == other.semanticVersion && versionCode == other.versionCode;
}

size_t TovVersion::Hash() const
{
    const size_t name = semanticVersion ? std::hash<SemanticVersion>()(*semanticVersion) : 0;
    // A missing part counts as 0. That may make hashes collide, but versions that Equals holds to
    // be the same still get the same hash.
    return uint32_t(name * 397) ^ uint32_t(versionCode.value_or(0));
}

std::string TovVersion::ToString() const
{
    if (!semanticVersion) return std::to_string(*versionCode);
    if (!versionCode) return semanticVersion->versionString;
    return fmt::format("Version: {}, BundleVersionCode: {}", semanticVersion->versionString, *versionCode);
}

}  // namespace quillow
