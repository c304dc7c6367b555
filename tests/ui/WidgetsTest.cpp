/*
 * Tries small widgets one by one from the outside: fingers press and release, frames are stepped,
 * and sizes, colours and counts are read back. Screen, Device, Input and the static hooks are
 * shared and outlast a case, so one that sets the platform or a hook puts it back at its end.
 * Where a component needs its neighbours or settings when it is switched on, the node is built
 * inactive and activated last.
 */
#include "engine/device/RecordingDevice.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Resources.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "foundation/ScreenLock.h"
#include "tests/AssetFolder.h"
#include "tests/engine/TouchFixture.h"
#include "ui/widgets/ButtonGraphics.h"
#include "ui/widgets/CustomRaycastImage.h"
#include "ui/widgets/DependentAnchorInfo.h"
#include "ui/widgets/EasyOrganizer.h"
#include "ui/widgets/InputFieldChecker.h"
#include "ui/widgets/RectTransformExtension.h"
#include "ui/widgets/SafeAreas.h"
#include "ui/widgets/SelectableEffectShadow.h"
#include "ui/widgets/SpriteStretch.h"
#include "ui/widgets/TouchBlockers.h"
#include "ui/widgets/WhiteBoardComponent.h"

using namespace quillow;

TEST_CASE_FIXTURE(TouchFixture, "safe areas leave out what their settings say")
{
    // Resolves the layout before each reading, since the screen has changed in between and the
    // anchors follow from it.
    const auto fit = [&](auto& area) {
        Layout::Resolve();
        const RectTransform& rect = *area.GetNode().Rect();
        return Rectangle{rect.AnchorMin(), rect.AnchorMax()};
    };
    auto& sides = canvas->AddChild("Sides").Add<CustomSafeArea>();
    auto& portrait = canvas->AddChild("Portrait").Add<ExtensibleSafeArea>();
    portrait.GetNode().Add<PortraitSafeArea>();
    auto& notch = AddPanel(*canvas, "Notch", {}, {}).Add<ExtensibleSafeArea>();
    notch.GetNode().Add<IosNotchOffsetSafeAreaExtension>().topRatioOffset = 0.25f;

    Screen::SetSize({1000, 1000});
    // A square is too wide for a portrait page: 0.875 - 0.125 = 0.75 of the width is left, 3 to 4.
    // The next screen, 1 to 2, is narrow enough to be used whole.
    CHECK(fit(portrait) == Rectangle{{0.125f, 0}, {0.875f, 1}});
    Screen::SetSize({1024, 2048});
    const Rectangle all{{0, 0}, {1, 1}};
    CHECK(fit(sides) == all);
    CHECK(fit(portrait) == all);
    Device::Get().facts.platform = "iOS";
    CHECK(fit(notch) == all);
    // The sides lie at 64 / 1024 = 0.0625 and 960 / 1024 = 0.9375. The top, at 1024 / 2048 = 0.5,
    // does not move the first area; the one with the offset of 0.25 has to end at 0.75.
    Screen::safeArea = {{64, 0}, {960, 1024}};
    CHECK(fit(sides) == Rectangle{{0.0625f, 0}, {0.9375f, 1}});
    sides.right = false;
    CHECK(fit(sides) == Rectangle{{0.0625f, 0}, {1, 1}});
    CHECK(fit(notch) == Rectangle{{0.0625f, 0}, {0.9375f, 0.75f}});
    // The facts are shared, and later cases would otherwise run as on iOS.
    Device::Get().facts = {};
}

