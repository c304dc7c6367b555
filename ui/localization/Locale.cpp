/*
 * Fills one map of texts from two CSV files, taking from each the row of the current locale. The
 * first request for a text triggers the reading, and the locale is worked out from the device's
 * language when first needed, then remembered. A reset only marks the table as unread, so the next
 * request reads it again.
 */
#include "ui/localization/Locale.h"

#include <algorithm>

#include "engine/data/AtReset.h"
#include "engine/data/Log.h"
#include "engine/scene/Resources.h"
#include "foundation/CsvFile.h"
#include "ui/localization/LanguageId.h"

namespace quillow {

const AtReset Locale::reset([] { isRead = false; });
bool Locale::isRead = false;
LocaleType Locale::current = LocaleType::MAX_LOCALE;
std::map<std::string, std::string> Locale::stringTable;

void Locale::Initialize()
{
    isRead = true;
    // Forgotten before the files are read, because choosing their rows asks for the locale anew.
    current = LocaleType::MAX_LOCALE;
    stringTable.clear();
    // Read first, so its text wins when both files have the same key: a later one is logged and
    // dropped.
    LoadStringTable("platformCommonText");
    LoadStringTable("StringTable");
}

LocaleType Locale::Current()
{
    if (current != LocaleType::MAX_LOCALE) return current;
    switch (DeviceLanguage()) {
        case LanguageId::Danish:
            return current = LocaleType::DK;
        case LanguageId::German:
            return current = LocaleType::DE;
        case LanguageId::Norwegian:
            return current = LocaleType::NO;
        case LanguageId::Swedish:
            return current = LocaleType::SE;
        default:
            return current = LocaleType::EN;
    }
}

std::string Locale::Name()
{
    // In the order of `LocaleType`. `MAX_LOCALE` needs no name, as `Current` never returns it.
    constexpr const char* names[] = {"EN", "SE", "DK", "NO", "DE"};
    return names[size_t(Current())];
}

std::string Locale::GetString(const std::string& key)
{
    if (!isRead) Initialize();
    const auto text = stringTable.find(key);
    return text == stringTable.end() ? key : text->second;
}

bool Locale::LoadStringTable(const std::string& resName)
{
    const std::string file = resName + ".csv";
    if (!Resources::Has(file)) {
        LogWarning("stringTable [" + resName + "] not found");
        return false;
    }
    CsvFileReader reader(Resources::Read(file));
    CsvRow keys;
    reader.ReadRow(keys);
    CsvRow row = keys;
    while (reader.ReadRow(row) && row.front() != Name()) {}
    // Column 0 holds the locale's name. Columns that both rows have are loaded even when the
    // lengths differ; the error below then names the first cell without a partner.
    for (size_t i = 1; i < std::min(row.size(), keys.size()); ++i)
        if (!stringTable.emplace(keys[i], row[i]).second)
            LogError("The locale string table has two texts for " + keys[i]);
    if (row.size() != keys.size())
        LogError("Miss match Locale String Table : " +
                 (row.size() < keys.size() ? keys[row.size()] : row[keys.size()]));
    return true;
}

}  // namespace quillow
