/*
 * Keeps a label's text, font and material in step with the language. Created fills the keys that
 * were left empty, Enabled applies them and subscribes, and ReloadAll does the work for language
 * changes and SetText alike. Disabled drops the subscription, so Enabled reloads first to catch up
 * with a change missed meanwhile.
 */
#include "ui/localization/LocalizationText.h"

#include "engine/scene/Node.h"
#include "engine/text/Font.h"
#include "engine/ui/Label.h"
#include "ui/localization/LocalizationHelper.h"

namespace quillow {

static const Registered<LocalizationText> localizationText("LocalizationText");

void LocalizationText::Describe(Fields& fields)
{
    fields.Beside<Label>("Label", GetNode());
    fields("textKey", textKey);
    fields("fontKey", fontKey);
    fields("fontMaterialKey", fontMaterialKey);
    fields("skipChangeText", skipChangeText);
}

void LocalizationText::Created()
{
    label = GetNode().Find<Label>();
    if (textKey.empty()) textKey = GetNode().name;
    if (fontKey.empty()) fontKey = label->font;
    if (fontMaterialKey.empty()) fontMaterialKey = label->material;
    shownMaterial = label->material;
}

void LocalizationText::Enabled()
{
    ReloadAll();
    language = LocalizationHelper::Manager().AddListener([this](LanguageId, LanguageId) { ReloadAll(); });
}

void LocalizationText::SetText(std::string key, std::vector<std::string> values)
{
    textKey = std::move(key);
    arguments = std::move(values);
    // When it isn't running, the new key just waits for the reload in Enabled.
    if (IsRunning()) ReloadAll();
}

void LocalizationText::Initialize()
{
    const auto* shown = GetNode().Find<Label>();
    if (!shown) return;
    textKey = shown->text;
    fontKey = shown->font;
    fontMaterialKey = shown->material;
}

void LocalizationText::ReloadAll()
{
    if (textKey != none && !skipChangeText) {
        std::string text = LocalizationHelper::GetString(textKey, arguments);
        // A backslash and an "n", two characters in the text, become one line break.
        for (size_t at = 0; (at = text.find("\\n", at)) != text.npos;) text.replace(at, 2, "\n");
        if (!text.empty()) label->text = std::move(text);
    }
    if (const Font* font = LocalizationHelper::GetFont(fontKey)) label->font = font->Name();
    // A material that differs from the one set last came from outside. Its name becomes the key
    // before the lookup below, which would otherwise put the old look back.
    if (label->material != shownMaterial) fontMaterialKey = label->material;
    if (const FontMaterial* material = LocalizationHelper::GetMaterial(fontMaterialKey))
        label->material = material->name;
    shownMaterial = label->material;
}

}  // namespace quillow
