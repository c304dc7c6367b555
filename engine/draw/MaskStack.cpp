/*
 * Keeps masks in a list where an entry names the one around it, if any, and draws their shapes
 * only when a user needs them. Nested masks get levels 1, 2, 3 from the outside in, and the chain
 * drawn last is reused while what follows lies in it.
 */
#include "engine/draw/MaskStack.h"

#include "engine/draw/Drawable.h"
#include "engine/draw/SpriteShape.h"
#include "engine/scene/Node.h"

namespace quillow {

int MaskStack::Add(const Node& owner, int outerMask)
{
    const int level = outerMask == none ? 1 : masks[size_t(outerMask)].level + 1;
    masks.push_back({&owner, outerMask, level, {}});
    return int(masks.size()) - 1;
}

void MaskStack::Use(int mask, bool isOutside)
{
    if (mask == used && isOutside == isUsedOutside) return;
    used = mask;
    isUsedOutside = isOutside;
    if (mask == none) return canvas.IgnoreMasks();
    if (!IsDrawn(mask)) {
        // A direct child adds to what is marked. For a sibling all is cleared and its whole chain
        // is drawn anew.
        if (drawn == none || drawn != Outer(mask)) {
            canvas.ClearMasks();
            drawn = none;
        }
        DrawWithOuter(mask);
    }
    const int level = masks[size_t(mask)].level;
    isOutside ? canvas.DrawOutsideMask(level) : canvas.DrawInsideMask(level);
}

bool MaskStack::IsDrawn(int mask) const
{
    for (int at = drawn; at != none; at = Outer(at))
        if (at == mask) return true;
    return mask == none;
}

void MaskStack::DrawWithOuter(int mask)
{
    // The way outwards ends at what is already drawn, or at none after a clearing, so outer shapes
    // come first.
    if (mask == drawn) return;
    DrawWithOuter(Outer(mask));
    const Entry& entry = masks[size_t(mask)];
    canvas.DrawMaskShapes(entry.level);
    for (Drawable* shape : entry.shapes) shape->DrawSafely(canvas);
    const RectTransform* rect = entry.owner->Rect();
    if (entry.shapes.empty() && rect) SpriteShape().Draw(canvas, nullptr, entry.owner->World(), rect->Rect(), {});
    drawn = mask;
}

}  // namespace quillow
