/*
 * Turns a rectangle and a sprite into quads or a fan of triangles for the canvas. Columns and rows
 * are cut apart on their own by `Cut`, shortened by `Trim` for a partial fill, and then crossed,
 * so that each pair of a column and a row gives one quad. A radial fill skips this and builds its
 * own triangles. The two lists are static and reused, so `Draw` must not run on two threads at
 * once.
 */
#include "engine/draw/SpriteShape.h"

#include <numbers>

#include "engine/data/EnumName.h"

namespace quillow {
namespace {

// A stretch of the area along one axis, and the part (0 to 1) of the picture that it shows.
struct Piece {
    float from, to, pictureFrom, pictureTo;
};
using Pieces = std::vector<Piece>;

struct Side {
    float picture;     // The picture's own length.
    float start, end;  // Borders.
};

// Borders that do not fit shrink together.
void Cut(Pieces& pieces, float from, float to, Side side, Stretch stretch)
{
    pieces.clear();
    // A picture without length can't be divided into parts, so it gets the single plain piece too.
    if (stretch == Stretch::Plain || side.picture <= 0) return pieces.push_back({from, to, 0, 1});
    const float borders = side.start + side.end;
    // Borders of 30 and 50 in an area of 40 shrink by 0.5 to 15 and 25, which leaves no middle.
    // Their parts of the picture stay whole.
    const float shrink = borders > to - from ? std::max(to - from, 0.0f) / borders : 1;
    const float innerFrom = from + side.start * shrink, innerTo = to - side.end * shrink;
    const float pictureFrom = side.start / side.picture, pictureTo = 1 - side.end / side.picture;
    if (side.start > 0) pieces.push_back({from, innerFrom, 0, pictureFrom});
    // For a sliced picture the tile is the middle itself, so the loop runs once. A tile of zero or
    // less would never reach the end, hence the check in the loop.
    const float tile = stretch == Stretch::Tiled ? side.picture - borders : innerTo - innerFrom;
    // A picture of 100 with borders of 20, tiled over 0 to 190, has tiles of 60 at 20, 80 and 140.
    // The last has room for half, so it shows 0.2 to 0.5 of the picture. The small margin keeps
    // rounding from adding a sliver.
    for (float at = innerFrom; tile > 0 && at < innerTo - 0.001f; at += tile) {
        const float part = std::min((innerTo - at) / tile, 1.0f);
        pieces.push_back({at, at + tile * part, pictureFrom, Lerp(pictureFrom, pictureTo, part)});
    }
    if (side.end > 0) pieces.push_back({innerTo, to, pictureTo, 1});
}

// Leaves only what lies between the two points.
void Trim(Pieces& pieces, float from, float to)
{
    for (Piece& piece : pieces) {
        // The old values are needed until both ends are worked out. A piece from 0 to 100 that is
        // cut at 25 shows the first quarter of what it showed.
        const Piece whole = piece;
        const float length = whole.to - whole.from;
        if (length <= 0) continue;
        piece.from = std::clamp(whole.from, from, to);
        piece.to = std::clamp(whole.to, from, to);
        piece.pictureFrom = Lerp(whole.pictureFrom, whole.pictureTo, (piece.from - whole.from) / length);
        piece.pictureTo = Lerp(whole.pictureFrom, whole.pictureTo, (piece.to - whole.from) / length);
    }
    // Pieces wholly outside had both ends clamped to the same point, so they go here with the
    // empty ones.
    std::erase_if(pieces, [](const Piece& piece) { return piece.to <= piece.from; });
}

void TrimToAmount(Pieces& pieces, float from, float to, float amount, bool fromEnd)
{
    // With 0.25 of an area from 0 to 200, 0 to 50 stays, or 150 to 200 from the end.
    const float length = (to - from) * std::clamp(amount, 0.0f, 1.0f);
    fromEnd ? Trim(pieces, to - length, to) : Trim(pieces, from, from + length);
}

// The picture's point at these parts of its width and height, from its lower left corner.
Vector2 TexturePoint(const Sprite& sprite, float x, float y)
{
    // Texture rows count downwards, so height 0 takes the lower edge, `uvMax.y`.
    return {Lerp(sprite.uvMin.x, sprite.uvMax.x, x), Lerp(sprite.uvMax.y, sprite.uvMin.y, y)};
}

void DrawQuad(Canvas& canvas, const Sprite& sprite, const Placement& place, const Piece& x, const Piece& y,
              const Look& look)
{
    const auto corner = [&](float atX, float atY, float pictureX, float pictureY) {
        return Corner{place.origin.XY() + place.Direction({atX, atY}), TexturePoint(sprite, pictureX, pictureY)};
    };
    canvas.Draw(sprite.texture.get(),
                {corner(x.from, y.from, x.pictureFrom, y.pictureFrom), corner(x.from, y.to, x.pictureFrom, y.pictureTo),
                 corner(x.to, y.to, x.pictureTo, y.pictureTo), corner(x.to, y.from, x.pictureTo, y.pictureFrom)},
                look);
}

}  // namespace

std::span<const ChoiceName> NamesOf(Stretch)
{
    return ChoicesOf<Stretch>();
}

std::span<const ChoiceName> NamesOf(Fill)
{
    return ChoicesOf<Fill>();
}

void SpriteShape::Draw(Canvas& canvas, const Sprite* sprite, const Placement& place, Rectangle area,
                       const Look& look) const
{
    // Its size is 0 and it has no texture, so `Cut` makes one piece of it whatever the stretch.
    static const Sprite plain;
    if (!sprite) sprite = &plain;
    if (fill == Fill::Radial) return DrawRadial(canvas, *sprite, place, area, look);
    if (stretch == Stretch::Plain && fill == Fill::Whole)
        return DrawQuad(canvas, *sprite, place, {area.min.x, area.max.x, 0, 1}, {area.min.y, area.max.y, 0, 1}, look);

    static Pieces columns, rows;
    const Border& border = sprite->border;
    Cut(columns, area.min.x, area.max.x, {sprite->size.x, border.left, border.right}, stretch);
    Cut(rows, area.min.y, area.max.y, {sprite->size.y, border.bottom, border.top}, stretch);
    // Trimming comes after cutting, so a smaller amount hides part of the finished picture instead
    // of squeezing it.
    if (fill == Fill::Horizontal) TrimToAmount(columns, area.min.x, area.max.x, fillAmount, isFilledFromEnd);
    if (fill == Fill::Vertical) TrimToAmount(rows, area.min.y, area.max.y, fillAmount, isFilledFromEnd);
    for (const Piece& y : rows)
        for (const Piece& x : columns) DrawQuad(canvas, *sprite, place, x, y, look);
}

// A fan around the middle, with a point at every corner of the area that it passes.
void SpriteShape::DrawRadial(Canvas& canvas, const Sprite& sprite, const Placement& place, Rectangle area,
                             const Look& look) const
{
    const float end = std::clamp(fillAmount, 0.0f, 1.0f);
    if (end <= 0) return;
    const auto corner = [&](Vector2 part) {
        return Corner{place.Point(area.min + part * area.Size()).XY(), TexturePoint(sprite, part.x, part.y)};
    };
    const auto edgePoint = [&](float turn) {
        const float angle = turn * 2 * std::numbers::pi_v<float>;
        const Vector2 direction{isFilledFromEnd ? -std::sin(angle) : std::sin(angle), std::cos(angle)};
        // Brings the longer component to 0.5, which lands on the edge of the unit square. An
        // eighth of a turn points to (0.707, 0.707), so the reach is 0.707 and the point is the
        // corner (1, 1).
        const float reach = 0.5f / std::max(std::abs(direction.x), std::abs(direction.y));
        return corner(Vector2{0.5f, 0.5f} + direction * reach);
    };
    std::vector<Corner> corners{corner({0.5f, 0.5f}), edgePoint(0)};
    std::vector<int> triangles;
    // Joins the middle, at index 0, with the previous point and the new one, so points must be
    // added in the order of their turns.
    const auto add = [&](float turn) {
        corners.push_back(edgePoint(turn));
        const int last = int(corners.size()) - 1;
        triangles.insert(triangles.end(), {0, last - 1, last});
    };
    // The corners lie at 0.125, 0.375, 0.625 and 0.875 of a turn. An end of 0.5 passes two of them
    // and gives three triangles.
    for (float turn = 0.125f; turn < end; turn += 0.25f) add(turn);
    add(end);
    canvas.Draw(sprite.texture.get(), corners, triangles, look);
}

void SpriteShape::Describe(Fields& fields)
{
    fields("stretch", stretch);
    fields("fill", fill);
    fields("fillAmount", fillAmount);
    fields("isFilledFromEnd", isFilledFromEnd);
}

}  // namespace quillow
