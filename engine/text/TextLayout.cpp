#include "engine/text/TextLayout.h"

#include <fribidi.h>
#include <hb.h>

#include <algorithm>

#include "engine/text/FontSet.h"
#include "engine/text/LineBreaks.h"

namespace quillow {

static constexpr float capitalMiddle = 0.365f;  // Above the base line, as all lengths here in parts of the letter size.
static constexpr float missingAdvance = 0.72f;
static constexpr float spriteAdvance = 1.1f;
static constexpr float balance = 0.01f;  // Of the width: how exactly centred lines share a text.
static constexpr float underline = -0.16f, linkTop = 0.9f;

namespace {

// Neighbouring letters that are shaped together.
struct TextRun {
    size_t start, end;
    const Font* font;
    float size;
    FriBidiLevel level;  // Odd from right to left.
    std::vector<ShapedGlyph> glyphs;
};

// The letters between two line breaks of the text, shaped as one long line and then wrapped.
class Paragraph {
public:
    Paragraph(const RichText& text, size_t start, size_t end, const TextFormat& format, FontSet& fonts)
        : text(text),
          start(start),
          letters(std::u32string_view(text.letters).substr(start, end - start)),
          format(format),
          lineHeight(fonts.LineHeight())
    {
        FindLevels(fonts.IsReadFromRight());
        FindRuns(fonts);
        for (TextRun& run : runs) Shape(run);
    }

    void AddLines(TextLayout& layout) const
    {
        std::vector<bool> breaks = FindLineBreaks(letters);
        KeepPhrases(breaks);
        const float width = format.align == TextAlign::Center ? Balance(breaks) : format.width;
        size_t lineStart = 0;
        do {
            const size_t lineEnd = FindLineEnd(lineStart, breaks, width);
            if (lineEnd < letters.size() && !breaks[lineEnd - 1]) layout.hasCutWords = true;
            AddLine(lineStart, lineEnd, layout);
            lineStart = lineEnd;
        } while (lineStart < letters.size());
    }

private:
    const TextStyle& StyleOf(size_t letter) const { return text.styles[start + letter]; }

    // In a language that is read from the right, a line with a word of it runs from there even if another word is
    // first.
    void FindLevels(bool isReadFromRight)
    {
        if (letters.empty()) return;
        const auto count = FriBidiStrIndex(letters.size());
        const std::vector<FriBidiChar> characters(letters.begin(), letters.end());
        std::vector<FriBidiCharType> types(count);
        std::vector<FriBidiBracketType> brackets(count);
        levels.resize(count);
        fribidi_get_bidi_types(characters.data(), count, types.data());
        fribidi_get_bracket_types(characters.data(), count, types.data(), brackets.data());
        const bool hasSuchWord = std::ranges::any_of(
            types, [](FriBidiCharType type) { return FRIBIDI_IS_STRONG(type) && FRIBIDI_IS_RTL(type); });
        FriBidiParType direction = isReadFromRight && hasSuchWord ? FRIBIDI_PAR_RTL : FRIBIDI_PAR_ON;
        if (!fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), count, &direction, levels.data()))
            std::ranges::fill(levels, FriBidiLevel(0));
    }

    // Marks, spaces and joiners come from the font of the letter before them.
    static bool FollowsFont(char32_t letter)
    {
        const auto kind = hb_unicode_general_category(hb_unicode_funcs_get_default(), letter);
        return kind == HB_UNICODE_GENERAL_CATEGORY_NON_SPACING_MARK || kind == HB_UNICODE_GENERAL_CATEGORY_FORMAT ||
               kind == HB_UNICODE_GENERAL_CATEGORY_ENCLOSING_MARK || IsSpace(letter);
    }

    static hb_script_t ScriptOf(char32_t letter, hb_script_t before)
    {
        const hb_script_t script = hb_unicode_script(hb_unicode_funcs_get_default(), letter);
        return script == HB_SCRIPT_COMMON || script == HB_SCRIPT_INHERITED ? before : script;
    }

