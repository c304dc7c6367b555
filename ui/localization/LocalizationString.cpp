/*
 * Files the rows of JSON tables in a map by key and then by language, and answers lookups from it.
 * Loading logs what the reader complains about, then sorts each value under the language of its
 * column. A lookup falls back from the wanted language to English and then to the key itself, so
 * texts asked for before loading come out as their keys.
 */
#include "ui/localization/LocalizationString.h"

#include <algorithm>

#include "foundation/DataText.h"
#include "foundation/Debugger.h"

namespace quillow {

void LocalizationStringInfo::Describe(Fields& fields)
{
    fields("key", key);
    fields("values", values);
}

std::string LocalizationString::GetString(LanguageId language, const std::string& key) const
{
    if (const std::string* text = FindOrEnglish(language, key)) return *text;
    Debugger::Error(notFound + key);
    return key;
}

const std::string* LocalizationString::FindOrEnglish(LanguageId language, const std::string& key) const
{
    const std::string* text = Find(language, key);
    return text ? text : Find(LanguageId::English, key);
}

const std::string* LocalizationString::Find(LanguageId language, const std::string& key) const
{
    const auto texts = strings.find(key);
    if (texts == strings.end()) return nullptr;
    const auto text = texts->second.find(language);
    // The pointer leads into the map, whose nodes do not move, so it stays good when more tables
    // are loaded.
    return text == texts->second.end() ? nullptr : &text->second;
}

bool LocalizationString::LoadStringInfosFromJson(const std::string& jsonText, const std::string& place)
{
    std::vector<LocalizationStringInfo> rows;
    Problems problems;
    ReadData(jsonText, place, rows, problems);
    for (const std::string& problem : problems) Debugger::Error(problem);
    LoadStringInfos(rows);
    return problems.empty();
}

void LocalizationString::LoadStringInfos(const std::vector<LocalizationStringInfo>& rows)
{
    // Holds for this call only: until a row "Language" has filled it, no text of the table is
    // stored.
    std::vector<LanguageId> columns;
    for (const auto& [key, values] : rows) {
        if (key == "Language") {
            for (const std::string& name : values) columns.push_back(ReadLanguage(name));
            for (const LanguageId language : columns)
                if (std::ranges::find(languages, language) == languages.end()) languages.push_back(language);
            continue;
        }
        if (values.size() > columns.size())
            Debugger::Error("The row " + key + " has more texts than its table has languages");
        // With columns for English and Korean, a third value is left out, and a single value
        // leaves Korean without an entry, so that lookups there find the English text.
        for (size_t i = 0; i < std::min(values.size(), columns.size()); ++i)
            if (!strings[key].emplace(columns[i], values[i]).second)
                Debugger::Error("exception: stringKey: '[" + NameOf(columns[i]) + ", " + key +
                                "]', there is such a text already, ");
    }
}

}  // namespace quillow
