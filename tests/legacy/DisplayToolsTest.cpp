/*
 * Checks the legacy display and input pieces: tiled and stretched sprites, buttons, progress bars,
 * pages, anchors, orientation, touch patterns, scroll views and cameras that draw into textures.
 * Most tests first fix the view, so that world lengths and pixels can be worked out by hand, then
 * build nodes, step the game loop and read the result back. Screen size and density are shared
 * statics, so tests that change them put the usual values back at their end.
 */
#include "engine/device/RecordingDevice.h"
#include "engine/device/Screen.h"
#include "engine/draw/Camera.h"
#include "engine/input/BoxCollider.h"
#include "engine/input/Input.h"
#include "engine/scene/GameLoop.h"
#include "engine/window/Window.h"
#include "legacy/ColorButton.h"
#include "legacy/InputManager.h"
#include "legacy/OrientationObserver.h"
#include "legacy/PackagePage.h"
#include "legacy/PlaneMeshes.h"
#include "legacy/PropValue.h"
#include "legacy/RenderTextureCamera.h"
#include "legacy/ScreenFit.h"
#include "legacy/ScrollView.h"
#include "legacy/SpriteTools.h"

using namespace quillow;
using namespace quillow::legacy;
using doctest::Approx;

namespace {

// Makes one world unit 100 pixels. The camera stands at the origin, so a view of {10, 10} spans -5
// to 5 both ways.
void LookAt(Vector2 view)
{
    Screen::SetSize(view * 100);
    Node::Root().AddChild("Camera").Add<Camera>().minimumView = view;
}

Vector2 PixelAt(Vector2 world)
{
    return Camera::WorldToPixel(world);
}

SpriteRef Square()  // One unit wide.
{
    return Sprite::Of(std::make_shared<Texture>(100, 100));
}

}  // namespace

TEST_CASE("whole tiles make a picture as large as asked for, or a little larger")
{
    Sprite sprite;
    sprite.size = {100, 100};
    sprite.border = {25, 25, 25, 25};
    // The borders take 50 of the width and the middle tile is 50 wide. 175 leaves 125, or two and
    // a half tiles, which is rounded up to three: 50 + 3 * 50 = 200.
    CHECK(FitToTiles(sprite, {175, 100}) == Vector2{200, 100});
    // A height of 20 is less than both borders together, so they alone remain: 50.
    CHECK(FitToTiles(sprite, {200, 20}) == Vector2{200, 50});
    // Strict rounding up would add a fourth tile for the tiny excess and give 250.
    CHECK(FitToTiles(sprite, {200.0001f, 100}).x == 200);  // As lengths of the world come out.
    // The borders now fill the whole width, which leaves a middle of 0 that no width can be
    // divided by.
    sprite.border = {50, 0, 50, 0};
    CHECK(FitToTiles(sprite, {130, 100}).x == 130);  // Nothing there could repeat.
}

TEST_CASE("the border of a stretched picture keeps its width in the world")
{
    Node& node = Node::Root().AddChild("Frame");
    // The scale differs by axis and one side is mirrored, yet the border stays 0.1 in the world:
    // 0.025 * 4 and 0.05 * 2. The mesh undoes the size of the scale, not its sign.
    node.SetLocalScale({4, -2, 1});
    auto& frame = node.Add<SpriteExpand>();
    frame.SetSprite(Square());
    frame.Commit();
    CHECK(frame.mesh.vertices[1].x - frame.mesh.vertices[0].x == Approx(0.025));
    CHECK(frame.mesh.vertices[4].y - frame.mesh.vertices[0].y == Approx(0.05));
    CHECK(frame.mesh.uv[5].x == Approx(0.1));
    // The sixteen vertices form nine quads, each of two triangles with three indices.
    CHECK(frame.mesh.triangles.size() == 54);
}