TEST_CASE_FIXTURE(TouchFixture, "rectangles grow and move as they are told")
{
    Node& node = AddPanel(*canvas, "Panel", {}, {100, 50});
    // The pivot is in the middle, so a corner at 0 puts the position half the size away, at 50 and
    // 25.
    SetLeftBottomPosition(node, {0, 0});
    CHECK(node.LocalPosition().XY() == Vector2{50, 25});
    SetRightTopPosition(node, {0, 0});
    CHECK(node.LocalPosition().XY() == Vector2{-50, -25});
    const Rectangle before = GetBounds(node);
    // The position moves to the lower left corner while the bounds stay. From then on the panel
    // grows away from that corner, which is why min does not change with the new width and height.
    SetPivotWithoutChangingPosition(node, {0, 0});
    CHECK(node.LocalPosition().XY() == Vector2{-100, -50});
    CHECK(GetBounds(node) == before);
    SetWidth(node, 200);
    SetHeight(node, 80);
    CHECK(GetBounds(node).min == before.min);
    CHECK(GetBounds(node).Size() == Vector2{200, 80});
    // Rows of pixels count from the top, so min belongs to the upper left corner, 80 above the
    // lower one.
    CHECK(RectTransformToScreenSpace(node).min == Camera::WorldToPixel(before.min + Vector2{0, 80}));

    DependentAnchorInfo info{.target = &node};
    info.Apply({300, 200});
    CHECK(node.Rect()->Size() == Vector2{300, 200});
    // Without anchors the size was taken over as given. Now the width is 300 * 0.5 = 150 and the
    // height 200 - 10 = 190.
    info.anchors = {{Axis::Horizontal, DependentAnchor::Method::MULTIPLEX, 0.5f},
                    {Axis::Vertical, DependentAnchor::Method::PLUS, -10}};
    info.Apply({300, 200});
    CHECK(node.Rect()->Size() == Vector2{150, 190});
}

TEST_CASE_FIXTURE(TouchFixture, "a picture with outlines takes touches only inside them")
{
    Node& node = AddPanel(*canvas, "Picture", {}, {200, 200});
    auto& image = node.Add<Image>();
    auto& touch = node.Add<CustomRaycastImage>();
    const auto hits = [](Vector2 world) { return TouchArea::FindNode(Camera::WorldToPixel(world)) != nullptr; };
    CHECK(hits({-90, -90}));
    image.SetSprite("baker_sad");
    // With a sprite but no outlines even the middle takes no touch, whereas before the whole
    // rectangle did.
    CHECK_FALSE(hits({0, 0}));
    // A diamond, in fractions of the rectangle. The point (45, 45) lies at 0.725 both ways, and
    // 0.225 + 0.225 = 0.45 from the middle is within 0.5; (55, 55) comes to 0.55 and is outside.
    touch.outlines = {{{{0.5f, 0}, {1, 0.5f}, {0.5f, 1}, {0, 0.5f}}}};
    CHECK(hits({0, 0}));
    CHECK(hits({45, 45}));
    // Sides and corners belong to the outline, whichever way they face.
    for (const Vector2 onEdge : {Vector2{0.75f, 0.25f}, {0.25f, 0.25f}, {0.5f, 1}, {0, 0.5f}})
        CHECK(touch.outlines[0].Contains(onEdge));
    CHECK_FALSE(hits({-90, -90}));
    CHECK_FALSE(hits({55, 55}));
}

TEST_CASE_FIXTURE(TouchFixture, "a button tints all that is on it, and shadows sink under the finger")
{
    Node& node = AddPanel(*canvas, "Button", {}, {200, 200});
    node.SetActive(false);
    auto& shadow = node.Add<Shadow>();
    shadow.distance = {4, -8};
    node.Add<Image>().color = {1, 0, 0};
    auto& icon = AddPanel(node, "Icon", {}, {50, 50}).Add<Image>();
    auto& button = node.Add<ButtonGraphics>();
    node.Add<SelectableEffectShadow>();
    node.SetActive(true);
    const auto check = [&](const Color& tint, Vector2 distance) {
        GameLoop::Steps(10);
        CHECK(icon.color == tint);
        // The tint is multiplied with the picture's own red, so green and blue stay 0. The icon
        // has kept its default colour and shows the tint itself.
        CHECK(node.Find<Image>()->color == Color{tint.r, 0, 0, tint.a});
        CHECK(shadow.distance == distance);
    };
    check(Color{}, {4, -8});
    Press({0, 0});
    GameLoop::Steps(10);
    node.SetActive(false);  // Closed under the finger.
    // The release comes while the node is off. It must still open again untinted and with its full
    // shadow.
    Release({300, 0});
    node.SetActive(true);
    check(Color{}, {4, -8});
    Press({0, 0});
    check(button.colors.pressed, {0, 0});
    // The button ends at 100, so the finger has left it. The shadow comes back right away, but the
    // tint stays until the release.
    Move({300, 0});
    check(button.colors.pressed, {4, -8});
    Release({300, 0});
    check(Color{}, {4, -8});
    button.isInteractable = false;
    check(button.colors.disabled, {4, -8});
}

