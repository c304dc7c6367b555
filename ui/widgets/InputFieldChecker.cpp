/*
 * Watches what is written in a field at two moments. While the text changes, a letter that
 * IsSupported refuses brings up a message but stays; when editing ends, such letters are cut out
 * and the rest is written back. Both work on decoded letters rather than bytes, so a letter of
 * several bytes is judged and removed as a whole.
 */
#include "ui/widgets/InputFieldChecker.h"

#include "engine/data/Utf8.h"
#include "engine/scene/Node.h"
#include "engine/text/FontSet.h"
#include "engine/text/LineBreaks.h"
#include "engine/ui/InputField.h"
#include "ui/localization/LocalizationHelper.h"

namespace quillow {

static const Registered<InputFieldChecker> inputFieldChecker("InputFieldChecker");

void InputFieldChecker::Describe(Fields& fields)
{
    fields.Beside<InputField>("InputField", GetNode());
    fields("font", font);
}

void InputFieldChecker::Created()
{
    field = GetNode().Find<InputField>();
    changes = field->changed.Subscribe([this](const std::string& text) { OnInputFieldValueChanged(text); });
    ends = field->ended.Subscribe([this](const std::string& text) { OnInputFieldEndEdit(text); });
}

bool InputFieldChecker::IsSupported(char32_t letter) const
{
    FontSet& fonts = FontSet::Shared();
    const Font* allowed = font.empty() ? fonts.FontFor(letter) : fonts.GetFont(font);
    // Spaces pass even when the font has no glyph for them.
    return IsSpace(letter) || !allowed || allowed->Has(letter);
}

void InputFieldChecker::OnInputFieldValueChanged(const std::string& text) const
{
    const std::u32string letters = DecodeUtf8(text);
    const bool isFine = std::ranges::all_of(letters, [this](char32_t letter) { return IsSupported(letter); });
    if (!isFine && showMessage) showMessage(LocalizationHelper::GetString("Common.UnsupportedCharacter"));
}

void InputFieldChecker::OnInputFieldEndEdit(const std::string& text)
{
    std::u32string letters = DecodeUtf8(text);
    // The field is written only if something was erased, so a text without such letters is left
    // alone.
    if (std::erase_if(letters, [this](char32_t letter) { return !IsSupported(letter); }) > 0)
        field->SetText(EncodeUtf8(letters));
}

}  // namespace quillow
