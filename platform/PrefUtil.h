#pragma once
#include <optional>
#include <string>

#include "foundation/DateTime.h"

namespace quillow {

// Preferences of the platform: yes and no as numbers, dates in universal time as "2024-01-05 13:07:09". Setting does
// not save at once.
class PrefUtil {
public:
    static bool GetBool(const std::string& key, bool defaultValue = false);
    static void SetBool(const std::string& key, bool value);

    // None when the key is absent or holds something else.
    static std::optional<DateTime> GetDateTime(const std::string& key);
    static void SetDateTime(const std::string& key, DateTime date);

    // Reads a date as phones of any country write it: older versions stored such texts.
    static std::optional<DateTime> ReadDateOfAnyCountry(const std::string& text);
};

}  // namespace quillow
