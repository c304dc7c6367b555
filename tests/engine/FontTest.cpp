/*
 * Fonts are opened from whole and from spoilt data, chosen by letter and language, and their
 * glyphs packed into the pages of an atlas. A font that cannot be used is passed over for the next
 * in the list, and a glyph that does not fit takes the place of the missing one.
 */
#include <doctest/doctest.h>

#include "engine/text/Font.h"
#include "engine/text/FontSet.h"
#include "engine/text/GlyphAtlas.h"
#include "tests/AssetFolder.h"
#include "tests/QuietLog.h"

using namespace quillow;

TEST_CASE("Every language of the game finds its letters, in its own font first")
{
    FontSet fonts;
    REQUIRE(Resources::Load("fonts/fonts.json", fonts));
    const std::u32string samples = U"AéłßñŽơễЖѢΩώשאกี่عپ한글日本語ゲー获戏獲戲0";
    for (const char32_t letter : samples) CHECK(fonts.FontFor(letter)->Has(letter));

    // Several fonts have this letter, so the language decides which of them is asked first.
    const struct {
        const char *language, *font;
    } cases[]{{"en", "MPLUSRounded1c-Black"}, {"zh-Hant", "NotoSansSC-Black"}, {"ja", "MPLUSRounded1c-Black"}};
    for (const auto& [language, font] : cases) {
        fonts.SetLanguage(language);
        CHECK(fonts.FontFor(U'日')->Name() == font);
    }
}

TEST_CASE_FIXTURE(AssetFolder, "A damaged or missing font is told once and the next takes over")
{
    Write("fonts/Damaged.ttf", "no font");
    Write("fonts/fonts.json", R"({"fonts": [{"name": "Damaged"}, {"name": "Missing"}, {"name": "Jua-Regular"}]})");
    // The folder to copy into exists because the two files were written there before.
    std::filesystem::copy(Resources::DefaultFolder() / "fonts/Jua-Regular.ttf", folder / "fonts");
    const HeardLog log;
    FontSet fonts;
    CHECK(Resources::Load("fonts/fonts.json", fonts));
    for (const char32_t letter : U"Quillow") CHECK(fonts.FontFor(letter)->Name() == "Jua-Regular");
    // One line for the damaged font and one for the missing one, however many letters are looked
    // up.
    CHECK(log.lines.size() == 2);
}

TEST_CASE("A font file that was cut off or overwritten anywhere is not used")
{
    const std::string whole = Resources::Read("fonts/NotoSansThai-Black.ttf");
    const QuietLog quiet;
    // About forty places are tried. At each the file is once cut off and once changed by a single
    // bit, and both must be noticed when it is opened.
    for (size_t at = 1000; at < whole.size(); at += whole.size() / 40) {
        CAPTURE(at);
        CHECK_FALSE(Font::Open("Cut", whole.substr(0, at)));
        std::string changed = whole;
        changed[at] ^= 1;
        CHECK_FALSE(Font::Open("Changed", changed));
    }
    CHECK(Font::Open("Whole", whole));
}

TEST_CASE("A letter too large for a page is told and shown as a missing one")
{
    const HeardLog log;
    const auto font = Font::Open("Jua-Regular", Resources::Read("fonts/Jua-Regular.ttf"), 50);
    GlyphAtlas atlas;
    CHECK(atlas.Find(font.get(), 100).place.Size() == atlas.Find(nullptr, 0).place.Size());
    CHECK(log.lines.size() == 1);
}

TEST_CASE("Letters are packed apart, each with room for its outline")
{
    GlyphAtlas atlas;
    const Font* font = FontSet::Shared().FontFor(U'語');
    // The atlas keeps the glyphs and the list points into it, so they must not move while hundreds
    // more are added and new pages begin.
    std::vector<const AtlasGlyph*> letters;
    for (uint32_t glyph = 100; glyph < 900; ++glyph)
        if (const AtlasGlyph& letter = atlas.Find(font, glyph); letter.texture) letters.push_back(&letter);
    CHECK(atlas.Pages().size() > 1);
    CHECK(&atlas.Find(font, 101) == &atlas.Find(font, 101));

    int overlaps = 0, cutOutlines = 0;
    for (const AtlasGlyph* a : letters) {
        for (const AtlasGlyph* b : letters)
            overlaps += a != b && a->texture == b->texture && a->uvMin.x < b->uvMax.x && b->uvMin.x < a->uvMax.x &&
                        a->uvMin.y < b->uvMax.y && b->uvMin.y < a->uvMax.y;
        // This is the first row of the letter's place. A value above the edge of an outline of 0.2
        // there would mean that the outline runs on beyond the place and is cut.
        const int width = GlyphAtlas::pageWidth, row = int(a->uvMin.y * GlyphAtlas::pageHeight);
        for (int x = int(a->uvMin.x * width); x < int(a->uvMax.x * width); ++x)
            cutOutlines += a->texture->Bytes()[size_t(row) * width + x] > 255 * GlyphPicture::EdgeFor(0.2f);
    }
    CHECK(overlaps == 0);
    CHECK(cutOutlines == 0);
}
