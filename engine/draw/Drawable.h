// What can be seen of a scene object: a component that draws itself where its object stands.
#pragma once
#include <span>

#include "engine/draw/Canvas.h"
#include "engine/scene/Component.h"

namespace quillow {

// How a picture behaves towards the `Mask` that stands nearest above it.
enum class MaskUse {
    Inside,   // Seen only where the mask's shape is.
    Outside,  // Seen only where it is not.
    Ignore,
    Shape,  // Not seen; adds to the mask's shape.
};
std::span<const ChoiceName> NamesOf(MaskUse);

class Drawable : public Component {
public:
    virtual void Prepare() {}  // Makes what is slow to make, such as pictures of new letters, before a frame is drawn.
    virtual void Draw(Canvas& canvas) = 0;
    void DrawSafely(Canvas& canvas);  // All of it, or nothing when it throws.
    void Describe(Fields& fields) override;

    Color color;
    MaskUse maskUse = MaskUse::Inside;
};

}  // namespace quillow
