// Pictures of letters, drawn when first asked for and packed into textures.
#pragma once
#include <cstdint>
#include <map>
#include <memory>
#include <vector>

#include "engine/data/Vector.h"
#include "engine/draw/Texture.h"

namespace quillow {

class Font;
struct GlyphPicture;

struct AtlasGlyph {
    const Texture* texture = nullptr;  // None for a space.
    Rectangle place;                   // Seen from the pen, in parts of the letter size.
    Vector2 uvMin, uvMax;              // Upper left and lower right corner.
};

class GlyphAtlas {
public:
    // Pixels. Letters of one text on two pages would take a draw call for each change between them.
    static constexpr int pageWidth = 1024, pageHeight = 2048;

    static GlyphAtlas& Shared();

    // Without a font: the box that stands for a missing letter. The answer holds as long as the atlas.
    const AtlasGlyph& Find(const Font* font, uint32_t glyph);
    const std::vector<std::unique_ptr<Texture>>& Pages() const { return pages; }

private:
    AtlasGlyph Add(const GlyphPicture& picture);
    void FindRoom(int width, int height);

    std::map<std::pair<const Font*, uint32_t>, AtlasGlyph> glyphs;
    std::vector<std::unique_ptr<Texture>> pages;
    // Room on the last page: letters stand in rows, in the order of their coming.
    int left = 0, top = 0, rowHeight = 0;
};

}  // namespace quillow
