#pragma once
#include "engine/data/Event.h"
#include "ui/localization/LocalizationString.h"

namespace quillow {

// Texts in the player's language, which all managers share: the stored one, or the device's until one is chosen.
class BaseLocalizationManager {
public:
    using Listener = Event<LanguageId, LanguageId>::Listener;  // The old language and the new one.

    BaseLocalizationManager();
    virtual ~BaseLocalizationManager() = default;

    virtual void Initialize();  // Reads the tables, then tells the language.
    [[nodiscard]] Subscription AddListener(Listener listener) { return changed.Subscribe(std::move(listener)); }

    std::string GetString(const std::string& key) const { return localizationString.GetString(currentLanguage, key); }
    // Null when there is none, also not in English.
    const std::string* FindOrEnglish(const std::string& key) const
    {
        return localizationString.FindOrEnglish(currentLanguage, key);
    }
    const std::string* Find(const std::string& key) const { return localizationString.Find(currentLanguage, key); }

    std::vector<LanguageId> Languages() const { return localizationString.Languages(); }
    LanguageId GetLanguage() const { return currentLanguage; }
    void ChangeLanguage(LanguageId newLanguage);  // Shows and is saved at once.

protected:
    LocalizationString localizationString;

private:
    void OnChangeLanguage(LanguageId oldLanguage, LanguageId newLanguage);

    LanguageId currentLanguage;
    Event<LanguageId, LanguageId> changed;
};

// Knows all tables of `assets/Localization/`.
class LoadAllLocalizationManager : public BaseLocalizationManager {
public:
    void Initialize() override;
};

}  // namespace quillow
