// Shows a picture in the rectangle of a UI object; without a picture a plain area of its colour.
#pragma once
#include "engine/Drawable.h"
#include "engine/SpriteShape.h"

namespace quillow {

class Image : public Drawable {
public:
    const SpriteRef& GetSprite() const { return sprite; }
    void SetSprite(SpriteRef value) { sprite = std::move(value); }
    void SetSprite(std::string_view name) { sprite = Sprites::Get(name); }
    void SetNativeSize();

    void Draw(Canvas& canvas) override;
    void Describe(Fields& fields) override;

    SpriteShape shape;
    float glow = 0;                // 1 adds its light to what is below.
    bool preservesAspect = false;  // As large as fits, in the middle.

private:
    SpriteRef sprite;
};

}  // namespace quillow
