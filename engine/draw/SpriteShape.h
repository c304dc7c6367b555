// How a picture fills a rectangle: stretched, with borders that keep their size, repeated, or only in part.
#pragma once
#include <span>

#include "engine/data/Fields.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Sprites.h"

namespace quillow {

enum class Stretch {
    Plain,
    Sliced,  // The sprite's borders keep their size.
    Tiled,   // As sliced, and what lies between repeats.
};
enum class Fill { Whole, Horizontal, Vertical, Radial };  // Radial: clockwise from the top, always plain.
std::span<const ChoiceName> NamesOf(Stretch);
std::span<const ChoiceName> NamesOf(Fill);

struct SpriteShape {
    Stretch stretch = Stretch::Plain;
    Fill fill = Fill::Whole;
    float fillAmount = 1;          // 0 to 1
    bool isFilledFromEnd = false;  // From the right, from the top, or counter-clockwise.

    // The area counts in the sprite's units; `place` brings it into the world. No sprite is a plain white area.
    void Draw(Canvas& canvas, const Sprite* sprite, const Placement& place, Rectangle area, const Look& look) const;
    void Describe(Fields& fields);

private:
    void DrawRadial(Canvas& canvas, const Sprite& sprite, const Placement& place, Rectangle area,
                    const Look& look) const;
};

}  // namespace quillow
