// Gives rectangles their sizes and places by rule: first all widths, from the outermost object inwards, then heights.
//
// The game loop resolves it before components start and before each picture. Only objects whose place or size comes
// out different are moved, so that a tween may carry an object away from where the layout put it.
#pragma once
#include <span>

#include "engine/data/Vector.h"
#include "engine/scene/Component.h"

namespace quillow {

enum class Axis { Horizontal, Vertical };
std::span<const ChoiceName> NamesOf(Axis);

inline float& Along(Vector2& v, Axis axis)
{
    return axis == Axis::Horizontal ? v.x : v.y;
}
inline float Along(const Vector2& v, Axis axis)
{
    return axis == Axis::Horizontal ? v.x : v.y;
}

// How long an object would like to be along an axis. Below 0 is no wish.
struct LengthWish {
    float minimum = -1;
    float preferred = -1;
    float flexible = -1;  // Its share of what is left when all have their preferred length.
};

// A component that knows how large its object should be, such as a text.
class LayoutSource {
public:
    virtual LengthWish Wish(Axis axis) const = 0;

protected:
    ~LayoutSource() = default;
};

// A component that places or sizes rectangles whenever the layout is resolved.
class LayoutController : public Component {
public:
    LayoutController();
    ~LayoutController() override;

    virtual void Arrange(Axis axis) = 0;
    virtual bool SizesItself() const { return false; }  // Then it acts before those that arrange the inside.
};

class Layout {
public:
    static void Resolve();
    static void Resolve(const Node& top);  // At once, for it and all below it.

    // What the components of an object ask for together, a LayoutElement first. Never below 0.
    static LengthWish WishOf(const Node& node, Axis axis);
    static void SetLength(Node& node, Axis axis, float length);
};

}  // namespace quillow
