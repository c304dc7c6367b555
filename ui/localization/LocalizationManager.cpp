#include "ui/localization/LocalizationManager.h"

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
    const LanguageId oldLanguage = std::exchange(currentLanguage, newLanguage);
    storedLanguage.Set(int(newLanguage));
    Preferences::Flush();
    OnChangeLanguage(oldLanguage, newLanguage);
}

void BaseLocalizationManager::OnChangeLanguage(LanguageId oldLanguage, LanguageId newLanguage)
{
    if (oldLanguage == newLanguage) return;
    FontSet::Shared().SetLanguage(CodeOf(newLanguage));
    changed.Raise(oldLanguage, newLanguage);
}

void LoadAllLocalizationManager::Initialize()
{
    for (const std::string& name : Resources::List("Localization"))
        if (!AddResourceByType(name)) localizationString.LoadStringInfosFromJson(Resources::Read(name), name);
    BaseLocalizationManager::Initialize();
}

}  // namespace quillow
