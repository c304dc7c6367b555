/*
 * Keeps the player's language, stores a change and tells the fonts and listeners about it. The
 * tables must be loaded before the first announcement, since the fonts' language depends on which
 * languages have texts.
 */
#include "ui/localization/LocalizationManager.h"

#include <algorithm>

#include "engine/scene/Resources.h"
#include "engine/text/FontSet.h"
#include "foundation/Prefs.h"
#include "ui/ResourceCaches.h"

namespace quillow {

static const IntPref storedLanguage("TOVMODULE_LOCALIZATION_LANGUAGE");

BaseLocalizationManager::BaseLocalizationManager()
    : currentLanguage(ReadLanguage(std::to_string(storedLanguage.Get(int(DeviceLanguage())))))
{
}

void BaseLocalizationManager::Initialize()
{
    OnChangeLanguage(LanguageId::Unknown, currentLanguage);
}

void BaseLocalizationManager::ChangeLanguage(LanguageId newLanguage)
{
    if (newLanguage == currentLanguage) return;
    // Changed and saved before anyone is told, so listeners already read texts in the new
    // language.
    const LanguageId oldLanguage = std::exchange(currentLanguage, newLanguage);
    storedLanguage.Set(int(newLanguage));
    Preferences::Flush();
    OnChangeLanguage(oldLanguage, newLanguage);
}

void BaseLocalizationManager::OnChangeLanguage(LanguageId oldLanguage, LanguageId newLanguage)
{
    if (oldLanguage == newLanguage) return;
    // Without texts of its own a language is shown, and read, in English.
    const bool hasTexts = std::ranges::count(localizationString.Languages(), newLanguage) > 0;
    // Set before the event, so listeners that renew their texts find the fonts switched.
    FontSet::Shared().SetLanguage(CodeOf(hasTexts ? newLanguage : LanguageId::English));
    changed.Raise(oldLanguage, newLanguage);
}

void LoadAllLocalizationManager::Initialize()
{
    // What `AddResourceByType` accepts goes no further; the rest is read as JSON tables.
    for (const std::string& name : Resources::List("Localization"))
        if (!AddResourceByType(name)) localizationString.LoadStringInfosFromJson(Resources::Read(name), name);
    BaseLocalizationManager::Initialize();
}

}  // namespace quillow