TEST_CASE_FIXTURE(TouchFixture, "blockers keep touches from a canvas or from all below them")
{
    int taps = 0;
    auto& button = AddPanel(*canvas, "Button", {}, {200, 200}).Add<Button>();
    const auto tapped = button.clicked.Subscribe([&] { ++taps; });
    auto& detector = canvas->Add<TouchDetector>();
    Node& node = Node::Root().AddChild("Blocker");
    node.SetActive(false);
    // The blocker has to know its detector before it is switched on.
    node.Add<CanvasTouchBlocker>().graphicRaycaster = &detector;
    node.SetActive(true);
    Tap({0, 0});
    CHECK(taps == 0);
    node.SetActive(false);
    Tap({0, 0});
    CHECK(taps == 1);

    // Added after the button, so it lies above it and gets the tap first.
    Node& curtain = AddPanel(*canvas, "Curtain", {}, {1000, 1000});
    curtain.Add<TouchArea>();
    curtain.Add<UIBlocker>();
    Tap({0, 0});
    UIBlocker::Instance().SetActive(false);
    // The tap on the curtain is lost, not kept for later.
    CHECK(taps == 1);
    Tap({0, 0});
    CHECK(taps == 2);
}

TEST_CASE_FIXTURE(TouchFixture, "a button that costs something takes no hasty taps")
{
    int taps = 0;
    Node& node = AddPanel(*canvas, "Button", {}, {200, 200});
    const auto tapped = node.Add<Button>().clicked.Subscribe([&] { ++taps; });
    node.Add<HastyTapBlocker>();
    constexpr float onIt = 0, beside = 300;
    struct Finger {
        int wait;  // Frames.
        float x;
        int pointer = 0;
    };
    // Without a lock, waits of 35 frames count and those of 25 or less do not. A tap that was
    // refused starts the wait anew: after 5, 12 and more frames none gets through. After a lock
    // the wait is longer, as 40 frames are too few and 50 are enough.
    const struct {
        const char* what;
        int lockedFrames;  // Popups move above it.
        std::vector<Finger> fingers;
        int expected;  // Of them count.
    } cases[] = {
        {"calm", 0, {{35, onIt}, {35, onIt}}, 2},
        {"too soon, then calm", 0, {{20, onIt}, {35, onIt}}, 1},
        {"on and on", 0, {{5, onIt}, {12, onIt}, {20, beside}, {12, onIt}, {25, onIt}}, 0},
        {"a double tap", 0, {{35, onIt}, {5, onIt}}, 1},
        {"on and on beside a resting thumb", 0, {{20, onIt, 1}, {12, onIt, 1}, {12, onIt, 1}}, 0},
        {"a popup has just come to rest", 60, {{40, onIt}}, 0},
        {"it has stood for a while", 60, {{50, onIt}}, 1},
    };
    for (const auto& test : cases) {
        CAPTURE(test.what);
        taps = 0;
        // All cases share one button. Closing and opening it lets each start as if it had just
        // appeared.
        node.SetActive(false);
        node.SetActive(true);
        if (test.lockedFrames > 0) {
            ScreenMultiLock::Lock();
            GameLoop::Steps(test.lockedFrames);
            // Unlocked before the first finger, so that the rest after the lock is tested and not
            // the lock itself.
            ScreenMultiLock::Unlock();
        }
        for (const auto [wait, x, pointer] : test.fingers) {
            GameLoop::Steps(wait);
            Press({x, 0}, pointer);
            Release({x, 0}, pointer);
        }
        CHECK(taps == test.expected);
    }
}