    void FindRuns(FontSet& fonts)
    {
        hb_script_t script = HB_SCRIPT_COMMON;
        for (size_t i = 0; i < letters.size(); ++i) {
            const TextStyle& style = StyleOf(i);
            const bool isSprite = style.sprite >= 0;
            const bool follows = !runs.empty() && runs.back().font && FollowsFont(letters[i]);
            const Font* font = isSprite ? nullptr : follows ? runs.back().font : fonts.FontFor(letters[i], format.font);
            const hb_script_t nextScript = ScriptOf(letters[i], script);
            const bool isSame = !runs.empty() && runs.back().font == font && runs.back().size == style.size &&
                                runs.back().level == levels[i] && (nextScript == script || script == HB_SCRIPT_COMMON);
            if (!isSame) runs.push_back({i, i, font, style.size, levels[i], {}});
            runs.back().end = i + 1;
            script = nextScript;
        }
    }

    void Shape(TextRun& run)
    {
        if (run.font)
            run.glyphs = run.font->Shape(letters, run.start, run.end, run.level % 2);
        else
            for (size_t i = run.start; i < run.end; ++i) run.glyphs.push_back({.letter = i});
        if (!run.font && run.level % 2) std::reverse(run.glyphs.begin(), run.glyphs.end());
        advances.resize(letters.size());
        for (ShapedGlyph& glyph : run.glyphs) {
            if (StyleOf(glyph.letter).sprite >= 0)
                glyph.advance = spriteAdvance;
            else if (glyph.glyph == 0)
                glyph.advance = missingAdvance;
            advances[glyph.letter] += glyph.advance * run.size;
        }
    }

    // Lines end between phrases where that takes no more of them, else at least between words: Japanese and Thai may
    // break elsewhere, but read better so. A number stays with its words.
    void KeepPhrases(std::vector<bool>& breaks) const
    {
        const size_t count = CountLines(breaks, format.width);
        if (count <= 1) return;
        const auto isAny = [this](size_t i, char32_t first, char32_t last) {
            return i < letters.size() && letters[i] >= first && letters[i] <= last;
        };
        const auto isDigit = [&](size_t i) { return isAny(i, '0', '9'); };
        const auto isKatakana = [&](size_t i) { return isAny(i, 0x30a1, 0x30ff); };
        const auto isHiragana = [&](size_t i) { return isAny(i, 0x3041, 0x309f); };
        // Without spaces, a phrase ends with a sign or a particle: before the next letter that is no hiragana.
        const auto endsPhrase = [&](size_t i) {
            return IsSpace(letters[i]) ||
                   std::u32string_view(U"、。，！？を").find(letters[i]) != std::u32string_view::npos ||
                   (isHiragana(i) && !isHiragana(i + 1));
        };
        std::vector<bool> phrases = breaks, words = breaks;
        for (size_t i = 0; i < letters.size(); ++i) {
            const bool isSpace = IsSpace(letters[i]);
            const bool endsNumber = isDigit(isSpace ? i - 1 : i);
            if (endsNumber || (isKatakana(i) && isKatakana(i + 1))) words[i] = false;
            if (!endsPhrase(i) || endsNumber || isDigit(i + 1)) phrases[i] = false;
        }
        for (auto* better : {&phrases, &words})
            if (CountLines(*better, format.width) == count) return void(breaks = std::move(*better));
    }

    // Centred lines are about as long as each other, so that no lonely word stands below. Returns how wide they may be.
    float Balance(const std::vector<bool>& breaks) const
    {
        const size_t count = CountLines(breaks, format.width);
        if (count <= 1) return format.width;
        float tooNarrow = 0, width = format.width;
        while (width - tooNarrow > format.width * balance) {
            const float middle = (tooNarrow + width) / 2;
            (CountLines(breaks, middle) == count ? width : tooNarrow) = middle;
        }
        return width;
    }

    // 0: a word would be cut.
    size_t CountLines(const std::vector<bool>& breaks, float width) const
    {
        size_t count = 0;
        for (size_t lineStart = 0; lineStart < letters.size(); ++count) {
            lineStart = FindLineEnd(lineStart, breaks, width);
            if (lineStart < letters.size() && !breaks[lineStart - 1]) return 0;
        }
        return count;
    }

    // A word that is too long for a line of its own is cut between letters.
    size_t FindLineEnd(size_t lineStart, const std::vector<bool>& breaks, float lineWidth) const
    {
        if (lineWidth <= 0) return letters.size();
        const float limit = lineWidth * 1.0001f;  // A text fits the width that was measured for it.
        float width = 0;
        size_t lastBreak = lineStart;
        for (size_t i = lineStart; i < letters.size(); ++i) {
            width += advances[i];
            const bool startsGlyph = advances[i] > 0;
            if (width > limit && startsGlyph && !IsSpace(letters[i]) && i > lineStart)
                return lastBreak > lineStart ? lastBreak : i;
            if (breaks[i]) lastBreak = i + 1;
        }
        return letters.size();
    }

