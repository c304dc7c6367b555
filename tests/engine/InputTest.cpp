/*
 * Follows touches, mouse buttons and keys from the moment they are reported to the components that
 * hear of them. Small listeners append what they are told to one shared string, so a single
 * comparison checks who was called, how often and in what order. Told() empties that string, and
 * whatever is not fetched shows up in the next comparison. The scene's helpers lay out touch areas
 * on the canvas and colliders in the world, and the later cases feed raw SDL events through
 * WindowInput and ask Input for the resulting state.
 */
#include <SDL.h>

#include "engine/draw/Mask.h"
#include "engine/input/BoxCollider.h"
#include "engine/input/Input.h"
#include "engine/input/PointerEvent.h"
#include "engine/window/WindowInput.h"
#include "tests/engine/TouchFixture.h"

using namespace quillow;

namespace {

// Shared by all listeners, since the order of calls between different nodes is part of what is
// tested.
std::string story;

void Tell(const Component& teller, const char* what)
{
    story += teller.GetNode().name + what + " ";
}

class Ear : public Component, public TapHandler, public PressHandler, public HoverHandler {
    void OnTap(PointerEvent&) override { Tell(*this, "Tap"); }
    void OnPress(PointerEvent&) override { Tell(*this, "Press"); }
    void OnRelease(PointerEvent&) override { Tell(*this, "Release"); }
    void OnEnter(PointerEvent&) override { Tell(*this, "Enter"); }
    void OnLeave(PointerEvent&) override { Tell(*this, "Leave"); }
};

// Writes the bare node name, so that a test about who gets the tap can compare with that alone.
class TapEar : public Component, public TapHandler {
    void OnTap(PointerEvent&) override { Tell(*this, ""); }
};

class DragEar : public Component, public DragHandler, public WheelHandler {
    void OnPotentialDrag(PointerEvent& event) override
    {
        Tell(*this, "Ready");
        // Or-ed in and not assigned, so that a list at rest does not wipe out what another list on
        // the same press has set.
        event.stopsList |= isRolling;
    }
    bool WantsDrag(const PointerEvent& event) const override
    {
        // A vertical list takes the drag just when x has not changed at all. That is enough for
        // the tests, which move exactly along one axis.
        return !isVertical || event.position.x == event.pressPosition.x;
    }
    void OnBeginDrag(PointerEvent&) override { Tell(*this, "Begin"); }
    void OnDrag(PointerEvent&) override { Tell(*this, "Drag"); }
    void OnEndDrag(PointerEvent&) override { Tell(*this, "End"); }
    void OnWheel(PointerEvent&) override { Tell(*this, "Wheel"); }

public:
    bool isRolling = false, isVertical = false;
};

struct Scene : TouchFixture {
    // The string outlives a test case, so what the last one left has to go before this one
    // listens.
    Scene() { story.clear(); }

    static Node& AddArea(Node& parent, const char* name, Vector2 position, Vector2 size)
    {
        Node& node = AddPanel(parent, name, position, size);
        // The panel alone is not what gets touched. The touch area makes it a target, and it stops
        // touches even without a listener.
        node.Add<TouchArea>();
        return node;
    }
    static Node& AddBlock(const char* name, Vector3 position)
    {
        Node& node = Node::Root().AddChild(name);
        node.SetLocalPosition(position);
        node.Add<BoxCollider>().size = {100, 100, 0};
        node.Add<TapEar>();
        return node;
    }
    static std::string Told() { return std::exchange(story, {}); }
    static std::string Tapped(Vector2 world)
    {
        GameLoop::Steps(18);  // Else it is the second of a double tap.
        // Drops whatever was told before, so that the result holds this tap alone.
        Told();
        Tap(world);
        return Told();
    }
};

}  // namespace

