/*
 * Lets a component draw so that a throw costs only its own picture: the canvas goes back to the
 * mark and the error goes to Routines::onError.
 */
#include "engine/draw/Drawable.h"

#include "engine/data/EnumName.h"
#include "engine/scene/Routine.h"

namespace quillow {

std::span<const ChoiceName> NamesOf(MaskUse)
{
    return ChoicesOf<MaskUse>();
}

void Drawable::DrawSafely(Canvas& canvas)
{
    const Canvas::Mark before = canvas.Now();
    try {
        Draw(canvas);
    } catch (...) {
        canvas.TakeBack(before);
        Routines::onError(std::current_exception());
    }
}

void Drawable::Describe(Fields& fields)
{
    fields("color", color);
    fields("maskUse", maskUse);
}

}  // namespace quillow