TEST_CASE("a button shows its states, and is found below another one")
{
    LookAt({10, 10});
    // The colliders are 2 wide, so Lower covers x from -1 to 1 and Upper from 0.5 to 2.5. They
    // overlap at 0.8, while -0.8 touches only Lower.
    const auto addButton = [](const char* name, Vector2 place) -> SpriteButton& {
        Node& node = Node::Root().AddChild(name);
        node.SetLocalPosition(place);
        node.Add<BoxCollider>().size = {2, 2, 1};
        node.Add<SpriteRenderer>();
        auto& button = node.Add<SpriteButton>();
        button.SetSpriteName("macaron_r");
        return button;
    };
    SpriteButton &lower = addButton("Lower", {0, 0}), &upper = addButton("Upper", {1.5f, 0});
    CHECK(SpriteButton::HitTest(PixelAt({0.8f, 0})) == &upper);
    // The list runs from the lowest to the one on top, which is the one that HitTest returns.
    CHECK(SpriteButton::HitTestAll(PixelAt({0.8f, 0})) == std::vector{&lower, &upper});
    CHECK(SpriteButton::HitTestAll(PixelAt({-0.8f, 0})) == std::vector{&lower});
    CHECK(SpriteButton::HitTestAll(PixelAt({0, 4})).empty());

    upper.buttonDownSprite = "macaron_g";
    upper.buttonPressedSprite = "macaron_b";
    auto& picture = *upper.GetNode().Find<SpriteRenderer>();
    // Asks the renderer anew at each call, as the button swaps the sprite between the checks.
    const auto shown = [&] { return picture.GetSprite()->name; };
    auto& tint = upper.GetNode().Add<ColorButton>();
    tint.targetObject = &upper.GetNode();
    tint.downColor = {1, 0, 0};
    tint.upColor = {0, 1, 0};
    // This outweighs upColor: after the release the picture has its own colour again and not
    // green.
    tint.upColorOriginal = true;
    GameLoop::Step();
    Input::Press(PixelAt({2, 0}));
    GameLoop::Step();
    CHECK(shown() == "macaron_g");
    CHECK(picture.color == Color{1, 0, 0});
    Input::Release(PixelAt({2, 0}));
    GameLoop::Step();
    // The pressed sprite appears on release and stays for a short time; ten steps later the normal
    // one is back.
    CHECK(shown() == "macaron_b");
    CHECK(picture.color == Color());
    GameLoop::Steps(10);
    CHECK(shown() == "macaron_r");
    Screen::SetSize({1080, 1920});
}

TEST_CASE("a progress bar shows the part that its value has reached")
{
    Node& node = Node::Root().AddChild("Bar");
    // The bar works on the shape of the renderer beside it, so this reference sees each Commit.
    const SpriteShape& shape = node.Add<SpriteRenderer>().shape;
    auto& bar = node.Add<SpriteProgress>();
    struct Case {
        float min, max, value, shown;
    };
    for (const auto [min, max, value, shown] :
         {Case{0, 10, 4, 0.4f}, {0, 10, 12, 1}, {10, 0, 7.5f, 0.25f}, {3, 3, 9, 0.25f}}) {
        CAPTURE(value);
        bar.min = min;
        bar.max = max;
        bar.value = value;
        bar.Commit();
        CHECK(shape.fillAmount == Approx(shown));
    }
    SetPropValue(bar, "max", 5.0f);  // By those who don't know what it is.
    CHECK(bar.max == 5);
    // The 9 is left over from the last case above.
    CHECK(GetPropValue<float>(bar, "value") == 9);
    CHECK(GetPropValue<float>(bar, "size") == 0);
}

TEST_CASE("a page centres its grid")
{
    auto& page = Node::Root().AddChild("Page").Add<PackagePage>();
    const auto makeItem = [](Node& parent) -> Node& { return parent.AddChild("Item"); };
    // Three columns and two rows of cells of 100 by 80, with gaps of 10 and 20. Centres lie 110
    // apart across and 100 apart upwards, so the columns are at -110, 0 and 110 and the rows at 50
    // and -50. Index 0 is the upper left cell, and index 6 is past the end, which gives null.
    page.Reset({3, 2, {10, 20}, {100, 80}, {}, makeItem});
    CHECK(page[0]->LocalPosition() == Vector3{-110, 50, -1});
    CHECK(page[5]->LocalPosition() == Vector3{110, -50, -1});
    CHECK_FALSE(page[6]);
}

