/*
 * Measures labels in two ways: by the sizes they ask for, which needs no window, and by the pixels
 * that end up in a captured picture. The first case changes width, wrapping and font size and
 * expects the layout to follow at once. The second draws the same letter with two materials and
 * compares the rectangles around the bright pixels.
 */
#include <doctest/doctest.h>

#include "engine/draw/Camera.h"
#include "engine/scene/Node.h"
#include "engine/text/FontSet.h"
#include "engine/ui/Label.h"
#include "engine/window/Window.h"

using namespace quillow;

namespace {

struct Scene {
    static Label& AddLabel(const std::string& text)
    {
        Label& label = Node::Root().AddChild("Label").Add<Label>();
        label.text = text;
        return label;
    }
};

}  // namespace

TEST_CASE_FIXTURE(Scene, "A label knows its size at once, without a window")
{
    Label& label = AddLabel("Make 25 rockets");
    const float wide = label.Wish(Axis::Horizontal).preferred;
    const float lineHeight = label.Wish(Axis::Vertical).preferred;

    // At 0.7 of the width of one line the text has to break once, which doubles the height it asks
    // for.
    label.GetNode().AddRect().SetSize({wide * 0.7f, 10});
    CHECK(label.GetLayout().lines.size() == 2);
    CHECK(label.Wish(Axis::Horizontal).preferred == wide);  // It would still like to stand on one line.
    CHECK(label.Wish(Axis::Vertical).preferred == doctest::Approx(2 * lineHeight));

    label.wraps = false;
    CHECK(label.GetLayout().lines.size() == 1);
    label.size *= 2;
    CHECK(label.Wish(Axis::Horizontal).preferred == doctest::Approx(2 * wide));
}

// The rectangle around all that is drawn, in pixels from the lower left.
static Rectangle FindDrawn(Window& window)
{
    window.Draw();
    const auto picture = window.Capture();
    // Starts inside out, so that the first pixel sets all four sides. If nothing is drawn, max
    // stays at -1.
    Rectangle drawn{{1e9f, 1e9f}, {-1, -1}};
    for (int y = 0; y < picture->Height(); ++y)
        for (int x = 0; x < picture->Width(); ++x)
            if (picture->GetPixel(x, y).r > 0.1f) {
                drawn.Include({float(x), float(y)});
                // The far corner of the pixel too, so that a single one measures 1 by 1 and not 0.
                drawn.Include({x + 1.0f, y + 1.0f});
            }
    return drawn;
}

TEST_CASE_FIXTURE(Scene, "Capital letters are drawn in the middle, outlined and with a drop")
{
    Window window("Test", {200, 200});
    Camera& camera = Node::Root().AddChild("Camera").Add<Camera>();
    // As large as the window, so that one unit is one pixel and the sizes below can be read as
    // either.
    camera.minimumView = {200, 200};
    Label& label = AddLabel("H");
    label.size = 100;

    // Drawn first without outline and drop, as the measure for the default material that follows.
    label.material = "HeadlineBlack";
    const Rectangle plain = FindDrawn(window);
    CHECK(plain.Center().x == doctest::Approx(100).epsilon(0.02));
    CHECK(plain.Center().y == doctest::Approx(100).epsilon(0.02));
    CHECK(plain.Size().y == doctest::Approx(73).epsilon(0.03));

    label.material = "";
    const Rectangle outlined = FindDrawn(window);
    CHECK(outlined.max.x - plain.max.x == doctest::Approx(10).epsilon(0.15));
    CHECK(outlined.max.y - plain.max.y == doctest::Approx(10).epsilon(0.15));
    // The outline reaches out by 10 on the other sides. The 7 more at the bottom are the drop.
    CHECK(plain.min.y - outlined.min.y == doctest::Approx(17).epsilon(0.15));

    label.text = "";
    // An empty text leaves no pixel, so the rectangle keeps its starting value.
    CHECK(FindDrawn(window).max.x == -1);
}
