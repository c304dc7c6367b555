// A place that takes touches, and keeps them from what lies behind it.
#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/TouchFilter.h"

namespace quillow {

// The base of all controls. By itself it makes a panel or a curtain that lets no touch through.
class TouchArea : public Component {
public:
    TouchArea();
    ~TouchArea() override;

    // In front of all others at that pixel: the interface before the world, and there what is drawn last or is nearest.
    static Node* FindNode(Vector2 pixel);
    bool IsTouchedAt(Vector2 pixel) const;  // Also when another one lies in front of it.

protected:
    virtual bool Contains(Vector2 own) const;  // In the object's own coordinates. The rectangle, unless overridden.
    virtual float Depth() const;               // Of the face that is touched; counts for objects of the world.

private:
    bool IsInFrontOf(const TouchArea& other) const;
};

// Switched off, it keeps touches from the canvas or panel that it stands on.
class TouchDetector : public Component, public TouchFilter {
public:
    bool LetsTouchAt(Vector2, const Node&) const override { return IsEnabled(); }
};

}  // namespace quillow
