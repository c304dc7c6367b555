/*
 * Chooses fonts and materials for texts from one shared set that is read when first asked for.
 * `order` holds indexes into `entries`, so whatever adds, removes or replaces entries must call
 * SetLanguage afterwards, which sorts them anew and raises `version`. Font files are opened only
 * when FontFor or GetFont comes to them. Changes of materials leave `version` as it is.
 */
#include "engine/text/FontSet.h"

#include <algorithm>

#include "engine/data/AtReset.h"
#include "engine/data/Fields.h"
#include "engine/data/Log.h"
#include "engine/scene/Resources.h"

namespace quillow {

static bool areFontsRead = false;
// Without the flag, a reset before the first text would read the fonts only to clear their
// language.
static const AtReset atReset([] {
    if (areFontsRead) FontSet::Shared().SetLanguage({});
});

FontSet& FontSet::Shared()
{
    static FontSet shared = [] {
        areFontsRead = true;
        FontSet made;
        Resources::Load("fonts/fonts.json", made);
        return made;
    }();
    return shared;
}

void FontSet::Describe(Fields& fields)
{
    fields("fonts", entries);
    fields("materials", materials);
    // Comes after the entries, as `order` is built from them.
    SetLanguage({});
}

void FontSet::Entry::Describe(Fields& fields)
{
    fields("name", name);
    fields("languages", languages);
    fields("scale", scale);
}

const Font* FontSet::Entry::Open()
{
    if (wasOpened) return font.get();
    // Set before the attempt, so that a missing or damaged file is tried and logged once, not for
    // each letter that comes by.
    wasOpened = true;
    const std::string path = "fonts/" + name + ".ttf";
    std::string bytes = Resources::Read(path);  // Tells it when there is no such file.
    if (Resources::Has(path)) font = Font::Open(name, std::move(bytes), scale);
    return font.get();
}

void FontSet::SetLanguage(const std::string& code)
{
    language = code;
    const auto serves = [&](size_t index) {
        const auto& languages = entries[index].languages;
        return std::ranges::any_of(languages, [&](const auto& language) { return code.starts_with(language); });
    };
    order.clear();
    // Two passes keep the listed order within both groups: if the second and fourth of four fonts
    // serve the language, the order becomes 1, 3, 0, 2.
    for (const bool isFirst : {true, false})
        for (size_t i = 0; i < entries.size(); ++i)
            if (serves(i) == isFirst) order.push_back(i);
    isReadFromRight = code == "ar" || code == "he";
    lineHeight = code == "th" || code == "vi" ? 1.45f : 1.35f;
    ++version;
}

void FontSet::AddFont(const std::string& name)
{
    const auto known = std::ranges::find(entries, name, &Entry::name);
    if (known != entries.end()) {
        ++known->owners;
        return;
    }
    entries.emplace_back().name = name;
    SetLanguage(language);
}

void FontSet::RemoveFont(const std::string& name)
{
    const auto entry = std::ranges::find(entries, name, &Entry::name);
    // A listed font starts with one owner, so AddFont and RemoveFont take it to 2 and back to 1,
    // and it stays.
    if (entry == entries.end() || --entry->owners > 0) return;
    // GlyphAtlas uses the font's address as a key. Were the font freed, a later one at the same
    // address would be given its pictures.
    removedFonts.push_back(entry->font);
    entries.erase(entry);
    SetLanguage(language);
}

void FontSet::AddMaterial(FontMaterial material)
{
    materials.push_back(std::move(material));
}

void FontSet::RemoveMaterial(const FontMaterial& material)
{
    const auto newest = std::ranges::find(materials.rbegin(), materials.rend(), material);
    // The base of a reverse iterator lies one element behind the one it shows, hence the step
    // before it is taken.
    if (newest != materials.rend()) materials.erase(std::next(newest).base());
}

const Font* FontSet::FontFor(char32_t letter, const Font* preferred)
{
    if (preferred && preferred->Has(letter)) return preferred;
    // Kept for a letter that no font has: the preferred font if there is one, else the first that
    // opens.
    const Font* first = preferred;
    for (const size_t index : order) {
        const Font* font = entries[index].Open();
        if (font && font->Has(letter)) return font;
        if (!first) first = font;
    }
    return first;
}

const Font* FontSet::GetFont(const std::string& name)
{
    const auto entry = std::ranges::find(entries, name, &Entry::name);
    if (entry != entries.end()) return entry->Open();
    if (!name.empty() && unknownNames.insert(name).second) LogError("There is no font named " + name);
    return nullptr;
}

const FontMaterial& FontSet::GetMaterial(const std::string& name)
{
    static const FontMaterial plain{.name = "Plain", .layers = {{}}};
    const auto newest = std::ranges::find(materials.rbegin(), materials.rend(), name, &FontMaterial::name);
    if (newest != materials.rend()) return *newest;
    if (!name.empty() && unknownNames.insert(name).second) LogError("There is no font material named " + name);
    return materials.empty() ? plain : materials.front();
}

bool FontSet::HasFont(const std::string& name) const
{
    return std::ranges::find(entries, name, &Entry::name) != entries.end();
}

bool FontSet::HasMaterial(const std::string& name) const
{
    return std::ranges::find(materials, name, &FontMaterial::name) != materials.end();
}

}  // namespace quillow
