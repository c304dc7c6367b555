/*
 * Keeps one entry for each pair of font and glyph, so that each is drawn and copied into a page
 * only once. For a new pair, Find gets the picture and Add asks FindRoom for a place, which leaves
 * `left` and `top` at the spot to fill. Add then copies the rows, reports them as changed and
 * moves `left` on.
 */
#include "engine/text/GlyphAtlas.h"

#include "engine/text/Font.h"

namespace quillow {

GlyphAtlas& GlyphAtlas::Shared()
{
    static GlyphAtlas shared;
    return shared;
}

const AtlasGlyph& GlyphAtlas::Find(const Font* font, uint32_t glyph)
{
    const auto [found, isNew] = glyphs.try_emplace({font, glyph});
    if (isNew) found->second = Add(font ? font->Draw(glyph) : DrawMissingGlyph());
    return found->second;
}

AtlasGlyph GlyphAtlas::Add(const GlyphPicture& picture)
{
    if (picture.pixels.empty()) return {};
    FindRoom(picture.width, picture.height);
    Texture& page = *pages.back();
    for (int row = 0; row < picture.height; ++row)
        std::copy_n(&picture.pixels[size_t(row) * picture.width], picture.width,
                    &page.Bytes()[size_t(top + row) * pageWidth + left]);
    page.ChangedRows(top, top + picture.height);

    constexpr Vector2 part{1.0f / pageWidth, 1.0f / pageHeight};
    const Vector2 corner{float(left), float(top)}, size{float(picture.width), float(picture.height)};
    left += picture.width;
    return {.texture = &page,
            .place = {picture.corner, picture.corner + size * (1.0f / GlyphPicture::pixelsPerSize)},
            .uvMin = corner * part,
            .uvMax = (corner + size) * part};
}

void GlyphAtlas::FindRoom(int width, int height)
{
    // At 1000, a picture 62 wide would end at 1062, past 1024, so it opens a new row below the
    // tallest of this one. The height is checked after that, against the new `top`.
    if (left + width > pageWidth) {
        top += rowHeight;
        left = rowHeight = 0;
    }
    if (pages.empty() || top + height > pageHeight) {
        pages.push_back(std::make_unique<Texture>(pageWidth, pageHeight, Texture::Format::Alpha));
        left = top = rowHeight = 0;
    }
    rowHeight = std::max(rowHeight, height);
}

}  // namespace quillow
