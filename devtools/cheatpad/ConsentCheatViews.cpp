/*
 * Puts dropdowns on the cheat pad for trying the consent windows and the account deletion screen
 * in other languages. The two registered views share the language dropdown and have their own
 * conditions for being offered; the consent view adds a dropdown that swaps the window. A choice
 * acts at once, through a subscription made in Enabled and dropped in Disabled, and then closes
 * the pad.
 */
#include "ads/consent/AccountDeletionHelper.h"
#include "ads/consent/ConsentHelper.h"
#include "devtools/cheatpad/CheatPadManager.h"
#include "devtools/cheatpad/CheatPadView.h"
#include "engine/ui/Dropdown.h"
#include "ui/localization/LocalizationHelper.h"

namespace quillow {
namespace {

// Shows the texts of the screen below in another language.
class LanguageCheatView : public CheatPadView {
protected:
    void Describe(Fields& fields) override
    {
        fields("languageDropdown", languageDropdown);
        fields("languages", languages);
    }
    void Enabled() override
    {
        std::vector<std::string> names;
        for (const LanguageId language : languages) names.push_back(NameOf(language));
        languageDropdown->SetOptions(names);
        const auto current = std::ranges::find(languages, LocalizationHelper::Manager().GetLanguage());
        // Set before the subscription, so that this first value can't come back as a choice. The
        // value is the place in languages: the third one gives 2, and a language that isn't listed
        // gives 0.
        languageDropdown->SetValue(current == languages.end() ? 0 : int(current - languages.begin()));
        choosing = languageDropdown->changed.Subscribe([this](int index) {
            LocalizationHelper::Manager().ChangeLanguage(languages[size_t(index)]);
            CheatPadManager::CloseCheatPad();
        });
    }
    void Disabled() override { choosing.reset(); }

private:
    Dropdown* languageDropdown = nullptr;
    std::vector<LanguageId> languages;
    Subscription choosing;
};

// Shows another of the windows that ask for consent in the place of the present one.
class ConsentCheatView : public LanguageCheatView {
    bool IsOffered() const override { return ConsentHelper::Shown().has_value(); }

    void Describe(Fields& fields) override
    {
        LanguageCheatView::Describe(fields);
        fields("windowDropdown", windowDropdown);
    }
    void Enabled() override
    {
        LanguageCheatView::Enabled();
        // Needs a window on show, which IsOffered asks for: an empty optional must not be
        // dereferenced.
        windowDropdown->SetValue(int(*ConsentHelper::Shown()));
        choosing = windowDropdown->changed.Subscribe([](int index) {
            ConsentHelper::Replace(ConsentHelper::WindowType(index));
            CheatPadManager::CloseCheatPad();
        });
    }
    void Disabled() override
    {
        LanguageCheatView::Disabled();
        choosing.reset();
    }

    Dropdown* windowDropdown = nullptr;
    // Apart from the one of the base class, which is private there, so that both dropdowns are
    // listened to at the same time.
    Subscription choosing;
};

class AccountDeletionCheatView : public LanguageCheatView {
    bool IsOffered() const override { return AccountDeletionHelper::IsShowing(); }
};

const Registered<ConsentCheatView> consent("ConsentCheatView");
const Registered<AccountDeletionCheatView> accountDeletion("AccountDeletionCheatView");

}  // namespace
}  // namespace quillow
