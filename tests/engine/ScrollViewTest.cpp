/*
 * Checks how a scroll view moves its content, on a view 1000 high over content that starts 5000
 * high, so y runs from 0 at the top to 4000 at the end. Fingers, the wheel, a scrollbar or a
 * velocity set by hand start a movement, steps of the game carry it on, and the position is read
 * afterwards. The fixture builds a new view for each test case.
 */
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "tests/engine/ScrollFixture.h"

using namespace quillow;

namespace {

struct ViewFixture : ScrollFixture {
    ViewFixture() : view(AddView<ScrollView>({600, 1000}, {600, 5000})) {}

    float Y() const { return view.Position().y; }

    ScrollView& view;
};

}  // namespace

TEST_CASE_FIXTURE(ViewFixture, "stretched content comes back and never goes beyond its edge")
{
    // The way back starts from rest: 1.78 in the first step, 3.98 in the second, then less per
    // step near the edge.
    view.SetContentPosition({0, -40});
    GameLoop::Step();
    CHECK(Y() == doctest::Approx(-38.22).epsilon(0.001));
    GameLoop::Step();
    CHECK(Y() == doctest::Approx(-34.24).epsilon(0.001));
    GameLoop::Steps(10);
    CHECK(Y() == doctest::Approx(-3.67).epsilon(0.002));
    for (int i = 0; i < 60; ++i) {
        GameLoop::Step();
        CHECK(Y() <= 0);
    }
    CHECK(Y() == doctest::Approx(0).epsilon(0.01));
}

TEST_CASE_FIXTURE(ViewFixture, "content that is let go glides on and comes to rest")
{
    view.velocity = {0, 1000};
    Wait(1);
    CHECK(view.velocity.y == doctest::Approx(135));
    Wait(4);
    // At 0.135 a second, 1000 * 0.135^5 or about 0.04 would be left, so an exact 0 shows that a
    // slow glide is cut off.
    CHECK(view.velocity.y == 0);
    CHECK(Y() == doctest::Approx(491).epsilon(0.01));

    int taps = 0;
    Node& button = AddPanel(*view.content, "Button", {}, {600, 5000});
    const auto tapped = button.Add<Button>().clicked.Subscribe([&] { ++taps; });
    for (const auto& [speed, expected] : {std::pair(1000.0f, 0), {30, 1}}) {  // The slow one seems to rest.
        CAPTURE(speed);
        view.velocity = {0, speed};
        Tap({0, 0});
        CHECK(view.velocity.y == 0);
        // Taps add up over both rounds: the first only stops the content, the second also clicks.
        CHECK(taps == expected);
    }
}

TEST_CASE_FIXTURE(ViewFixture, "content follows the finger, and past its edge ever less")
{
    Press({0, 100});
    Move({0, 130});  // Past the threshold: the drag begins here.
    // Counted from 130, where the drag began; the 30 units before that don't move the content.
    Move({0, 330});
    CHECK(Y() == 200);
    Move({0, -370});
    // The finger is 500 below the start of the drag, but the content gives way by less than half
    // of that.
    CHECK(Y() == doctest::Approx(-215.7).epsilon(0.001));
    view.rubberScale = 0;
    // Without any stretch the content stops at its edge, though the finger asks for -501.
    Move({0, -371});
    CHECK(Y() == doctest::Approx(0));
    Move({0, 230});
    Move({0, 330});
    Release({0, 330});
    CHECK(view.velocity.y > 100);
    const float last = Y();
    GameLoop::Step();
    CHECK(Y() > last);
}

TEST_CASE_FIXTURE(ViewFixture, "content follows one finger at a time")
{
    Press({0, 0});
    Move({0, 30});
    // This finger moves far enough to drag, too, but neither its move nor its release may touch
    // the drag of the first: 130 - 30 gives 100, and later 230 - 30 gives 200.
    Press({200, -300}, 1);
    Move({200, -250}, 1);
    Move({0, 130});
    CHECK(Y() == 100);
    Release({200, -250}, 1);
    Move({0, 230});
    CHECK(Y() == 200);
    Release({0, 230});
    CHECK_FALSE(view.IsDragging());
}