TEST_CASE("a picture is stretched to the view, and its proportions only sideways")
{
    using enum Stretcher::STRETCH_SIDE;
    LookAt({10, 20});
    struct Case {
        Stretcher::STRETCH_SIDE side;
        bool rateMaintain;
        Vector2 size;
    };
    // The picture is 2 by 1. Stretched to a width of 10 it becomes 5 high if it keeps its
    // proportions and stays 1 high if not. Upwards the flag has no effect: the width stays 2.
    for (const auto& [side, rateMaintain, size] : {Case{BOTH, true, {10, 20}},
                                                   {HORIZONTAL, true, {10, 5}},
                                                   {HORIZONTAL, false, {10, 1}},
                                                   {VIRTICAL, true, {2, 20}}}) {
        CAPTURE(int(side));
        Node& node = Node::Root().AddChild("Picture");
        auto& picture = node.Add<SpriteRenderer>();
        picture.shape.stretch = Stretch::Sliced;
        picture.SetSize({2, 1});
        auto& stretcher = node.Add<Stretcher>();
        stretcher.side = side;
        stretcher.rateMaintain = rateMaintain;
        GameLoop::Step();
        CHECK(picture.Size() == size);
    }

    Node& parent = Node::Root().AddChild("Parent");
    // The scale of the parent counts: the plane is 2 * 2 = 4 wide in the world, so a view of 10 by
    // 20 needs 2.5 and 5.
    parent.SetLocalScale({2, 2, 1});
    Node& plane = parent.AddChild("Plane");
    plane.Add<PlaneMeshObject>();  // Two wide.
    plane.Add<Stretcher>();
    plane.AddChild("Wide").Add<PlaneMeshObject>().scale = {50, 50};  // Doesn't count.
    GameLoop::Step();
    CHECK(plane.LocalScale() == Vector3{2.5f, 5, 1});
    Screen::SetSize({1080, 1920});
}

TEST_CASE("an object keeps so many millimetres from the lower edge of the screen")
{
    LookAt({10, 10});
    // A density of 0 means that it is unknown; 160 dots per inch are then assumed, so 160 pixels
    // are 25.4 millimetres.
    Screen::dotsPerInch = 0;
    CHECK(ScreenMetrics::ConvertPixelToMillimeter(160) == Approx(25.4));
    Screen::dotsPerInch = 254;  // Ten pixels, a tenth of a unit, for each millimetre.
    CHECK(ScreenMetrics::ConvertPixelToMillimeter(25) == Approx(2.5));
    CHECK(ScreenMetrics::ConvertMillimeterToWorldLength(1) == Approx(0.1));
    Node& node = Node::Root().AddChild("AboveBanner");
    node.SetLocalPosition({3, 2, 1});
    auto& anchor = node.Add<BannerAnchor>();
    // The anchor acts as soon as it is added. Only the height changes, from 2 to the lower edge at
    // -5.
    CHECK(node.Position() == Vector3{3, -5, 1});
    anchor.offsetMilli = 20;
    BannerAnchor::SetBannerActive(false);
    // 20 millimetres are 200 pixels, or 2 units above the edge at -5.
    CHECK(node.Position().y == Approx(-3));
    // The density is static like the screen size, and later tests would otherwise measure with
    // 254.
    Screen::dotsPerInch = 400;
    Screen::SetSize({1080, 1920});
}

TEST_CASE("the view turns with the screen, which may be locked upright")
{
    auto& device = Device::Use<RecordingDevice>();
    LookAt({10, 20});
    OnlyOne<OrientationObserver>();
    int turns = 0;
    // Declared after the counter, so the subscription ends before the counter that its callback
    // writes to.
    const Subscription turning = OrientationObserver::onChange.Subscribe([&](auto) { ++turns; });
    Screen::SetSize({2000, 1000});
    GameLoop::Step();
    CHECK_FALSE(OrientationObserver::IsPortrate());
    // The minimum view of 10 by 20 is swapped once the screen is wider than high.
    CHECK(Camera::ViewSize() == Vector2{20, 10});
    CHECK(turns == 1);

    OrientationObserver::OrientationLock(true);
    CHECK(device.turning == ScreenTurning::Stay);
    // The device's own lock is noticed when focus comes back, so it must be set before RaiseFocus.
    // Lifting the lock of the game then leads to Upright and not to free turning.
    device.isRotationLocked = true;
    GameLoop::RaiseFocus(true);
    OrientationObserver::OrientationLock(false);
    CHECK(device.turning == ScreenTurning::Upright);
    GameLoop::Step();
    CHECK(OrientationObserver::IsPortrate());
    CHECK(turns == 1);  // The screen hasn't turned yet.
    // Only the new screen size swaps the view back and tells the listeners, although IsPortrate()
    // has already answered true.
    Screen::SetSize({1000, 2000});
    GameLoop::Step();
    CHECK(turns == 2);
    CHECK(Camera::ViewSize() == Vector2{10, 20});
    Screen::SetSize({1080, 1920});
}