TEST_CASE_FIXTURE(Scene, "the front-most thing gets the tap, the interface before the world")
{
    AddBlock("Far", {0, 0, 5});
    // The smaller z is nearer to the camera. The child has no collider and must not disturb its
    // parent's tap.
    AddBlock("Near", {0, 0, -5}).AddChild("Picture");
    CHECK(Tapped({0, 0}) == "Near ");
    Node& low = AddArea(*canvas, "Low", {}, {50, 50});
    // Same place and size as Low, but added later, and therefore in front until the sorting order
    // says otherwise.
    Node& high = AddArea(*canvas, "High", {}, {50, 50});
    low.Add<TapEar>();
    high.Add<TapEar>();
    CHECK(Tapped({0, 0}) == "High ");
    low.sortingOrder = 1;
    CHECK(Tapped({0, 0}) == "Low ");
    low.Remove(*low.Find<TapEar>());  // Still a curtain.
    CHECK(Tapped({0, 0}) == "");
    // A disabled detector lets touches through to what lies behind, though Low keeps its higher
    // sorting order.
    low.Add<TouchDetector>().SetEnabled(false);
    CHECK(Tapped({0, 0}) == "High ");
    high.SetActive(false);
    CHECK(Tapped({0, 0}) == "Near ");
}

TEST_CASE_FIXTURE(Scene, "a tap is pressed and released on the same thing")
{
    Node& left = AddArea(*canvas, "Left", {-50, 0}, {100, 100});
    left.Add<Ear>();
    AddArea(*canvas, "Right", {50, 0}, {100, 100}).Add<Ear>();
    Press({-50, 0});
    Move({50, 0});
    Release({50, 0});
    CHECK(Told() == "LeftEnter LeftPress LeftLeave RightEnter LeftRelease ");
    // The pointer still hovers over Right from the last release, so this press first tells
    // RightLeave and LeftEnter. Coming back before the release makes it a tap again, after all the
    // leaving and entering.
    Press({-50, 0});
    Move({50, 0});
    Move({-10, 0});
    Release({-10, 0});
    CHECK(Told() == "RightLeave LeftEnter LeftPress LeftLeave RightEnter RightLeave LeftEnter LeftRelease LeftTap ");
    // The areas meet at x = 0, so the finger ends on Right. Five units are too little to lose the
    // tap, unlike the hundred of the first try.
    Press({-2, 0});
    Move({3, 0});
    Release({3, 0});  // The finger has rolled.
    CHECK(Told() == "LeftPress LeftLeave RightEnter LeftRelease LeftTap ");
    Press({-50, 0});
    // A node that is switched off under the finger hears nothing more, neither the release nor a
    // leave.
    left.SetActive(false);
    Release({-50, 0});
    CHECK(Told() == "RightLeave LeftEnter LeftPress ");
    GameLoop::Steps(18);
    Press({2, 0});
    // The popup comes between the finger and Right. Although the finger moves by one unit only,
    // Right gets its release but no tap.
    AddArea(*canvas, "Popup", {}, {400, 400});
    Release({3, 0});
    CHECK(Told() == "RightEnter RightPress RightLeave RightRelease ");
}

TEST_CASE_FIXTURE(Scene, "a double tap does nothing to what comes to light below the first")
{
    AddArea(*canvas, "Below", {}, {200, 50}).Add<TapEar>();
    Node& above = AddArea(*canvas, "Above", {}, {200, 50});
    above.Add<TapEar>();
    CHECK(Tapped({0, 0}) == "Above ");
    // At once after the first, and on the same thing: here the second tap does count.
    Tap({0, 0});
    CHECK(Told() == "Above ");
    above.SetActive(false);
    // Fifteen frames are still within the span of a double tap, while the eighteen that Tapped
    // waits are beyond it.
    GameLoop::Steps(15);  // A slow one.
    Tap({0, 0});
    CHECK(Told() == "");
    Tap({90, 0});  // Elsewhere it is another tap.
    CHECK(Told() == "Below ");
    CHECK(Tapped({0, 0}) == "Below ");
}

