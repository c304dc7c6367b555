// Shows a text: in the rectangle of a UI object, or around the place of an object of the world.
#pragma once
#include <string>
#include <tuple>

#include "engine/draw/Drawable.h"
#include "engine/draw/Sprites.h"
#include "engine/text/FontMaterial.h"
#include "engine/text/TextLayout.h"
#include "engine/ui/Layout.h"

namespace quillow {

enum class VerticalAlign { Top, Middle, Bottom };
std::span<const ChoiceName> NamesOf(TextAlign);
std::span<const ChoiceName> NamesOf(VerticalAlign);

class Label : public Drawable, public LayoutSource {
public:
    std::string text;
    bool hasTags = true;  // See RichText.h.
    float size = 40;      // Of the letters, in the object's own units.
    TextAlign align = TextAlign::Center;
    VerticalAlign verticalAlign = VerticalAlign::Middle;
    bool wraps = true;     // At the width of the rectangle.
    bool shrinks = true;   // When it does not fit its rectangle, down to three quarters of its size.
    std::string font;      // Of the shared font set. Empty: the language's own.
    std::string material;  // Empty: white with an outline.

    // How the text stands now, and how large it is. Needs no window and no frame in between.
    const TextLayout& GetLayout() const;
    bool Fits() const;                          // Into its rectangle, whole, as it stands now.
    LengthWish Wish(Axis axis) const override;  // Of the text in full size.

    // The name of the link there, or right beside it; empty when there is none.
    std::string FindLink(Vector2 world) const;

    void Prepare() override;
    void Draw(Canvas& canvas) override;
    void Describe(Fields& fields) override;

private:
    // A letter or a picture in the text; corners count from the middle of the text's edge.
    struct Piece {
        const Texture* texture;
        std::array<Corner, 4> corners;
        size_t letter;
    };

    TextLayout LayOut(float letterSize) const;
    void AddPiece(const PlacedGlyph& glyph);
    void DrawUnderlines(Canvas& canvas, Vector2 edge) const;
    Look LookOf(const TextStyle& style, const LetterLayer& layer, bool isFront) const;
    Vector2 Edge() const;  // Where the layout's point (0, 0) stands.

    // All that decided where the letters stand, in the order of `GetLayout`.
    mutable std::tuple<std::string, std::string, float, Vector2, bool, bool, bool, TextAlign, int> source;
    mutable Vector2 available;  // Size of the rectangle; 0 has no end.
    mutable RichText letters;
    mutable TextLayout layout;
    mutable float naturalWidth = 0;   // Without wrapping.
    mutable float naturalHeight = 0;  // Without shrinking.
    mutable bool arePiecesStale = true;
    std::vector<Piece> pieces;
    std::vector<SpriteRef> sprites;
};

}  // namespace quillow
