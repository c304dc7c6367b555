// Shows a picture in the rectangle of a UI object; without a picture a plain area of its colour.
#pragma once
#include "engine/draw/Drawable.h"
#include "engine/draw/SpriteShape.h"

namespace quillow {

enum class Proportions {
    Free,  // Stretched to the rectangle.
    Fit,   // Kept; as large as fits, in the middle.
    Cover  // Kept; as small as covers the rectangle, for backgrounds.
};
std::span<const ChoiceName> NamesOf(Proportions);

class Image : public Drawable {
public:
    const SpriteRef& GetSprite() const { return sprite; }
    void SetSprite(SpriteRef value) { sprite = std::move(value); }
    void SetSprite(std::string_view name) { sprite = Sprites::Get(name); }
    void SetNativeSize();

    void Draw(Canvas& canvas) override;
    void Describe(Fields& fields) override;

    SpriteShape shape;
    Proportions proportions = Proportions::Free;
    float glow = 0;  // 1 adds its light to what is below.

private:
    SpriteRef sprite;
};

}  // namespace quillow
