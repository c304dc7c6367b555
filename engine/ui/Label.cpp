/*
 * Turns a text with tags into a layout and then into textured rectangles on a canvas. GetLayout
 * lies under measuring, fitting, link search and drawing: it lays the text out again only when
 * something that moves letters has changed, and marks the pieces stale. Prepare then builds the
 * pieces around the layout's point (0, 0), and Draw moves them by Edge and the object's transform.
 * So a new color, material, vertical alignment or position costs no new layout.
 */
#include "engine/ui/Label.h"

#include "engine/data/EnumName.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Node.h"
#include "engine/text/FontSet.h"
#include "engine/text/GlyphAtlas.h"

namespace quillow {

// Parts of the letter size.
static constexpr float boldGrowth = 0.02f;
// Sideways shift for each unit of height above the pen: a point 0.5 up moves 0.1 to the right, one
// below the pen to the left.
static constexpr float italicSlant = 0.2f;
static constexpr float underlineHeight = 0.05f;
static constexpr float fingerReach = 0.3f;  // Around a link.

static constexpr int leastPercent = 75, shrinkStep = 5;  // Of a text that is too large for its rectangle.

static const Registered<Label> registered("Label");

std::span<const ChoiceName> NamesOf(TextAlign)
{
    return ChoicesOf<TextAlign>();
}

std::span<const ChoiceName> NamesOf(VerticalAlign)
{
    return ChoicesOf<VerticalAlign>();
}

void Label::Describe(Fields& fields)
{
    Drawable::Describe(fields);
    fields("text", text);
    fields("hasTags", hasTags);
    fields("size", size);
    fields("align", align);
    fields("verticalAlign", verticalAlign);
    fields("wraps", wraps);
    fields("shrinks", shrinks);
    fields("font", font);
    fields("material", material);
}

// Whatever comes to affect where the letters stand must join both this tuple and `source`, or a
// stale layout is returned.
const TextLayout& Label::GetLayout() const
{
    const RectTransform* rect = GetNode().Rect();
    const Vector2 availableNow = rect ? rect->Size() : Vector2();
    const int fontsVersion = FontSet::Shared().Version();
    const auto now = std::tie(text, font, size, availableNow, hasTags, wraps, shrinks, align, fontsVersion);
    if (source == now) return layout;

    // Must be stored before the loop below, because Fits calls GetLayout again and has to return
    // at the comparison above instead of starting over.
    source = now;
    available = availableNow;
    layout = {};  // Stays so when a font fails.
    arePiecesStale = true;
    layout = LayOut(size);
    // Taken before any shrinking, so that the wish for height does not depend on the size the text
    // ends up with.
    naturalHeight = layout.size.y;
    // Size 40 is tried as 38, 36, 34, 32 and 30, until one fits. If none does, the last stays and
    // the text stands out of its rectangle.
    for (int percent = 100 - shrinkStep; shrinks && !Fits() && percent >= leastPercent; percent -= shrinkStep)
        layout = LayOut(size * float(percent) / 100);
    return layout;
}

// Also replaces `letters`, whose styles the glyphs and links of the layout refer to by index, so
// the two have to come from the same call.
TextLayout Label::LayOut(float letterSize) const
{
    FontSet& fonts = FontSet::Shared();
    letters = hasTags ? ParseRichText(text, letterSize) : PlainText(text, letterSize);
    TextFormat format{.align = align, .font = fonts.GetFont(font)};
    // First without a width, which gives the natural width. A second pass is needed only when that
    // line is wider than the rectangle.
    TextLayout line = LayOutText(letters, format, fonts);
    // Shrunken tries must not overwrite the width in full size.
    if (letterSize == size) naturalWidth = line.size.x;
    if (!wraps || available.x <= 0 || line.size.x <= available.x) return line;
    format.width = available.x;
    return LayOutText(letters, format, fonts);
}

// A single line may be higher than its rectangle: only marks and gaps stand out.
bool Label::Fits() const
{
    GetLayout();
    // The slack keeps rounding from wrapping or shrinking a text: at a width of 200 it may measure
    // 200.02.
    const Vector2 limit = available * 1.0001f;  // A text fits the room that was measured for it.
    const bool isTooWide = limit.x > 0 && (layout.size.x > limit.x || layout.hasCutWords);
    const bool isTooHigh = limit.y > 0 && layout.size.y > limit.y && layout.lines.size() > 1;
    return !isTooWide && !isTooHigh;
}

// The height is that of the text wrapped at the present width, so it is right only once the width
// has been set. Minimum and flexible stay at -1, no wish.
LengthWish Label::Wish(Axis axis) const
{
    GetLayout();
    return {.preferred = axis == Axis::Horizontal ? naturalWidth : naturalHeight};
}

// The layout counts its height from the middle, hence the half. With a top at 50 and a text 40
// high, the point stands at 30 and the text reaches from 10 to 50.
Vector2 Label::Edge() const
{
    const Vector2 room = GetLayout().size * 0.5f;
    const Rectangle area = GetNode().Rect() ? GetNode().Rect()->Rect() : Rectangle{};
    Vector2 edge = area.Center();
    if (align == TextAlign::Left) edge.x = area.min.x;
    if (align == TextAlign::Right) edge.x = area.max.x;
    if (verticalAlign == VerticalAlign::Top) edge.y = area.max.y - room.y;
    if (verticalAlign == VerticalAlign::Bottom) edge.y = area.min.y + room.y;
    return edge;
}

void Label::Prepare()
{
    GetLayout();
    if (!arePiecesStale) return;
    pieces.clear();
    sprites.clear();
    // Before the pieces, since AddPiece looks them up by the number in the style.
    for (const std::string& name : letters.sprites) sprites.push_back(Sprites::Get(name));
    for (const PlacedGlyph& glyph : layout.glyphs) AddPiece(glyph);
    arePiecesStale = false;
}

void Label::AddPiece(const PlacedGlyph& glyph)
{
    const TextStyle& style = letters.styles[glyph.letter];
    AtlasGlyph picture;
    if (style.sprite >= 0) {
        const Sprite& sprite = *sprites[style.sprite];
        picture = {sprite.texture.get(), SpritePlace(sprite.size), sprite.uvMin, sprite.uvMax};
    } else {
        picture = GlyphAtlas::Shared().Find(glyph.font, glyph.glyph);
    }
    if (!picture.texture) return;
    // The place is in parts of the letter size; `at` scales it and adds the pen's position.
    const auto& [min, max] = picture.place;
    const auto at = [&](float x, float y) {
        return glyph.pen + Vector2{x + (style.isItalic ? y * italicSlant : 0), y} * style.size;
    };
    // From the upper left corner clockwise. The upper edge takes the smaller v, as v grows
    // downwards in the texture.
    pieces.push_back({picture.texture,
                      {Corner{at(min.x, max.y), picture.uvMin},
                       {at(max.x, max.y), {picture.uvMax.x, picture.uvMin.y}},
                       {at(max.x, min.y), picture.uvMax},
                       {at(min.x, min.y), {picture.uvMin.x, picture.uvMax.y}}},
                      glyph.letter});
}

std::string Label::FindLink(Vector2 world) const
{
    // This also brings `letters` up to date, which is read below.
    const std::vector<LinkArea>& links = GetLayout().links;
    // Into the layout's own coordinates, where the link areas are.
    const Vector2 at = GetNode().ToLocal({world.x, world.y, 0}).XY() - Edge();
    for (const auto& [letter, area] : links) {
        const TextStyle& style = letters.styles[letter];
        // With letters of size 40 a link reaches 12 units further on each side. Where two of them
        // overlap, the first in the layout wins.
        const float reach = style.size * fingerReach;
        if (at.x >= area.min.x - reach && at.x <= area.max.x + reach && at.y >= area.min.y - reach &&
            at.y <= area.max.y + reach)
            return letters.links[size_t(style.link)];
    }
    return {};
}

void Label::DrawUnderlines(Canvas& canvas, Vector2 edge) const
{
    // One pixel in the object's own units: its size in the world, divided by the object's scale
    // upwards.
    const float pixel = Camera::WorldPerPixel(Camera::Of(GetNode())) / GetNode().World().up.y;
    for (const auto& [letter, area] : layout.links) {
        const TextStyle& style = letters.styles[letter];
        const float height = std::max(style.size * underlineHeight, pixel);
        const Rectangle line{area.min, {area.max.x, area.min.y + height}};
        std::array<Corner, 4> corners;
        for (size_t i = 0; i < corners.size(); ++i)
            corners[i].at = GetNode().World().Point(line.Corners()[i] + edge).XY();
        canvas.Draw(nullptr, corners, {.color = style.color.value_or(color)});
    }
}

void Label::Draw(Canvas& canvas)
{
    Prepare();
    const Vector2 edge = Edge();
    const auto& layers = FontSet::Shared().GetMaterial(material).layers;
    // One layer of the whole text after the other, so that the outline of a letter does not cover
    // the face of its neighbor. The last layer is the front.
    for (const LetterLayer& layer : layers) {
        const bool isFront = &layer == &layers.back();
        for (const Piece& piece : pieces) {
            const TextStyle& style = letters.styles[piece.letter];
            // A picture in the text has no outline or shadow and is drawn once.
            if (style.sprite >= 0 && !isFront) continue;
            std::array<Corner, 4> corners = piece.corners;
            for (Corner& corner : corners)
                corner.at = GetNode().World().Point(corner.at + edge + layer.offset * style.size).XY();
            canvas.Draw(piece.texture, corners, LookOf(style, layer, isFront));
        }
    }
    DrawUnderlines(canvas, edge);
}

Look Label::LookOf(const TextStyle& style, const LetterLayer& layer, bool isFront) const
{
    // Every layer and picture fades with the label's alpha.
    const Color faded{1, 1, 1, color.a};
    if (style.sprite >= 0) return {.color = faded};
    // The label's alpha is left out here, as `faded` brings it in: taken twice, 0.5 would become
    // 0.25.
    const Color tint = isFront ? style.color.value_or(Color{color.r, color.g, color.b}) : Color{};
    return {.color = layer.color * tint * faded,
            .glow = layer.glow,
            .edge = GlyphPicture::EdgeFor(layer.grow + (style.isBold ? boldGrowth : 0)),
            .softness = GlyphPicture::SoftnessFor(layer.softness)};
}

}  // namespace quillow
