/*
 * Checks the on-screen controls that stand in for keys and mouse buttons on a phone. Taps are
 * raised directly on the Button next to a MobileInputButton, and after some frames Input is asked
 * whether the key is held. The mouse choice is static, shared by the whole program, so it is set
 * and read without any object.
 */
#include "editor/inspector/MobileInput.h"
#include "engine/device/Device.h"
#include "engine/ui/Button.h"
#include "tests/engine/TouchFixture.h"

using namespace quillow;
using enum MobileInputButton::ActionType;

TEST_CASE("a button on the screen holds its key until the next tap, or for two frames")
{
    Node& node = Node::Root().AddChild("Shift");
    auto& tapped = node.Add<Button>();
    auto& key = node.Add<MobileInputButton>();
    key.keyCodeList = {Key::LeftShift, Key::Up};
    // Raises all taps before the first frame, then steps and reports on Up, the second key of the
    // list.
    const auto heldAfter = [&](int taps, int frames) {
        for (int i = 0; i < taps; ++i) tapped.clicked.Raise();
        GameLoop::Steps(frames);
        return Input::StateOf(Key::Up).isHeld;
    };
    CHECK(heldAfter(1, 60));
    Input::LetGo();  // The player looked at another program.
    // No tap came in between: the button is still on and presses its keys again after LetGo.
    CHECK(heldAfter(0, 3));
    CHECK_FALSE(heldAfter(1, 1));
    key.actionType = CONSUME;
    CHECK(heldAfter(1, 1));
    // The second frame after the tap still holds the key; three frames later it is free without
    // another tap.
    CHECK(heldAfter(0, 1));
    CHECK_FALSE(heldAfter(0, 3));
    CHECK(heldAfter(1, 1));
    // Hidden while the key is still held, so the button has to let go of it by the next frame.
    node.SetActive(false);
    GameLoop::Step();
    CHECK_FALSE(Input::StateOf(Key::Up).isHeld);
}

TEST_CASE("a touch counts as the mouse button that was chosen, and the choice is there on phones only")
{
    using enum MobileVirtualMouseSwitcher::MouseButton;
    const PointerEvent touch;
    PointerEvent right;
    right.pointer = PointerEvent::rightButton;
    CHECK(MobileVirtualMouseSwitcher::PointerOf(touch) == 0);
    MobileVirtualMouseSwitcher::SwitchMouseButton(RIGHT);
    CHECK(MobileVirtualMouseSwitcher::PointerOf(touch) == PointerEvent::rightButton);
    // A real right button keeps its meaning; the choice changes what a touch counts as.
    CHECK(MobileVirtualMouseSwitcher::PointerOf(right) == PointerEvent::rightButton);
    for (const char* platform : {"Linux", "Android"}) {
        Device::Get().facts.platform = platform;
        Node& node = Node::Root().AddChild("Phone");
        node.Add<MobileVirtualMouseSwitcher>();
        CHECK(node.IsActive() == (std::string(platform) == "Android"));
    }
}
