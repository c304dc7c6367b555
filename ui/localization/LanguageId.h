// The languages that devices report. Tables name them, the player's choice is stored by number.
#pragma once
#include <span>
#include <string>

#include "engine/data/Fields.h"

namespace quillow {

enum class LanguageId {
    Afrikaans,
    Arabic,
    Basque,
    Belarusian,
    Bulgarian,
    Catalan,
    Chinese,
    Czech,
    Danish,
    Dutch,
    English,
    Estonian,
    Faroese,
    Finnish,
    French,
    German,
    Greek,
    Hebrew,
    Hungarian,
    Icelandic,
    Indonesian,
    Italian,
    Japanese,
    Korean,
    Latvian,
    Lithuanian,
    Norwegian,
    Polish,
    Portuguese,
    Romanian,
    Russian,
    SerboCroatian,
    Slovak,
    Slovenian,
    Spanish,
    Swedish,
    Thai,
    Turkish,
    Ukrainian,
    Vietnamese,
    ChineseSimplified,
    ChineseTraditional,
    Unknown
};
std::span<const ChoiceName> NamesOf(LanguageId);
std::string NameOf(LanguageId language);

LanguageId ReadLanguage(const std::string& nameOrNumber);  // Unknown when it is neither.
std::string CodeOf(LanguageId language);                   // "en", "zh-Hant"; empty for Unknown.
LanguageId DeviceLanguage();

}  // namespace quillow
