// Text with tags, "Make <color=#ffd700>25</color> <b>Rockets</b> <sprite=rocket>!", as letters with a style for each.
#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Vector.h"

namespace quillow {

struct TextStyle {
    std::optional<Color> color;  // None: that of the label.
    float size = 40;
    bool isBold = false, isItalic = false;
    int sprite = -1;  // Index of the picture that is drawn in place of the letter.
    int link = -1;    // Index of the link that the letter is part of.
    bool operator==(const TextStyle&) const = default;
};

struct RichText {
    static constexpr char32_t spriteLetter = U'\uFFFC';

    std::u32string letters;         // Without tags.
    std::vector<TextStyle> styles;  // One for each letter.
    std::vector<std::string> sprites;
    std::vector<std::string> links;
};

// Tags are <color=#rrggbb> (or #rrggbbaa, or a name), <size=32>, <b>, <i>, <sprite=name> and <link=name>. What is no
// such tag, or closes none, stays in the text as it is.
RichText ParseRichText(std::string_view source, float size);
RichText PlainText(std::string_view source, float size);  // Tags are letters like all others.

}  // namespace quillow
