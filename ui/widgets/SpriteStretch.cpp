/*
 * Checks the view's width ten times in about the first half second and fits again when it differs
 * from the last one fitted. Fit measures a box around the pictures and scales the object evenly.
 */
#include "ui/widgets/SpriteStretch.h"

#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Node.h"

namespace quillow {

static const Registered<SpriteStretch> spriteStretch("SpriteStretch");

// The window may still change its size just after the start.
Task<> SpriteStretch::CoFit()
{
    for (int i = 0; i < 10; ++i) {
        if (sizeX != Camera::ViewSize().x) Fit();
        co_await Seconds(0.05);
    }
}

void SpriteStretch::Fit()
{
    sizeX = Camera::ViewSize().x;
    // The box is measured at scale 1, or the factor of an earlier fit would count in the new one.
    GetNode().SetLocalScale({1, 1, 1});
    const Vector2 middle = GetNode().Position().XY();
    Rectangle box{middle, middle};
    for (const SpriteRenderer* picture : GetNode().FindAllInChildren<SpriteRenderer>()) {
        const Vector2 pivot = picture->GetSprite() ? picture->GetSprite()->pivot : Vector2{0.5f, 0.5f};
        for (const Vector2 corner : Rectangle{{0, 0}, {1, 1}}.Corners())
            box.Include(picture->GetNode().ToWorld((corner - pivot) * picture->Size()).XY());
    }
    const Vector2 size = box.Size(), view = Camera::ViewSize();
    if (size.x <= 0 || size.y <= 0) return;
    // The larger ratio covers both directions: a box of 10 by 20 in a view of 12 by 16 gives 1.2,
    // not 0.8.
    const float factor = std::max(view.x / size.x, view.y / size.y);
    GetNode().SetLocalScale({factor, factor, factor});
}

}  // namespace quillow
