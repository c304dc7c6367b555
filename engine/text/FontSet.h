// The fonts of the game and the looks of its letters. Each letter comes from the first font that has it.
#pragma once
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "engine/text/Font.h"
#include "engine/text/FontMaterial.h"

namespace quillow {

class Fields;

class FontSet {
public:
    static FontSet& Shared();  // What "fonts/fonts.json" lists.

    void Describe(Fields& fields);

    // The language's own fonts come first, then the others as they are listed. "zh" also serves "zh-Hant".
    void SetLanguage(const std::string& code);

    // The first font that has the letter, the preferred one before all others. A letter that none has goes to the
    // first font that can be read; without any such font there is none.
    const Font* FontFor(char32_t letter, const Font* preferred = nullptr);

    // The empty name is no font and the first material. Any other that is not listed gives one log line besides.
    const Font* GetFont(const std::string& name);
    const FontMaterial& GetMaterial(const std::string& name);
    bool HasFont(const std::string& name) const;
    bool HasMaterial(const std::string& name) const;

    // Beside those that are listed. Of two materials with one name the newer counts. Labels show it at once.
    void AddFont(const std::string& name);
    void RemoveFont(const std::string& name);
    void AddMaterial(FontMaterial material);
    void RemoveMaterial(const FontMaterial& material);

    // What the language asks of all texts.
    bool IsReadFromRight() const { return isReadFromRight; }
    float LineHeight() const { return lineHeight; }  // Parts of the letter size; marks above and below need more.

    int Version() const { return version; }  // Changes when all texts must be laid out anew.

private:
    struct Entry {
        void Describe(Fields& fields);
        const Font* Open();

        std::string name;                    // Of its file too, without ".ttf".
        std::vector<std::string> languages;  // For which it comes first.
        float scale = 1;
        std::shared_ptr<const Font> font;  // Read when first needed.
        bool wasOpened = false;
        int owners = 1;  // How many brought it; the game itself counts.
    };

    std::vector<Entry> entries;
    std::vector<std::shared_ptr<const Font>> removedFonts;  // What is drawn may still use them.
    std::vector<size_t> order;                              // Of the entries, for the language.
    std::string language;
    std::vector<FontMaterial> materials;
    std::set<std::string> unknownNames;  // Those that were reported.
    int version = 0;
    bool isReadFromRight = false;
    float lineHeight = 1.35f;
};

}  // namespace quillow
