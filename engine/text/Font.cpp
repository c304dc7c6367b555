/*
 * Reads one font file with two libraries: HarfBuzz turns letters into glyph numbers and places,
 * and FreeType draws a glyph by its number. Both work on the same bytes, kept in `file`, which
 * must stay unchanged as long as they are open. Open hands out a font only when the sums in the
 * file agree and FreeType could open it. Shape divides font units by `unitsPerSize` and
 * PictureFrom divides pixels by `pixelsPerSize`, so that places and pictures meet in parts of the
 * letter size.
 */
#include "engine/text/Font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include <hb-ot.h>

#include "engine/data/Log.h"
#include "engine/text/DistanceField.h"
#include "engine/text/GlyphAtlas.h"

namespace quillow {

// Never closed: fonts live as long as the program.
static FT_Library Library()
{
    static const FT_Library library = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    return library;
}

static GlyphPicture PictureFrom(const uint8_t* coverage, int width, int height, int pitch, int left, int top)
{
    constexpr int spread = GlyphPicture::spread;
    // Bitmaps begin with their top row, but places count upwards from the baseline, so the lower
    // edge is `top - height`. The margin moves the corner further out: the box for missing letters
    // gets (5 - 14, 46 - 46 - 14), which is (-9, -14) pixels.
    const Vector2 corner{float(left - spread), float(top - height - spread)};
    return {.width = width + 2 * spread,
            .height = height + 2 * spread,
            .pixels = DistanceField(coverage, width, height, pitch, spread),
            .corner = corner * (1.f / GlyphPicture::pixelsPerSize)};
}

// Four bytes, the highest first; those beyond the end of the file count as 0.
static uint32_t ReadNumber(const std::string& file, size_t start)
{
    uint32_t number = 0;
    for (size_t i = start; i < start + 4; ++i) number = number << 8 | (i < file.size() ? uint8_t(file[i]) : 0);
    return number;
}

// Fonts list their tables with a sum for each. The libraries don't look at it, and draw nothing from a broken file.
static bool IsWhole(const std::string& file)
{
    const size_t tableCount = ReadNumber(file, 4) >> 16;
    for (size_t entry = 12; entry < 12 + 16 * tableCount; entry += 16) {
        // Ends the loop early when a short or broken file claims more tables than it can hold.
        if (entry + 16 > file.size()) return false;
        const size_t start = ReadNumber(file, entry + 8), end = start + ReadNumber(file, entry + 12);
        if (end > file.size()) return false;
        if (file.compare(entry, 4, "head") == 0) continue;  // Holds a sum over the whole file, and is left out of it.
        uint32_t sum = 0;
        // A table whose length is no multiple of four is summed with the bytes behind it: 10 bytes
        // take three steps, the last reaching two bytes past the table. The sum wraps at 32 bits.
        for (size_t at = start; at < end; at += 4) sum += ReadNumber(file, at);
        if (sum != ReadNumber(file, entry + 4)) return false;
    }
    return tableCount > 0;
}

std::unique_ptr<Font> Font::Open(const std::string& name, std::string file, float scale)
{
    // Has to be found out before the next line moves the bytes away.
    const bool isWhole = IsWhole(file);
    std::unique_ptr<Font> font(new Font(name, std::move(file), scale));
    if (isWhole && font->face && font->unitsPerSize > 0) return font;
    LogError("Font " + name + " is damaged; the next font takes over");
    return nullptr;
}

Font::Font(std::string fontName, std::string bytes, float scale) : name(std::move(fontName)), file(std::move(bytes))
{
    if (FT_New_Memory_Face(Library(), reinterpret_cast<const FT_Byte*>(file.data()), FT_Long(file.size()), 0, &face))
        return;
    constexpr int unitsPerPixel = 64;
    FT_Set_Char_Size(face, 0, FT_F26Dot6(GlyphPicture::pixelsPerSize * unitsPerPixel * scale), 0, 0);
    // Matches the scaled size of the pictures: 1000 units at scale 1.25 leave 800 per size, so an
    // advance of 600 units becomes 0.75.
    unitsPerSize = float(face->units_per_EM) / scale;

    hb_blob_t* blob = hb_blob_create(file.data(), unsigned(file.size()), HB_MEMORY_MODE_READONLY, nullptr, nullptr);
    hb_face_t* shapes = hb_face_create(blob, 0);
    shaper = hb_font_create(shapes);
    // The shaper holds its own reference to the face, and the face one to the blob; these calls
    // only give up ours.
    hb_face_destroy(shapes);
    hb_blob_destroy(blob);
}

Font::~Font()
{
    hb_font_destroy(shaper);
    if (face) FT_Done_Face(face);
}

bool Font::Has(char32_t letter) const
{
    hb_codepoint_t glyph;
    return hb_font_get_nominal_glyph(shaper, letter, &glyph);
}

std::vector<ShapedGlyph> Font::Shape(std::u32string_view text, size_t start, size_t end, bool isRightToLeft) const
{
    // One buffer serves all fonts, so two threads must not shape at the same time.
    static const std::unique_ptr<hb_buffer_t, void (*)(hb_buffer_t*)> reused(hb_buffer_create(), hb_buffer_destroy);
    hb_buffer_t* buffer = reused.get();
    hb_buffer_clear_contents(buffer);
    // Gets the whole text and a range in it, so that the neighbours are known. Clusters therefore
    // count from the beginning of the text, not from `start`.
    hb_buffer_add_codepoints(buffer, reinterpret_cast<const hb_codepoint_t*>(text.data()), int(text.size()),
                             unsigned(start), int(end - start));
    hb_buffer_guess_segment_properties(buffer);
    hb_buffer_set_direction(buffer, isRightToLeft ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
    hb_shape(shaper, buffer, nullptr, 0);

    unsigned count = 0;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
    std::vector<ShapedGlyph> glyphs(count);
    for (unsigned i = 0; i < count; ++i) {
        const Vector2 offset{float(places[i].x_offset), float(places[i].y_offset)};
        glyphs[i] = {infos[i].codepoint, infos[i].cluster, offset * (1 / unitsPerSize),
                     float(places[i].x_advance) / unitsPerSize};
    }
    return glyphs;
}

GlyphPicture Font::Draw(uint32_t glyph) const
{
    // With its margin the picture must still fit across an atlas page: 1024 - 2 * 14 leaves 996
    // pixels.
    constexpr unsigned longestSide = GlyphAtlas::pageWidth - 2 * GlyphPicture::spread;
    const bool isDamaged = FT_Load_Glyph(face, glyph, FT_LOAD_RENDER | FT_LOAD_NO_HINTING);
    const FT_GlyphSlot slot = face->glyph;
    const FT_Bitmap& drawn = slot->bitmap;
    if (isDamaged || std::max(drawn.width, drawn.rows) > longestSide) {
        LogError("Font " + name + " has a letter that is " + (isDamaged ? "damaged" : "too large") + ", number " +
                 std::to_string(glyph));
        return DrawMissingGlyph();
    }
    if (drawn.width == 0 || drawn.pixel_mode != FT_PIXEL_MODE_GRAY) return {};
    return PictureFrom(drawn.buffer, int(drawn.width), int(drawn.rows), drawn.pitch, slot->bitmap_left,
                       slot->bitmap_top);
}

GlyphPicture DrawMissingGlyph()
{
    constexpr int width = 34, height = 46, line = 6, left = 5;
    std::vector<uint8_t> box(width * height, 255);
    // Clears 22 by 34 pixels in the middle, which leaves a frame six pixels thick.
    for (int y = line; y < height - line; ++y)
        for (int x = line; x < width - line; ++x) box[y * width + x] = 0;
    return PictureFrom(box.data(), width, height, width, left, height);
}

}  // namespace quillow
