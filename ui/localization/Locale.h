#pragma once
#include <map>
#include <string>

namespace quillow {

struct AtReset;

enum class LocaleType { EN, SE, DK, NO, DE, MAX_LOCALE };  // The last: not chosen yet.

// An older table of texts for five locales, in the CSV files "platformCommonText" and "StringTable". The first row of a
// file holds the keys, each further one a locale's name and its texts. New texts go to `assets/Localization/`.
class Locale {
public:
    static void Initialize();     // Reads the files anew; happens by itself before the first text.
    static LocaleType Current();  // By the device's language when first asked.
    static std::string Name();    // "EN"
    static std::string GetString(const std::string& key);  // The key itself when it has no text.

    // False, with a log line, when there is no such file. Without a row of the locale the last row counts.
    static bool LoadStringTable(const std::string& resName);

private:
    static const AtReset reset;
    static bool isRead;
    static LocaleType current;
    static std::map<std::string, std::string> stringTable;
};

}  // namespace quillow
