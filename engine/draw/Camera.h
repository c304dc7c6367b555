// Which part of the world the screen shows: always at least `minimumView`, whatever the screen's proportions.
#pragma once
#include "engine/scene/Component.h"

namespace quillow {

class Camera final : public Component {
public:
    // The camera that was switched on last. A scene without one is seen as by a camera at (0, 0).
    static Camera* Main();

    static Rectangle View();  // What the main camera shows of the world.
    static Vector2 ViewSize() { return View().Size(); }
    static float WorldPerPixel();

    // Pixels count from the upper left corner of the screen, as pointer events do.
    static Vector2 PixelToWorld(Vector2 pixel);
    static Vector2 WorldToPixel(Vector2 world);
    static Rectangle SafeArea();  // In the world.

    void Describe(Fields& fields) override;

    Vector2 minimumView{10.8f, 19.2f};  // World units.
    Color background{0, 0, 0, 1};

private:
    void Enabled() override;
    void Disabled() override;
};

}  // namespace quillow
