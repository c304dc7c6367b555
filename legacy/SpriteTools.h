// Pictures of the world that change their shape.
#pragma once
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/input/PointerEvent.h"

namespace quillow::legacy {

// The size, in units of the picture, at which a tiled one shows whole tiles only: at least what is asked for.
Vector2 FitToTiles(const Sprite& sprite, Vector2 size);

// A picture whose border keeps its width while the object's scale stretches what lies between.
class SpriteExpand : public MeshRenderer {
public:
    // Where the inner lines lie, and which part of the picture is used. Parts of the whole.
    Rectangle marginRate{{0.1f, 0.1f}, {0.9f, 0.9f}};
    Rectangle uvRate{{0, 0}, {1, 1}};

    void Commit();  // After a change, also of the object's scale.
    void Describe(Fields& fields) override;

private:
    void Started() override { Commit(); }
};

// Shows the part of its object's picture that a value has reached.
class SpriteProgress : public Component {
public:
    enum class eSTYLE { eLANDSCAPE, ePORTRATE };  // From the left, or from below.

    eSTYLE eStyle = eSTYLE::eLANDSCAPE;
    float min = 0, max = 10, value = 10;

    void Commit();  // After a change.
    void Describe(Fields& fields) override;

private:
    void Started() override { Commit(); }
};

// A button of the world that has a picture for each of its states. One without a name changes nothing.
class SpriteButton : public Component, public PressHandler, public TapHandler {
public:
    std::string buttonDownSprite, buttonUpSprite;
    std::string buttonPressedSprite;              // For a moment after a tap.
    void SetSpriteName(const std::string& name);  // For all states, and shown at once.

    static SpriteButton* HitTest(Vector2 pixel);                  // The one that a touch there would reach.
    static std::vector<SpriteButton*> HitTestAll(Vector2 pixel);  // Also those that lie below others.

    void OnPress(PointerEvent&) override;
    void OnRelease(PointerEvent&) override { Show(buttonUpSprite); }
    void OnTap(PointerEvent&) override;
    void Describe(Fields& fields) override;

private:
    Task<> CoShowPressed();
    void Show(const std::string& name);
};

}  // namespace quillow::legacy
