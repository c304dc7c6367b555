/*
 * Checks where the layout puts letters and where it ends lines, with the shared fonts and letters
 * of size 10. Marked-up source is parsed into letters, these are laid out into glyphs and lines,
 * and both point back to the letters by index. Most checks use that way back to compare readable
 * text, so they hold without knowing the glyph numbers of a font.
 */
#include <doctest/doctest.h>

#include "engine/data/Utf8.h"
#include "engine/text/FontSet.h"
#include "engine/text/TextLayout.h"

using namespace quillow;

static TextLayout LayOut(const std::string& source, TextFormat format = {})
{
    return LayOutText(ParseRichText(source, 10), format, FontSet::Shared());
}

TEST_CASE("Letters stand in the order of their script, numbers and Latin within it in their own")
{
    // The second string is what is seen from left to right. A number keeps its own order even when
    // a change of size splits it, as 1 and 2 in the case with markup. Sources must not have the
    // same letter twice in a row, as the loop below would count it once.
    const struct {
        std::string source, fromLeft;
    } cases[]{
        {"Level 24", "Level 24"},
        {"אבג", "גבא"},
        {"אבג 25 דה", "הד 25 גבא"},
        {"Level אבג 25!", "Level 25 גבא!"},
        {"אבג Level 25 דה", "הד Level 25 גבא"},
        {"אב (גד)", "(דג) בא"},
        {"فوز 25", "25 زوف"},
        {"<b>אב</b><size=20>ג 1</size>2", "12 גבא"},
        {"a\nאב\nb", "aבאb"},
    };
    for (const auto& [source, fromLeft] : cases) {
        const RichText text = ParseRichText(source, 10);
        std::u32string seen;
        float lastX = -1e9f, lastY = 1e9f;
        for (const PlacedGlyph& glyph : LayOutText(text, {}, FontSet::Shared()).glyphs) {
            const char32_t letter = text.letters[glyph.letter];
            if (!seen.empty() && seen.back() == letter) continue;  // Arabic fonts draw the dots apart.
            seen += letter;
            // The pen must move right within a line; on a new line y differs and x may start over.
            if (glyph.pen.y == lastY) CHECK(glyph.pen.x > lastX);
            lastX = glyph.pen.x;
            lastY = glyph.pen.y;
        }
        // Brackets are mirrored when they are drawn.
        if (source.find('(') != source.npos)
            for (char32_t& letter : seen) letter = letter == U'(' ? U')' : letter == U')' ? U'(' : letter;
        CHECK(EncodeUtf8(seen) == fromLeft);
    }
}

TEST_CASE("Arabic letters join, also where the colour changes")
{
    const auto shapes = [](const std::string& source) {
        std::vector<uint32_t> glyphs;
        for (const PlacedGlyph& glyph : LayOut(source).glyphs) glyphs.push_back(glyph.glyph);
        return glyphs;
    };
    const std::vector<uint32_t> joined = shapes("ببب");
    // At least three, as one letter may be drawn with several glyphs. The first and last differ
    // because a joined letter changes its shape with its neighbours.
    REQUIRE(joined.size() >= 3);
    CHECK(joined.front() != joined.back());
    CHECK(shapes("ب<color=red>ب</color>ب") == joined);
}

TEST_CASE("Text wraps to a width and fits the width that was measured for it")
{
    const std::string source = "Make 25 rockets to win";
    const float full = LayOut(source).size.x;
    CHECK(full > 80);
    // The measured width itself must be enough, without a break from rounding.
    CHECK(LayOut(source, {.width = full}).lines.size() == 1);

    // A width of 1 is less than a letter needs, so there each line holds a single letter and may
    // stick out.
    for (const float width : {1.f, 20.f, 50.f, full * 0.99f}) {
        const TextLayout wrapped = LayOut(source, {.width = width});
        CHECK(wrapped.lines.size() > 1);
        size_t next = 0;
        for (const TextLine& line : wrapped.lines) {
            CHECK((line.width <= width * 1.001f || line.end == line.start + 1));
            CHECK(line.start == next);
            // The lines must cover the source without a gap, except for one space at a break,
            // which belongs to no line. Letters and bytes have the same index here because the
            // source is plain ASCII.
            next = line.end + (line.end < source.size() && source[line.end] == ' ');
        }
        CHECK(next == source.size());
    }
}