TEST_CASE_FIXTURE(ViewFixture, "clamped content stays, unrestricted content goes anywhere")
{
    for (const auto& [type, expected] :
         {std::pair(MovementType::Clamped, 0.0f), {MovementType::Unrestricted, -300.0f}}) {
        view.movementType = type;
        view.content->Rect()->SetAnchoredPosition({});
        Press({0, 400});
        Move({0, 300});
        Move({0, 0});
        CHECK(Y() == expected);
        // Nothing glides without inertia, so the wait shows whether something pulls the content
        // back.
        view.inertia = false;
        Release({0, 0});
        Wait(1);
        CHECK(Y() == expected);
        view.inertia = true;
    }
}

TEST_CASE_FIXTURE(ViewFixture, "clamped content that shrinks leaves no gap")
{
    view.movementType = MovementType::Clamped;
    view.SetNormalizedPosition(1, Axis::Vertical);
    CHECK(Y() == 4000);
    // 1500 - 1000 leaves 500 to scroll; content of 300 is shorter than the view and rests at the
    // top.
    for (const auto& [height, expected] : {std::pair(1500.0f, 500.0f), {300.0f, 0.0f}}) {
        view.content->Rect()->SetSizeDelta({600, height});
        GameLoop::Steps(2);
        CHECK(Y() == expected);
    }
}

TEST_CASE_FIXTURE(ViewFixture, "the wheel scrolls, also when it is tilted")
{
    Input::Wheel({540, 960}, {0, -1});
    GameLoop::Step();
    const float notch = Y();
    CHECK(notch > 50);
    // Only the larger part counts: 2 sideways adds two notches to the first one, and the 0.5 the
    // other way takes nothing off.
    Input::Wheel({540, 960}, {2, 0.5f});
    GameLoop::Step();
    CHECK(Y() == doctest::Approx(3 * notch));
    Input::Wheel({5, 5}, {0, -1});  // Beside it.
    GameLoop::Step();
    CHECK(Y() == doctest::Approx(3 * notch));
}

TEST_CASE_FIXTURE(ViewFixture,
                  "a bar shows the part in view, moves the content, and hides when there is nothing to scroll")
{
    Node& bar = AddPanel(view.GetNode(), "Bar", {290, 0}, {20, 1000});
    Node& handle = AddPanel(bar, "Handle", {}, {0, 0});
    Scrollbar& scrollbar = bar.Add<Scrollbar>();
    scrollbar.handle = &handle;
    view.verticalScrollbar = {&scrollbar, ScrollbarVisibility::AutoHide, 0};
    GameLoop::Step();
    int changes = 0;
    const auto changed = view.valueChanged.Subscribe([&](Vector2) { ++changes; });

    view.SetNormalizedPosition(0.25f, Axis::Vertical);
    GameLoop::Steps(2);
    CHECK(Y() == 1000);
    CHECK(scrollbar.Size() == doctest::Approx(0.2));
    CHECK(scrollbar.Value() == doctest::Approx(0.25));
    // The handle fills 0.2 of the bar and can travel the other 0.8, so its top is at 1 - 0.25 *
    // 0.8 = 0.8.
    CHECK(handle.Rect()->AnchorMax().y == doctest::Approx(0.8));
    CHECK(changes == 1);
    GameLoop::Steps(5);
    CHECK(changes == 1);

    Press({290, 250});  // The handle reaches from 300 down to 100.
    // 400 of the 800 units of travel is half the range, so the value goes from 0.25 to 0.75, and
    // 0.75 * 4000 = 3000. Here the whole way from the press counts.
    Move({290, -150});
    Release({290, -150});
    CHECK(Y() == doctest::Approx(3000));

    view.content->Rect()->SetSize({600, 900});
    GameLoop::Steps(2);
    CHECK_FALSE(bar.IsActive());
}
