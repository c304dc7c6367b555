// Shows a picture on an object of the world.
#pragma once
#include "engine/draw/Drawable.h"
#include "engine/draw/SpriteShape.h"

namespace quillow {

class SpriteRenderer : public Drawable {
public:
    const SpriteRef& GetSprite() const { return sprite; }
    void SetSprite(SpriteRef value) { sprite = std::move(value); }
    void SetSprite(std::string_view name) { sprite = Sprites::Get(name); }

    // In the object's own units; the sprite's native size until it is set.
    Vector2 Size() const;
    void SetSize(Vector2 value) { size = value; }

    void Draw(Canvas& canvas) override;
    void Describe(Fields& fields) override;

    SpriteShape shape;
    float glow = 0;  // 1 adds its light to what is below.
    bool flipX = false, flipY = false;

private:
    SpriteRef sprite;
    Vector2 size;  // (0, 0): native.
};

}  // namespace quillow