TEST_CASE_FIXTURE(Scene, "a drag on a list takes the press from the button below the finger")
{
    Node& list = AddArea(*canvas, "List", {}, {400, 400});
    list.Add<DragEar>();
    Node& button = AddArea(list, "Button", {}, {100, 100});
    button.Add<Ear>();
    Press({0, 0});
    // Too short for a drag, so the button keeps its tap. The list has been told Ready with the
    // press, before it is known whether a drag will follow.
    Move({0, 5});
    Release({0, 5});
    CHECK(Told() == "ButtonEnter ButtonPress ListReady ButtonRelease ButtonTap ");
    Press({0, 0});
    Move({0, 30});
    // Outside the list, which ends at y = 200. Once begun, the drag stays with the list wherever
    // the finger goes.
    Move({0, 500});
    Release({0, 500});
    CHECK(Told() == "ButtonPress ListReady ButtonRelease ListBegin ListDrag ButtonLeave ListDrag ListEnd ");
    list.Add<TapEar>();
    Press({0, 150});
    Move({0, 190});
    Release({0, 190});
    CHECK(Told() == "ListReady ListBegin ListDrag ListEnd ");  // No tap on the list either.
    Press({0, 0});
    // The pointer goes away while pressed: the button is released and left, without a tap.
    Input::Leave();
    // Input takes pixels, the fixture's helpers take world positions. The button has no wheel
    // handler, so the event climbs to the list around it.
    Input::Wheel(Camera::WorldToPixel({0, 0}), {0, 1});
    GameLoop::Step();
    CHECK(Told() == "ButtonEnter ButtonPress ListReady ButtonRelease ButtonLeave ListWheel ");
    Press({0, 150});
    // All fingers are dropped, so the move that follows must not begin a drag.
    Input::LetGo();
    Move({0, 190});
    CHECK(Told() == "ListReady ");
}

TEST_CASE_FIXTURE(Scene, "of lists within each other the innermost that goes the drag's way gets it")
{
    Node& pages = AddArea(*canvas, "Pages", {}, {400, 400});
    Node& list = AddArea(pages, "List", {}, {400, 400});
    AddArea(list, "Button", {}, {400, 400}).Add<Ear>();
    DragEar &outer = pages.Add<DragEar>(), &inner = list.Add<DragEar>();
    inner.isVertical = true;
    // Lets the button's Enter happen before the first case, so that each case starts with its
    // press.
    Move({0, 0});
    const struct {
        const char* what;
        bool isOuterVertical, isRolling;
        Vector2 way;
        std::string expected;
    } cases[] = {
        {"along the list", false, false, {0, 30}, "ButtonRelease ListBegin ListDrag ListEnd "},
        {"across it", false, false, {30, 0}, "ButtonRelease PagesBegin PagesDrag PagesEnd "},
        {"across both", true, false, {30, 0}, "ButtonRelease ButtonTap "},
        {"a tap that stops one", false, true, {}, "ButtonRelease "},
    };
    // Release goes straight to the end point, so the whole drag from Begin to End comes out of
    // this one event. When both lists refuse the way, the button, 400 wide, is still under the
    // finger and gets its tap. A rolling list takes the tap away even without a move.
    for (const auto& [what, isOuterVertical, isRolling, way, expected] : cases) {
        CAPTURE(what);
        outer.isVertical = isOuterVertical;
        outer.isRolling = isRolling;
        Told();
        Press({0, 0});
        Release(way);
        CHECK(Told() == "ButtonPress ListReady PagesReady " + expected);
    }
}

TEST_CASE_FIXTURE(Scene, "a button in a turned, scrolled and masked list is touched where it is seen")
{
    Node& list = AddPanel(*canvas, "List", {100, 200}, {300, 400});
    // Own x is doubled and own y halved by the scale, so a point at own y = 600 lies 300 to the
    // left of the list's centre.
    list.SetLocalRotation({0, 0, 90});  // The list's x runs up the screen, its y to the left.
    list.SetLocalScale({2, 0.5f, 1});
    list.Add<Mask>();
    Node& content = AddPanel(list, "Content", {0, 0}, {300, 2000});
    Node& button = AddArea(content, "Button", {0, 600}, {100, 100});
    button.Add<TapEar>();
    // Takes a point in the button's own coordinates and taps where it appears in the world.
    const auto seenAt = [&](Vector2 own) { return Tapped(button.ToWorld(own).XY()); };
    CHECK(seenAt({0, 0}) == "");                     // Scrolled out of the list.
    content.Rect()->SetAnchoredPosition({0, -400});  // Its middle is now on the list's upper edge.
    // At own y = 600 - 400 = 200 the button's centre lies 200 * 0.5 = 100 left of the list's x =
    // 100, which makes 0.
    CHECK(button.Position().x == doctest::Approx(0));
    CHECK(seenAt({40, -40}) == "Button ");
    CHECK(seenAt({-40, -40}) == "Button ");
    // Beyond the button's own edge at -50. The next one, at 10, is on the button but at 210 in the
    // list, whose mask ends at 200.
    CHECK(seenAt({0, -60}) == "");
    CHECK(seenAt({0, 10}) == "");
    list.SetLocalScale({});
    CHECK(seenAt({0, 0}) == "");
}

