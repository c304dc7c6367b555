#pragma once
#include <optional>
#include <string>

#include "foundation/TovVersion.h"

namespace quillow {

class Fields;

// How urgent an update is. A server may say 6: above all these, yet nothing must be done at once.
enum class UpdatePriority { NearlyNoNeed, Minor, Flexible, Recommended, StronglyRecommended, MustImmediately };

// A version of the game to which the maker wants players to move.
struct VersionSuggestion {
    std::optional<std::string> version;  // "1.2.5"
    int versionCode = 0;
    int priority = 0;  // As the server says it.
    std::optional<std::string> message;

    TovVersion TargetVersion() const;  // Throws when the version is no such text.
    UpdatePriority GetPriority() const;
    std::string ToString() const;
    void Describe(Fields& fields);
};

}  // namespace quillow