TEST_CASE("anchors of both directions move an object together, and scale it")
{
    LookAt({5.625f, 10});
    Node& node = Node::Root().AddChild("Button");
    // Set up before it is added, because adding applies it at once: no step runs before the checks
    // below.
    auto anchor = std::make_unique<GUIAnchor2>();
    anchor->left = anchor->top = true;
    anchor->scale = GUIAnchor2::eScaleType::HORIZON;
    CHECK(anchor->range.ToString() == "min(0), max(2)");
    node.Add(std::move(anchor));
    CHECK(node.LocalScale().x == Approx(0.84375));
    CHECK(node.Position().x == Approx(0.5208).epsilon(0.001));
    CHECK(node.Position().y == Approx(0.9259).epsilon(0.001));
    Screen::SetSize({1080, 1920});
}

TEST_CASE("a way over the grid of nine calls what is registered for it")
{
    // Nine units in three cells put the centres at -3, 0 and 3, with 1 at the lower left. A point
    // at 1.5 lies between two cells.
    LookAt({9, 9});
    int calls = 0;
    // Callbacks are told apart by their pointer, so the same one must be kept for taking it back.
    const auto count = std::make_shared<const std::function<void()>>([&] { ++calls; });
    const auto other = std::make_shared<const std::function<void()>>([] {});
    CHECK(InputPatternManager::RegisterPattern("123", count));
    CHECK_FALSE(InputPatternManager::RegisterPattern("123", other));
    // The pattern belongs to count, so this call with another callback leaves it in place.
    InputPatternManager::UnRegisterPattern("123", other);
    // Takes a step after each point, so that no position is overwritten before the manager has
    // seen it, and one more after the release, when the way is looked up.
    const auto draw = [](std::vector<Vector2> way) {
        Input::Press(PixelAt(way.front()));
        for (const Vector2 point : way) {
            Input::Move(PixelAt(point));
            GameLoop::Step();
        }
        Input::Release(PixelAt(way.back()));
        GameLoop::Step();
    };
    // Points between cells do no harm on the way, as long as it begins inside one.
    draw({{-3, -3}, {-1.5f, -3}, {0, -3}, {1.5f, -3}, {3, -3}});
    CHECK(calls == 1);
    draw({{-1.5f, -3}, {0, -3}, {3, -3}});  // It began between two cells.
    // This way goes on to a fourth cell, so it is no longer "123".
    draw({{-3, -3}, {0, -3}, {3, -3}, {3, 0}});
    InputPatternManager::UnRegisterPattern("123", count);
    draw({{-3, -3}, {0, -3}, {3, -3}});
    CHECK(calls == 1);

    int escapes = 0;
    const Subscription escaping = InputManager::Instance().onEscape.Subscribe([&] { ++escapes; });
    // The step after the press counts as well, so the second press comes 31 frames after the first
    // and is too soon. The third comes 74 frames after the first and counts, as the dropped press
    // doesn't start the wait anew.
    const auto pressBack = [](int framesBefore) {
        GameLoop::Steps(framesBefore);
        Input::Press(Key::Back);
        Input::Release(Key::Back);
        GameLoop::Step();
    };
    pressBack(60);
    pressBack(30);
    pressBack(42);
    CHECK(escapes == 2);
    Screen::SetSize({1080, 1920});
}

// Hears of a scroll view by the name of its operation.
struct ScrollListener : Component {
    int calls = 0;
    void Describe(Fields& fields) override
    {
        // The name has to match the one in messageScrollEnd, by which the view finds this action.
        fields.Action("OnPage", [this] { ++calls; });
    }
};