    void AddLine(size_t lineStart, size_t lineEnd, TextLayout& layout) const
    {
        TextLine line{.start = start + lineStart};
        while (lineEnd > lineStart && IsSpace(letters[lineEnd - 1])) --lineEnd;
        line.end = start + lineEnd;
        float largest = 0;
        for (size_t i = lineStart; i < lineEnd; ++i) {
            line.width += advances[i];
            largest = std::max(largest, StyleOf(i).size);
        }
        if (largest == 0 && !text.styles.empty())
            largest = text.styles[std::min(line.start, text.styles.size() - 1)].size;
        line.height = largest * lineHeight;

        float x = format.align == TextAlign::Left ? 0 : -line.width * (format.align == TextAlign::Right ? 1 : 0.5f);
        const float baseLine = -layout.size.y - line.height / 2 - largest * capitalMiddle;
        const size_t firstLink = layout.links.size();
        for (const TextRun* run : RunsFromLeft(lineStart, lineEnd))
            for (const ShapedGlyph& glyph : run->glyphs) {
                if (glyph.letter < lineStart || glyph.letter >= lineEnd) continue;
                const Vector2 pen = Vector2{x, baseLine} + glyph.offset * run->size;
                layout.glyphs.push_back({glyph.glyph ? run->font : nullptr, glyph.glyph, start + glyph.letter, pen});
                const float end = x + glyph.advance * run->size;
                if (const int link = StyleOf(glyph.letter).link; link >= 0) {
                    const bool goesOn = layout.links.size() > firstLink &&
                                        text.styles[layout.links.back().letter].link == link &&
                                        layout.links.back().area.max.x == x;
                    if (!goesOn)
                        layout.links.push_back(
                            {start + glyph.letter,
                             {{x, baseLine + underline * run->size}, {x, baseLine + linkTop * run->size}}});
                    layout.links.back().area.max.x = end;
                }
                x = end;
            }
        layout.size = {std::max(layout.size.x, line.width), layout.size.y + line.height};
        layout.lines.push_back(line);
    }

    // Reading order becomes order from the left: from the deepest level up, neighbours of that level or deeper turn
    // around.
    std::vector<const TextRun*> RunsFromLeft(size_t lineStart, size_t lineEnd) const
    {
        std::vector<const TextRun*> ordered;
        int deepest = 0;
        for (const TextRun& run : runs)
            if (run.start < lineEnd && run.end > lineStart) {
                ordered.push_back(&run);
                deepest = std::max<int>(deepest, run.level);
            }
        for (int level = deepest; level > 0; --level) {
            const auto isDeep = [level](const TextRun* run) { return run->level >= level; };
            for (auto from = ordered.begin(); from != ordered.end();) {
                from = std::find_if(from, ordered.end(), isDeep);
                const auto to = std::find_if_not(from, ordered.end(), isDeep);
                std::reverse(from, to);
                from = to;
            }
        }
        return ordered;
    }

    const RichText& text;
    const size_t start;  // Of the paragraph in the text; all places below count from here.
    const std::u32string_view letters;
    const TextFormat& format;
    const float lineHeight;
    std::vector<FriBidiLevel> levels;
    std::vector<TextRun> runs;
    std::vector<float> advances;  // The first letter of a joined group has the width of all.
};

}  // namespace

Rectangle SpritePlace(Vector2 spriteSize)
{
    const float longest = std::max({spriteSize.x, spriteSize.y, 1e-6f});
    const Vector2 half = spriteSize * (spriteAdvance / 2 / longest), middle{spriteAdvance / 2, capitalMiddle};
    return {middle - half, middle + half};
}

TextLayout LayOutText(const RichText& text, const TextFormat& format, FontSet& fonts)
{
    TextLayout layout;
    for (size_t start = 0; start <= text.letters.size();) {
        const size_t end = std::min(text.letters.find(U'\n', start), text.letters.size());
        Paragraph(text, start, end, format, fonts).AddLines(layout);
        start = end + 1;
    }
    const float half = layout.size.y / 2;
    for (PlacedGlyph& glyph : layout.glyphs) glyph.pen.y += half;
    for (LinkArea& link : layout.links) {
        link.area.min.y += half;
        link.area.max.y += half;
    }
    return layout;
}

}  // namespace quillow
