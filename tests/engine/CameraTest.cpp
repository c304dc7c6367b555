/*
 * Checks how a camera and a canvas share out screens of different shapes. For each size the test
 * sets the screen, steps one frame and compares the view in world units, the canvas in its own
 * units and the way from pixels to the world and back.
 */
#include <doctest/doctest.h>

#include "engine/device/Screen.h"
#include "engine/draw/Camera.h"
#include "engine/draw/UiCanvas.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"

using namespace quillow;

TEST_CASE("every screen shows the whole design, and canvases fill the view")
{
    Camera& camera = Node::Root().AddChild("Camera").Add<Camera>();
    camera.minimumView = {10, 20};
    camera.GetNode().SetLocalPosition({3, 4, -10});
    Node& ui = Node::Root().AddChild("Ui");
    ui.Add<UiCanvas>().referenceSize = {1000, 2000};

    // Height over width decides: 900 by 2100 is narrower than the design, so the width stays 10
    // and the height becomes 10 * 2100 / 900 = 23.3. A canvas unit is a hundredth of a world unit
    // in all three.
    const struct {
        Vector2 pixels, view, canvas;
    } cases[] = {
        {{500, 1000}, {10, 20}, {1000, 2000}},
        {{750, 1000}, {15, 20}, {1500, 2000}},                // A tablet shows more at the sides,
        {{900, 2100}, {10, 70 / 3.0f}, {1000, 7000 / 3.0f}},  // a long phone above and below.
    };
    for (const auto& [pixels, view, canvas] : cases) {
        CAPTURE(pixels.x / pixels.y);
        Screen::SetSize(pixels);
        GameLoop::Step();
        const auto near = [](Vector2 a, Vector2 b) { return Length(a - b) < 0.001f * (1 + Length(b)); };
        CHECK(near(Camera::ViewSize(), view));
        CHECK(near(ui.Rect()->Size(), canvas));
        // Pixels start at the upper left and the world's y points up, so half the height is added:
        // the first case gives {-2, 14}.
        const Vector2 upperLeft = Vector2{3, 4} + Vector2{-view.x, view.y} * 0.5f;
        CHECK(near(Camera::PixelToWorld({0, 0}), upperLeft));
        CHECK(near(Camera::WorldToPixel(upperLeft), {0, 0}));
        // Half the canvas size is its upper right corner, which has to meet the upper right pixel.
        CHECK(near(ui.ToWorld(canvas * 0.5f).XY(), Camera::PixelToWorld({pixels.x, 0})));
    }
}
