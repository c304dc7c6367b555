// Puts the letters of a text in their places: order of reading, joined letters, lines. Works without a window.
#pragma once
#include <cstdint>
#include <vector>

#include "engine/data/Vector.h"
#include "engine/text/RichText.h"

namespace quillow {

class Font;
class FontSet;

enum class TextAlign { Left, Center, Right };

struct TextFormat {
    float width = 0;  // Lines are wrapped to it; 0: only where the text says so.
    TextAlign align = TextAlign::Center;
    const Font* font = nullptr;  // Comes before all others where it has the letter.
};

struct PlacedGlyph {
    const Font* font = nullptr;  // None: a box for a missing letter, or a picture when the letter's style has one.
    uint32_t glyph = 0;
    size_t letter = 0;  // Its place in the text.
    Vector2 pen;        // Where the letter starts on its base line.
};

struct TextLine {
    size_t start = 0, end = 0;  // The letters it shows; spaces at its end are left out.
    float width = 0;
    float height = 0;
};

// The part of a link that stands in one line, from its underline up.
struct LinkArea {
    size_t letter = 0;  // One of it.
    Rectangle area;
};

// Lines stand to the right of x = 0, around it or to the left of it, by their alignment; y = 0 is the middle of all.
// A line's middle is that of its capital letters.
struct TextLayout {
    std::vector<PlacedGlyph> glyphs;
    std::vector<TextLine> lines;  // From the top.
    std::vector<LinkArea> links;
    Vector2 size;
    bool hasCutWords = false;  // A word was too long for a line of its own.
};

// Where a picture of that size stands in a line, seen from the pen, in parts of the letter size.
Rectangle SpritePlace(Vector2 spriteSize);

TextLayout LayOutText(const RichText& text, const TextFormat& format, FontSet& fonts);

}  // namespace quillow