TEST_CASE_FIXTURE(Scene, "keys and fingers can be asked for once a frame")
{
    // Down and up within one frame must both be seen, or a quick stroke would be lost.
    Input::Press(Key::Back);
    Input::Release(Key::Back);
    Input::Press({0, 0}, 1);
    GameLoop::Step();
    CHECK(Input::StateOf(Key::Back).wentDown);
    CHECK(Input::StateOf(Key::Back).wentUp);
    CHECK(Input::TouchCount() == 1);
    Input::isMultiTouch = false;
    // With multi-touch off, a second finger is not counted while the first one is down.
    Input::Press({0, 0}, 2);
    GameLoop::Step();
    CHECK(Input::TouchCount() == 1);
    Input::LetGo();
    GameLoop::Step();
    CHECK_FALSE(Input::StateOf(Key::Back).wentDown);
    CHECK(Input::StateOf(1).wentUp);
    CHECK(Input::TouchCount() == 0);
}

TEST_CASE("a mouse taps with its left button, and not with those at its side")
{
    WindowInput window;
    for (const uint8_t button : {SDL_BUTTON_LEFT, SDL_BUTTON_X1, SDL_BUTTON_X2}) {
        SDL_Event event{};
        event.button.button = button;
        // Both events come before the step, so the press is seen in that frame and nothing stays
        // down for the next button.
        for (const uint32_t type : {SDL_MOUSEBUTTONDOWN, SDL_MOUSEBUTTONUP}) {
            event.type = type;
            window.Report(event, 1);
        }
        GameLoop::Step();
        CHECK(Input::StateOf(0).wentDown == (button == SDL_BUTTON_LEFT));
    }
}

TEST_CASE_FIXTURE(TouchFixture, "a drag begins later on finer screens")
{
    // The results fit a sixteenth of an inch, but at least 10 pixels: 420 / 16 = 26.25 gives 26,
    // while 120 / 16 = 7.5 is raised to 10. An unknown density of 0 gets the least value as well.
    for (const auto& [dots, expected] : {std::pair(0, 10), {120, 10}, {420, 26}, {480, 30}}) {
        Screen::dotsPerInch = float(dots);
        CHECK(Input::DragPixels() == expected);
    }
    // The density is static and would otherwise change how far the drags in later tests have to
    // go.
    Screen::dotsPerInch = 400;
}

TEST_CASE("a key is the letter that it writes, or with another script that of its place")
{
    // What the key writes decides if it is a plain Latin character, even a semicolon in the place
    // of Z. A letter of another script falls back to the key's place, so that shortcuts still work
    // there.
    const struct {
        SDL_Keycode written;
        SDL_Scancode place;
        Key key;
    } cases[] = {
        {0x444, SDL_SCANCODE_A, Key::A},             // A Russian Ф,
        {SDLK_a, SDL_SCANCODE_Q, Key::A},            // a French A,
        {SDLK_SEMICOLON, SDL_SCANCODE_Z, Key(';')},  // and no Z on a Dvorak keyboard.
    };
    for (const auto& [written, place, key] : cases) {
        CAPTURE(written);
        SDL_Event event{};
        event.key.keysym.scancode = place;
        event.key.keysym.sym = written;
        for (const SDL_EventType type : {SDL_KEYDOWN, SDL_KEYUP}) {
            event.type = type;
            WindowInput().Report(event, 1);
        }
        GameLoop::Step();
        CHECK(Input::StateOf(key).wentDown);
        CHECK(Input::StateOf(key).wentUp);
    }
}
