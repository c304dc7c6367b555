/*
 * Feeds marked-up text to ParseRichText and compares the letters and their styles with what is
 * expected. Describe folds both into one string, with the new style in brackets wherever it
 * changes, so that a case is a pair of strings. Further tests cover broken UTF-8 and a very long
 * text of unclosed tags.
 */
#include <doctest/doctest.h>

#include "engine/data/Utf8.h"
#include "engine/text/RichText.h"

using namespace quillow;

// Letters with their styles: "b" bold, "i" italic, a size other than 40, a colour as "#rgb" of 0 to 9, a picture's
// name.
static std::string Describe(const RichText& text)
{
    std::string told;
    TextStyle last;
    for (size_t i = 0; i < text.letters.size(); ++i) {
        const TextStyle& style = text.styles[i];
        // The first letter is compared with a default TextStyle. The tests therefore parse with
        // size 40, at which plain text starts without a bracket, and "[]" means back to plain.
        if (style != last) {
            told += "[";
            if (style.isBold) told += "b";
            if (style.isItalic) told += "i";
            if (style.size != 40) told += std::to_string(int(style.size));
            // Scales 0 to 1 onto one digit each: #ff0000 gives "900" and lime gives "090". A style
            // without a colour adds no digits.
            if (const auto& c = style.color)
                for (const float part : {c->r, c->g, c->b}) told += std::to_string(int(part * 9));
            if (style.sprite >= 0) told += text.sprites[style.sprite];
            if (style.link >= 0) told += text.links[style.link];
            told += "]";
        }
        last = style;
        told += text.letters[i] == RichText::spriteLetter ? "*" : EncodeUtf8({&text.letters[i], 1});
    }
    return told;
}

TEST_CASE("Tags become styles, all else stays in the text")
{
    // Tags need not be nested: in "closed in" </b> ends the bold while size 9 goes on. A closing
    // tag without its opening, an unknown name or a value that cannot be used stays as visible
    // text, and so does the first "<" of "<<b>>". A carriage return and other control letters
    // vanish, and a tab becomes a space.
    const struct {
        std::string source, expected;
    } cases[]{
        {"plain", "plain"},
        {"", ""},
        {"a<b>b<i>c</i></b>d", "a[b]b[bi]c[]d"},
        {"<color=#ff0000>r<color=lime>g</color>r</color>.", "[900]r[090]g[900]r[]."},
        {"<size=32>a</size>b", "[32]a[]b"},
        {"Take <sprite=coin> 5", "Take [coin]*[] 5"},
        {"Our <link=TOS>terms</link> and <link=>none</link>", "Our [048TOS]terms[] and <link=>none</link>"},
        {"closed in <b>another <size=9>order</b>,</size> too", "closed in [b]another [b9]order[9],[] too"},
        {"never <b>closed", "never [b]closed"},
        {"</b>never opened</size>", "</b>never opened</size>"},
        {"<unknown>1 < 2 > 1</unknown>", "<unknown>1 < 2 > 1</unknown>"},
        {"a < b <b>c</b>", "a < b [b]c"},
        {"<<b>>", "<[b]>"},
        {"<", "<"},
        {"<>", "<>"},
        {"<b", "<b"},
        {"<sprite=>", "<sprite=>"},
        {"<color=#12345>", "<color=#12345>"},
        {"<color=#12345z>", "<color=#12345z>"},
        {"<color=nocolour>", "<color=nocolour>"},
        {"<size=-5><size=nan><size=1e30><size=><size=5x>", "<size=-5><size=nan><size=1e30><size=><size=5x>"},
        {"tab\tand\r\nline\x01", "tab and\nline"},
    };
    for (const auto& [source, expected] : cases) CHECK(Describe(ParseRichText(source, 40)) == expected);
}

TEST_CASE("Broken UTF-8 shows its place and harms nothing around it")
{
    // In these cases every byte that fits nowhere gives one U+FFFD, so the three bytes of half a
    // pair give three. A tag right after a cut letter is still read.
    const struct {
        std::string source;
        std::u32string expected;
    } cases[]{
        {"é漢😀", U"é漢😀"},
        {"a\xc3", U"a\uFFFD"},                              // Cut off.
        {"\xc3<b>x", U"\uFFFDx"},                           // Cut off by a tag.
        {"\xff\x80z", U"\uFFFD\uFFFDz"},                    // Never a start.
        {"\xc0\xaf", U"\uFFFD\uFFFD"},                      // A longer form of "/".
        {"\xed\xa0\x80", U"\uFFFD\uFFFD\uFFFD"},            // Half of a UTF-16 pair.
        {"\xf4\x90\x80\x80", U"\uFFFD\uFFFD\uFFFD\uFFFD"},  // Beyond the last letter.
    };
    for (const auto& [source, expected] : cases) {
        const RichText text = ParseRichText(source, 40);
        CHECK(text.letters == expected);
        // Styles are looked up by the letter's index, so both lists must stay equally long.
        CHECK(text.styles.size() == text.letters.size());
    }
    // One letter each of one, two, three and four bytes.
    CHECK(EncodeUtf8(U"aé漢😀") == "aé漢😀");
}

TEST_CASE("A long hostile text is read in a moment")
{
    std::string source;
    // 200,000 tags are open at the end, and each of the million "<" might begin another. Searching
    // the rest of the text for every one would take some 500 billion steps, and the test would
    // seem to hang.
    for (int i = 0; i < 100'000; ++i) source += "<b><size=1>";
    source += std::string(1'000'000, '<');
    CHECK(ParseRichText(source, 40).letters.size() == 1'000'000);
}
