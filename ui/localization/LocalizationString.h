// The texts of the game by key and language. They stand in tables, JSON files in `assets/Localization/`:
//
//  [ { "key": "Language", "values": ["English", "Korean"] },
//    { "key": "QuitPopup.GiveUp", "values": ["Give up", "포기하기"] } ]
#pragma once
#include <map>
#include <string>
#include <vector>

#include "ui/localization/LanguageId.h"

namespace quillow {

struct LocalizationStringInfo {
    void Describe(Fields& fields);

    std::string key;
    std::vector<std::string> values;  // In the languages that the row "Language" names.
};

class LocalizationString {
public:
    static constexpr const char* notFound = "LocalizationString Not Found: ";  // With the key, in the log.

    // A text that is missing in the language stands in English; without that the key stands for it, with a log line.
    std::string GetString(LanguageId language, const std::string& key) const;
    const std::string* FindOrEnglish(LanguageId language, const std::string& key) const;  // The same; null for none.
    const std::string* Find(LanguageId language, const std::string& key) const;           // In this very language.

    // That have texts, in the order of the tables' columns.
    const std::vector<LanguageId>& Languages() const { return languages; }

    // The first text of a key stays; a second one is logged. False: the text is no table.
    bool LoadStringInfosFromJson(const std::string& jsonText, const std::string& place);
    void LoadStringInfos(const std::vector<LocalizationStringInfo>& rows);

private:
    std::map<std::string, std::map<LanguageId, std::string>> strings;
    std::vector<LanguageId> languages;
};

}  // namespace quillow