TEST_CASE("Centred lines share a text fairly, and end between phrases where they can")
{
    // A bar marks the expected break. The first two cases share their words: centred they split
    // into 14 and 13 letters, from the left the first line takes 24 and leaves 3.
    const struct {
        std::string lines;
        TextAlign align = TextAlign::Center;
    } cases[]{
        {"Touch any tile|to remove it!"},
        {"Touch any tile to remove|it!", TextAlign::Left},
        {"Neues Level|geschafft: 200 Münzen", TextAlign::Left},
        {"パン屋さんに入る前に|読んで えらんでください。"},
        {"5手以上のこして|2レベルクリアしよう！"},
        {"ブロックやおじゃまものを|ひとつこわそう！"},
        {"このレベルで|役立つプレゼント"},
        {"今はプレゼントがないよ。|また来てね！"},
        {"消除任意方|块或装置！"},
    };
    for (const auto& [lines, align] : cases) {
        std::string source = lines;
        const bool hasSpaces = lines.find(' ') != lines.npos;
        // The bar stands for a space in texts that have spaces, and for nothing in those that have
        // none.
        source.replace(source.find('|'), 1, hasSpaces ? " " : "");
        const RichText text = ParseRichText(source, 10);
        std::u32string seen;
        // 0.92 of the full width is just too narrow for one line. A third line would add a second
        // bar and fail the comparison.
        for (const TextLine& line : LayOut(source, {.width = LayOut(source).size.x * 0.92f, .align = align}).lines)
            seen += (seen.empty() ? U"" : U"|") + text.letters.substr(line.start, line.end - line.start);
        CHECK(EncodeUtf8(seen) == lines);
    }
}

TEST_CASE("Lines stand on their side of the edge and around the middle")
{
    const auto left = LayOut("Hi\n\nyou", {.align = TextAlign::Left});
    const auto right = LayOut("Hi\n\nyou", {.align = TextAlign::Right});
    CHECK(left.lines.size() == 3);
    // The empty line is as high as the others: 13.5 for letters of size 10.
    CHECK(left.size.y == doctest::Approx(3 * 13.5f));
    CHECK(left.glyphs[0].pen.x == 0);
    // Line breaks have no glyph, so the third one is the first letter of the last line.
    CHECK(left.glyphs[2].pen.x == 0);
    CHECK(right.glyphs[0].pen.x == doctest::Approx(-right.lines[0].width));
    const float capitals = 7.3f;  // Of letters of size 10.
    // The middle lies between the top of the first capitals and the last baseline. With baselines
    // 13.5 apart they are at 9.85 and -17.15, and 9.85 + 7.3 is as far above 0 as 17.15 is below.
    CHECK(left.glyphs[0].pen.y + left.glyphs[2].pen.y + capitals == doctest::Approx(0).epsilon(0.02));
}

TEST_CASE("A letter that no font has is a box, a picture takes its own place")
{
    const TextLayout layout = LayOut("a\U0001F680<sprite=coin>b");
    // One glyph each for the letter, the box, the picture and the last letter; the two in the
    // middle come from no font, yet each takes up room.
    REQUIRE(layout.glyphs.size() == 4);
    CHECK(layout.glyphs[1].font == nullptr);
    CHECK(layout.glyphs[2].font == nullptr);
    CHECK(layout.glyphs[3].font != nullptr);
    CHECK(layout.glyphs[2].pen.x > layout.glyphs[1].pen.x);
    CHECK(layout.glyphs[3].pen.x > layout.glyphs[2].pen.x);
}
