// One font file: which letters it has, how they join in a line, and their pictures.
#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Vector.h"

struct FT_FaceRec_;
struct hb_font_t;

namespace quillow {

// Lengths of fonts are parts of the letter size.
struct ShapedGlyph {
    uint32_t glyph = 0;  // Its number in the font; 0: the font lacks the letter.
    size_t letter = 0;   // The first of the letters that it draws.
    Vector2 offset{};
    float advance = 0;
};

// The distance field of a letter; empty for a space.
struct GlyphPicture {
    static constexpr int pixelsPerSize = 64;
    static constexpr int spread = 14;  // Pixels around the outline in which distances are known.

    // The values at which the shader finds an outline that is this much thicker, and how soft it is there.
    static constexpr float EdgeFor(float grow) { return std::max(0.5f - ValuesAcross(grow), 0.03f); }
    static constexpr float SoftnessFor(float softness) { return ValuesAcross(softness); }

    int width = 0, height = 0;
    std::vector<uint8_t> pixels;  // From the top left.
    Vector2 corner;               // Its lower left corner, seen from the pen.

private:
    static constexpr float ValuesAcross(float length) { return length * pixelsPerSize / spread / 2; }
};

class Font {
public:
    // None, with a log line, when the file is damaged. Letters that are small beside those of other fonts are scaled.
    static std::unique_ptr<Font> Open(const std::string& name, std::string file, float scale = 1);
    ~Font();
    Font(const Font&) = delete;

    const std::string& Name() const { return name; }
    bool Has(char32_t letter) const;

    // The glyphs of the letters from `start` to `end`, from left to right. Letters around them decide how they join.
    std::vector<ShapedGlyph> Shape(std::u32string_view text, size_t start, size_t end, bool isRightToLeft) const;
    GlyphPicture Draw(uint32_t glyph) const;

private:
    Font(std::string name, std::string file, float scale);

    std::string name, file;  // Both libraries below read from the file's bytes.
    FT_FaceRec_* face = nullptr;
    hb_font_t* shaper = nullptr;
    float unitsPerSize = 1;
};

// Stands for letters that no font has.
GlyphPicture DrawMissingGlyph();

}  // namespace quillow
