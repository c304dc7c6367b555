/*
 * Translates between language numbers, names and codes through one table whose row positions are
 * the enum's values. Reading accepts a number or a name and falls back to Unknown, while the
 * lookups by language index the table directly and need a value of the enum. The device's language
 * goes through special cases first, then through the table.
 */
#include "ui/localization/LanguageId.h"

#include <algorithm>
#include <charconv>

#include "engine/device/Device.h"

namespace quillow {
namespace {

// In the order of their numbers.
constexpr struct {
    const char *name, *code;
} languages[] = {
    {"Afrikaans", "af"},
    {"Arabic", "ar"},
    {"Basque", "eu"},
    {"Belarusian", "be"},
    {"Bulgarian", "bg"},
    {"Catalan", "ca"},
    {"Chinese", "zh"},
    {"Czech", "cs"},
    {"Danish", "da"},
    {"Dutch", "nl"},
    {"English", "en"},
    {"Estonian", "et"},
    {"Faroese", "fo"},
    {"Finnish", "fi"},
    {"French", "fr"},
    {"German", "de"},
    {"Greek", "el"},
    {"Hebrew", "he"},
    {"Hungarian", "hu"},
    {"Icelandic", "is"},
    {"Indonesian", "id"},
    {"Italian", "it"},
    {"Japanese", "ja"},
    {"Korean", "ko"},
    {"Latvian", "lv"},
    {"Lithuanian", "lt"},
    {"Norwegian", "no"},
    {"Polish", "pl"},
    {"Portuguese", "pt"},
    {"Romanian", "ro"},
    {"Russian", "ru"},
    {"SerboCroatian", "sh"},
    {"Slovak", "sk"},
    {"Slovenian", "sl"},
    {"Spanish", "es"},
    {"Swedish", "sv"},
    {"Thai", "th"},
    {"Turkish", "tr"},
    {"Ukrainian", "uk"},
    {"Vietnamese", "vi"},
    {"ChineseSimplified", "zh-Hans"},
    {"ChineseTraditional", "zh-Hant"},
    {"Unknown", ""},
};
// Catches a language added on one side only. It can't notice two rows in the wrong order, which
// would swap their names and codes.
static_assert(std::size(languages) == size_t(LanguageId::Unknown) + 1);

// Codes that name the same language otherwise: written forms of Norwegian, and what older devices report.
constexpr struct {
    const char* code;
    LanguageId language;
} otherCodes[] = {{"nb", LanguageId::Norwegian},     {"nn", LanguageId::Norwegian},
                  {"in", LanguageId::Indonesian},    {"iw", LanguageId::Hebrew},
                  {"sr", LanguageId::SerboCroatian}, {"hr", LanguageId::SerboCroatian},
                  {"bs", LanguageId::SerboCroatian}};

}  // namespace

std::span<const ChoiceName> NamesOf(LanguageId)
{
    // Built on the first call and kept for good, so the returned span stays valid.
    static const auto names = [] {
        std::array<ChoiceName, std::size(languages)> all;
        for (size_t i = 0; i < all.size(); ++i) all[i] = {languages[i].name, int(i)};
        return all;
    }();
    return names;
}

std::string NameOf(LanguageId language)
{
    return languages[size_t(language)].name;
}

LanguageId ReadLanguage(const std::string& nameOrNumber)
{
    size_t number = 0;
    const char* end = nameOrNumber.data() + nameOrNumber.size();
    // Only a text that is a number to its last character counts as one: "10" is English, but "10x"
    // is looked up as a name. The empty text needs its own test, as parsing it also stops at the
    // end.
    if (std::from_chars(nameOrNumber.data(), end, number).ptr != end || nameOrNumber.empty())
        number = size_t(std::ranges::find(languages, nameOrNumber, [](auto& row) { return row.name; }) - languages);
    // A name that is not found gives the table's length, one past Unknown, and a number may be
    // larger still; both end as Unknown.
    return LanguageId(std::min(number, size_t(LanguageId::Unknown)));
}

std::string CodeOf(LanguageId language)
{
    return languages[size_t(language)].code;
}

LanguageId DeviceLanguage()
{
    const std::string &language = Device::Get().facts.language, &country = Device::Get().facts.country;
    // Comes before the table, where "zh" would match plain Chinese. The country decides the
    // script: "TW" gives Traditional, and a country not listed here gives Simplified.
    if (language == "zh") {
        const bool isTraditional = country == "TW" || country == "HK" || country == "MO";
        return isTraditional ? LanguageId::ChineseTraditional : LanguageId::ChineseSimplified;
    }
    // "nb" becomes Norwegian here, since the table knows that language only as "no".
    for (const auto& other : otherCodes)
        if (language == other.code) return other.language;
    const auto* row = std::ranges::find(languages, language, [](auto& known) { return known.code; });
    return row == std::end(languages) ? LanguageId::Unknown : LanguageId(row - languages);
}

}  // namespace quillow
