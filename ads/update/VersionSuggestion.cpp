/*
 * Turns a suggestion as the server words it into a version and a priority that can be compared.
 */
#include "ads/update/VersionSuggestion.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/data/EnumName.h"
#include "engine/data/Fields.h"

namespace quillow {

TovVersion VersionSuggestion::TargetVersion() const
{
    return {version ? std::optional(SemanticVersion(*version)) : std::nullopt, versionCode};
}

UpdatePriority VersionSuggestion::GetPriority() const
{
    // Brings odd numbers into range: -1 becomes 0 and 9 becomes 6, which sorts above
    // MustImmediately without being equal to it.
    return UpdatePriority(std::clamp(priority, 0, 6));
}

std::string VersionSuggestion::ToString() const
{
    return fmt::format("({}, {}, {}, {})", version.value_or(""), versionCode, EnumName(UpdatePriority(priority)),
                       message.value_or(""));
}

void VersionSuggestion::Describe(Fields& fields)
{
    fields("version", version);
    fields("versionCode", versionCode);
    fields("priority", priority);
    fields("message", message);
}

}  // namespace quillow