TEST_CASE_FIXTURE(TouchFixture, "a template is told what its components need beside them")
{
    const AssetFolder assets;
    for (const std::string type : {"HastyTapBlocker", "LocalizationImage", "LocalizationSpriteRenderer"}) {
        // The template has this one component and nothing it needs. It must be left out, with one
        // line in the log.
        assets.Write("templates/" + type + ".json", R"({ "components": [ { "type": ")" + type + R"(" } ] })");
        const HeardLog log;
        CHECK(Resources::Instantiate(type, *canvas).Components().empty());
        CHECK(log.lines.size() == 1);
    }
}

TEST_CASE_FIXTURE(TouchFixture, "an author learns how a popup is opened and closed")
{
    const HeardLog log;
    const auto look = [&](const char* popup) -> const EasyOrganizer& {
        auto& organizer = Resources::Instantiate(popup, *canvas).Add<EasyOrganizer>();
        organizer.SerializeComponents();
        return organizer;
    };
    const EasyOrganizer &exit = look("ExitPopup"), &question = look("CommonTwoButtonPopup");
    CHECK(exit.isNonParamPopup);
    CHECK(exit.closeButton->GetNode().name == "Close");
    CHECK_FALSE(question.isNonParamPopup);
    // Looked at before the next popup, which is expected to add the only line.
    CHECK(log.lines.empty());
    CHECK(look("RewardAnimPopup").isNonClosePopup);
    CHECK(log.lines.size() == 1);
}

TEST_CASE_FIXTURE(TouchFixture, "a background covers the view, and a component is found by its class")
{
    Node& node = Node::Root().AddChild("Background");
    auto& picture = node.Add<SpriteRenderer>();
    picture.SetSprite("baker_sad");
    picture.SetSize({20, 10});
    node.Add<SpriteStretch>();
    GameLoop::Step();
    // At this scale the width of 20 becomes 3840.
    CHECK(node.LocalScale().x == 192);

    struct Hud : WhiteBoardComponent<Hud> {};
    Node &first = Node::Root().AddChild("First"), &second = Node::Root().AddChild("Second");
    first.Add<Hud>();
    auto& newer = second.Add<Hud>();
    CHECK(Hud::Instance() == &newer);
    // The older one must not clear an entry that belongs to the newer one.
    first.DestroyNow();
    CHECK(Hud::Instance() == &newer);
    second.DestroyNow();
    CHECK(Hud::Instance() == nullptr);
}

TEST_CASE_FIXTURE(TouchFixture, "letters that the font lacks are told at once and taken out at the end")
{
    auto& field = *Resources::Instantiate("InputField", *canvas).Find<InputField>();
    field.GetNode().Add<InputFieldChecker>().font = "MPLUSRounded1c-Black";
    int messages = 0;
    InputFieldChecker::showMessage = [&](const std::string&) { ++messages; };
    const auto type = [](const char* text) {
        Input::Type(text);
        GameLoop::Step();
    };
    field.Focus();
    type("a\\]b ");
    CHECK(messages == 0);
    // One message for the letter that is missing, none for the c. The text stays whole until Enter
    // ends the input, and then loses just that letter.
    type("가c");
    CHECK(messages == 1);
    CHECK(field.Text() == "a\\]b 가c");
    Input::Press(Key::Enter);
    GameLoop::Step();
    CHECK(field.Text() == "a\\]b c");
    Input::Release(Key::Enter);
    // The hook is static and refers to a local counter, so it must not outlive this case.
    InputFieldChecker::showMessage = nullptr;
}