TEST_CASE("a row of pages snaps to the neighbour after a quarter of the way")
{
    LookAt({20, 20});
    Node& node = Node::Root().AddChild("View");
    // Kept inactive until the items and the target are in place, so that the view starts with its
    // fields filled.
    node.SetActive(false);
    node.Add<BoxCollider>().size = {20, 20, 1};
    auto& view = node.Add<legacy::ScrollView>();
    view.itemRoot = &node.AddChild("Items");
    for (int i = 0; i < 3; ++i) {
        view.items.push_back(&view.itemRoot->AddChild("Item"));
        view.items.back()->SetLocalPosition({float(10 * i), 0, 0});
    }
    auto& listener = node.Add<ScrollListener>();
    view.targetObject = &node;
    view.messageScrollEnd = {"OnPage"};
    node.SetActive(true);
    GameLoop::Steps(2);

    struct Drag {
        float distance;
        int reached;
        double seconds;
        float end;
    };
    // Pages are 10 apart, so 2 falls short of a quarter and 3 passes it. The time is the square
    // root of the way still to go: 2 units back take 1.414 seconds, and 10 - 3 = 7 units onward
    // take 2.646.
    for (const auto [distance, reached, seconds, end] : {Drag{2, 0, 1.414, 0}, {3, 1, 2.646, -10}}) {
        CAPTURE(distance);
        Input::Press(PixelAt({0, 0}));
        Input::Move(PixelAt({-distance, 0}));
        GameLoop::Steps(2);
        CHECK(view.itemRoot->LocalPosition().x == Approx(-distance).epsilon(0.01));
        Input::Release(PixelAt({-distance, 0}));
        GameLoop::Step();
        CHECK(view.GetScrollIndex() == reached);
        // Stops just before the expected end, where the row must still be moving; six more steps
        // then carry it past that time.
        GameLoop::Steps(int(seconds * 60) - 3);
        CHECK(view.itemRoot->LocalPosition().x != end);
        GameLoop::Steps(6);
        CHECK(view.itemRoot->LocalPosition().x == Approx(end));
    }

    CHECK(listener.calls == 3);

    Input::Press(PixelAt({0, 0}));
    Input::Move(PixelAt({11, 0}));  // Beyond the view.
    GameLoop::Steps(2);
    // The row stays where the second drag left it, on page 1.
    CHECK(view.itemRoot->LocalPosition().x == Approx(-10));
    Input::Release(PixelAt({11, 0}));
    GameLoop::Step();

    view.SetScrollIndex(2, 0);
    // The index still says 2 while one item is left, so the next drag must come back to 0 without
    // reading past the list.
    view.items.resize(1);  // The shown one is gone.
    Input::Press(PixelAt({0, 0}));
    Input::Move(PixelAt({-3, 0}));
    GameLoop::Steps(2);
    Input::Release(PixelAt({-3, 0}));
    GameLoop::Step();
    CHECK(view.GetScrollIndex() == 0);
    Screen::SetSize({1080, 1920});
}

TEST_CASE("a disc goes from one colour to another, and a ring leaves its middle out")
{
    auto& spot = Node::Root().AddChild("Spot").Add<PlaneRoundSpotObject>();
    spot.innerRadius = 0.5f;
    spot.BuildMesh();
    // 36 points on the inner edge and 36 on the outer one; the 36 quads between them need 36 * 6 =
    // 216 indices.
    CHECK(spot.mesh.vertices.size() == 72);
    CHECK(spot.mesh.triangles.size() == 216);
    CHECK(Length(spot.mesh.vertices[0]) == Approx(0.5));
    spot.SetOuterBlur({1, 0, 0, 1});
    CHECK(spot.mesh.colors[0] == Color{1, 0, 0, 1});
    // The outer edge keeps the red and loses only its alpha, so the blend doesn't pass through
    // another colour.
    CHECK(spot.mesh.colors[71] == Color{1, 0, 0, 0});
}

TEST_CASE("a camera that shows nothing takes pictures in other proportions than the screen's")
{
    LookAt({10, 20});
    Node& node = Node::Root().AddChild("Photographer");
    // With a view of 20 by 10 this camera sees x from 40 to 60 and y from -5 to 5, away from what
    // the main one shows.
    node.SetLocalPosition({50, 0});
    auto& lens = node.Add<Camera>();
    lens.minimumView = {20, 10};
    auto& camera = node.Add<RenderTextureCamera>();
    camera.width = 8;
    camera.height = 4;
    CHECK(camera.BuildTexture2D()->GetPixel(7, 3).a == 0);  // There is no window.

    const Window window("Test", {100, 200});
    auto& plane = Node::Root().AddChild("Plane").Add<PlaneMeshObject>();  // In the upper right eighth.
    // A pixel covers 2.5 units. The region begins at pixel (55 - 40) / 2.5 = 6 across and (0 + 5)
    // / 2.5 = 2 upwards, so columns 6 and 7 of rows 2 and 3 are red, and the neighbours show the
    // opaque black background.
    plane.region = {{55, 0}, {60, 5}};
    plane.color = {1, 0, 0, 1};
    plane.BuildMesh();
    const auto picture = camera.BuildTexture2D();
    CHECK(picture->GetPixel(7, 3) == Color{1, 0, 0, 1});
    CHECK(picture->GetPixel(6, 2) == Color{1, 0, 0, 1});
    CHECK(picture->GetPixel(5, 3) == Color{0, 0, 0, 1});
    CHECK(picture->GetPixel(7, 1) == Color{0, 0, 0, 1});
    // Taking a picture leaves the view of the main camera as it was.
    CHECK(Camera::ViewSize() == Vector2{10, 20});
    lens.background = {0, 0, 1, 1};
    camera.Clear(*picture);
    CHECK(picture->GetPixel(7, 3) == Color{0, 0, 1, 1});
    Screen::SetSize({1080, 1920});
}
