// Versions of the application: by name ("22.0310.00"), by the store's build number, or by both.
#pragma once
#include <compare>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <optional>
#include <string>

namespace quillow {

struct SemanticVersion {
    // The first three numbers with dots between them, wherever they stand in the text. Throws without them.
    explicit SemanticVersion(const std::string& versionString);

    std::string versionString;  // The whole text. It takes no part in comparisons.
    int major = 0, minor = 0, patch = 0;

    std::strong_ordering operator<=>(const SemanticVersion& other) const;
    bool operator==(const SemanticVersion& other) const { return (*this <=> other) == 0; }
};

struct TovVersion {
    // Throws without either.
    TovVersion(std::optional<SemanticVersion> semanticVersion = {}, std::optional<int> versionCode = {});

    std::optional<SemanticVersion> semanticVersion;
    std::optional<int> versionCode;

    // Codes decide where both have one, else the names. Throws when only a name and only a code meet.
    std::strong_ordering operator<=>(const TovVersion& other) const;
    bool operator==(const TovVersion& other) const { return (*this <=> other) == 0; }
    bool Equals(const TovVersion& other) const;  // In both parts.
    size_t Hash() const;                         // Goes with Equals: == also holds between a version and its code.

    std::string ToString() const;
};

}  // namespace quillow

template <>
struct std::hash<quillow::SemanticVersion> {
    size_t operator()(const quillow::SemanticVersion& version) const
    {
        return ((uint32_t(version.major) * 397) ^ uint32_t(version.minor)) * 397 ^ uint32_t(version.patch);
    }
};
