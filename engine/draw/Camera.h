// Which part of the world the screen shows: always at least `minimumView`, whatever the screen's proportions.
#pragma once
#include "engine/scene/Component.h"

namespace quillow {

class Camera final : public Component {
public:
    Camera();
    ~Camera() override;

    // The camera that was switched on last. A scene without one is seen as by a camera at (0, 0).
    static Camera* Main();
    // The one that shows an object: the main camera, unless something above the object has its own.
    static Camera* Of(const Node& node);
    static Camera* OwnOf(const Node& node);  // That of this very object. May be off: then nobody sees it.

    // What a camera shows of the world. None: the main one.
    static Rectangle View(const Camera* camera = nullptr);
    static Vector2 ViewSize(const Camera* camera = nullptr) { return View(camera).Size(); }
    static float WorldPerPixel(const Camera* camera = nullptr);

    // Pixels count from the upper left corner of the screen, as pointer events do.
    static Vector2 PixelToWorld(Vector2 pixel, const Camera* camera = nullptr);
    static Vector2 WorldToPixel(Vector2 world, const Camera* camera = nullptr);
    static Rectangle SafeArea();  // In the world.

    void Describe(Fields& fields) override;

    static constexpr Vector2 standardView{10.8f, 19.2f};
    Vector2 minimumView = standardView;  // World units.
    Color background{0, 0, 0, 1};
    // It shows its parent with all below that, but for canvases, and nothing else. No other camera shows these.
    bool isOfParent = false;

private:
    void Enabled() override;
};

}  // namespace quillow
