/*
 * Builds a small world of scenes, popups and an overlay, leads it through its changes and saves
 * the moments as one sheet. BuildScenes fills the scenes Tools and Other and sets the popups and
 * the bar beside them; Show then gives orders to Scene, steps the script and photographs through a
 * camera that draws into a texture. Nearly all of it hangs under one Gallery node, so destroying
 * that node clears it away. The action for the swipe is kept outside, in lighting, and must be
 * unregistered before its scene goes.
 */
#include "scripting/LegacyGallery.h"

#include <filesystem>
#include <fstream>

#include "engine/device/Screen.h"
#include "engine/draw/Camera.h"
#include "engine/input/BoxCollider.h"
#include "engine/input/Input.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Resources.h"
#include "engine/ui/Label.h"
#include "foundation/TextureTool.h"
#include "legacy/ChainPopBuilder.h"
#include "legacy/ColorButton.h"
#include "legacy/InputManager.h"
#include "legacy/MessageBlock.h"
#include "legacy/OrientationObserver.h"
#include "legacy/PackagePage.h"
#include "legacy/PlaneMeshes.h"
#include "legacy/PopupAnimation.h"
#include "legacy/PuddingAnimation.h"
#include "legacy/RenderTextureCamera.h"
#include "legacy/Scene.h"
#include "legacy/SceneGraph.h"
#include "legacy/ScreenFit.h"
#include "legacy/ScrollView.h"
#include "legacy/SpriteTools.h"
#include "scripting/OthersHidden.h"
#include "scripting/Script.h"
#include "scripting/TemporaryFolder.h"

namespace quillow {
namespace legacy {
namespace {

// Of the same shape as the view below, at 50 pixels per unit: 10.8 * 50 = 540 and 19.2 * 50 = 960.
constexpr Vector2 momentSize{540, 960};  // Pixels
constexpr Vector2 view{10.8f, 19.2f};
constexpr int momentColumns = 3;
// Digits of a grid with 1 at the lower left and 9 at the upper right, so this draws an N. Each
// digit is a neighbour of the one before, so no cell is crossed unnamed.
constexpr const char* swipe = "7415963";
// Kept because the same pointer is needed to unregister it.
InputPatternManager::Action lighting;  // Of the discs in the newest scene.

// Without a size the picture keeps the one its sprite gives it. The node is named after the
// sprite.
SpriteRenderer& AddPicture(Node& parent, const char* sprite, Vector2 place, Vector2 size = {})
{
    Node& node = parent.AddChild(sprite);
    node.SetLocalPosition({place.x, place.y});
    auto& picture = node.Add<SpriteRenderer>();
    picture.SetSprite(sprite);
    if (size != Vector2{}) picture.SetSize(size);
    return picture;
}

void AddTitle(Node& parent, const std::string& text, Vector2 place)
{
    auto& label = parent.AddChild("Title").Add<Label>();
    label.GetNode().SetLocalPosition({place.x, place.y});
    label.text = text;
    label.size = 0.5f;
    label.material = "HeadlineBlack";
    label.color = {0.35f, 0.16f, 0.43f};
}

// Switches the object on once it is complete, so that its components find all that belongs to it.
template <class T, class Fill>
T& AddTool(Node& parent, const char* name, Vector2 place, const Fill& fill)
{
    Node& node = parent.AddChild(name);
    // The title belongs to the parent, so neither the scale of the tool nor its being switched off
    // touches it. An empty name gives no title.
    if (*name) AddTitle(parent, name, place + Vector2{0, 1.5f});
    node.SetActive(false);
    node.SetLocalPosition({place.x, place.y});
    T& tool = node.Add<T>();
    fill(tool);
    node.SetActive(true);
    return tool;
}

void FillTools(Node& scene)
{
    auto& ground = AddPicture(scene, "card", {});
    ground.shape.stretch = Stretch::Sliced;
    ground.GetNode().Add<Stretcher>();

    auto& tiled = AddPicture(scene, "", {-2.7f, 6.5f});
    // A copy, so that the border does not reach others who use this sprite. A quarter of the width
    // on each side leaves half of it for the middle.
    Sprite frame = *Sprites::Get("macaron_g");
    const float border = frame.size.x / 4;
    frame.border = {border, border, border, border};
    tiled.SetSprite(std::make_shared<const Sprite>(frame));
    tiled.shape.stretch = Stretch::Tiled;
    // Worked out in the units of the sprite, then divided by unitsPerWorldUnit for SetSize.
    tiled.SetSize(FitToTiles(frame, frame.size * Vector2{2.6f, 1.2f}) * (1 / frame.unitsPerWorldUnit));
    AddTitle(scene, "Whole tiles", {-2.7f, 8});

    AddTool<SpriteExpand>(scene, "SpriteExpand", {2.7f, 6.5f}, [](SpriteExpand& frame) {
        frame.SetSprite(Sprites::Get("macaron_b"));
        frame.GetNode().SetLocalScale({3, 1.5f, 1});
    });
    // One title for both bars, which stand at -3.4 and -2 with -2.7 between them; they get empty
    // names for that reason.
    AddTitle(scene, "SpriteProgress", {-2.7f, 4.5f});
    for (const auto style : {SpriteProgress::eSTYLE::eLANDSCAPE, SpriteProgress::eSTYLE::ePORTRATE})
        AddTool<SpriteProgress>(scene, "", {style == SpriteProgress::eSTYLE::eLANDSCAPE ? -3.4f : -2, 3},
                                [&](SpriteProgress& bar) {
                                    bar.GetNode().Add<SpriteRenderer>().SetSprite("macaron_y");
                                    bar.eStyle = style;
                                    bar.value = 6;
                                });
    AddTool<SpriteButton>(scene, "SpriteButton", {2.7f, 3}, [](SpriteButton& button) {
        button.GetNode().Add<SpriteRenderer>();
        button.SetSpriteName("macaron_r");
    });
    AddTool<PackagePage>(scene, "PackagePage", {-2.7f, -0.5f}, [](PackagePage& page) {
        page.Reset({3, 2, {0.1f, 0.1f}, {1, 1}, {}, [](Node& parent) -> Node& {
                        return AddPicture(parent, "macaron_g", {}, {1, 1}).GetNode();
                    }});
    });
    AddTool<ScrollView>(scene, "ScrollView", {2.7f, -0.5f}, [](ScrollView& list) {
        list.GetNode().Add<BoxCollider>().size = {4, 2, 1};
        list.itemRoot = &list.GetNode().AddChild("Items");
        for (const char* item : {"macaron_r", "macaron_y", "macaron_p"})
            list.items.push_back(&AddPicture(*list.itemRoot, item, {1.3f * float(list.items.size()), 0}).GetNode());
    });
    AddTool<PlaneRoundSpotObject>(scene, "Disc", {-3.5f, -4},
                                  [](PlaneRoundSpotObject& spot) { spot.SetOuterBlur({1, 0.3f, 0.6f}); });
    AddTool<PlaneRoundSpotObject>(scene, "Ring", {0, -4}, [](PlaneRoundSpotObject& spot) {
        spot.innerRadius = 0.5f;
        spot.innerColor = {1, 0.8f, 0.2f};
        spot.outerColor = {0.3f, 0.6f, 1};
    });
    // Kept for the button that follows at the same place, which colours this plane.
    Node& plane = AddTool<PlaneMeshObject>(scene, "ColorButton", {3.5f, -4}, [](PlaneMeshObject& area) {
                      area.colors.resize(4);
                  }).GetNode();
    AddTool<ColorButton>(scene, "", {3.5f, -4}, [&](ColorButton& button) {
        PointerEvent press;
        button.targetObject = &plane;
        button.downColor = {0.2f, 0.8f, 0.4f};
        // Pressed directly, without Input, so that the picture shows the button held down. Target
        // and colour have to be set before.
        button.OnPress(press);
    });
    AddTool<PuddingAnimation>(scene, "PuddingAnimation", {-2.7f, -7.5f}, [](PuddingAnimation& pudding) {
        pudding.GetNode().Add<SpriteRenderer>().SetSprite("macaron_r");
        pudding.targetScale = {1.3f, 0.7f};
    });
    AddTool<ChainPopBuilder>(scene, "ChainPopBuilder", {2.7f, -7.2f}, [](ChainPopBuilder& chain) {
        // Two rows of three around the middle: i = 4 gives x = 1 - 1 = 0 and y = 1 - 0.5 = 0.5.
        for (int i = 0; i < 6; ++i)
            AddPicture(chain.GetNode(), "macaron_b", {float(i % 3) - 1, float(i / 3) - 0.5f}, {0.9f, 0.9f})
                .GetNode()
                .Add<BoxCollider>();
        chain.popIntervalSec = 0.2f;
    });
}

// Takes '1' to '9', row by row from the bottom. '7' is cell 6, so column -1 and row 1, which gives
// {-3.6, 6.4}.
Vector2 CellMiddle(char digit)  // Of the grid in which swipes are read.
{
    const int cell = digit - '1';
    return Vector2{float(cell % 3 - 1), float(cell / 3 - 1)} * view * (1 / 3.0f);
}

// The game has none of its own: these are read from files made for the picture.
void AddWidget(Node& parent)
{
    const TemporaryFolder folder;
    std::filesystem::create_directories(folder / "templates/widgets");
    // The stream is a temporary and closes at the end of the statement, so the file is complete
    // before it is read.
    std::ofstream(folder / "SceneGraph.txt") << R"({"uScenes": [{"name": "Gallery", "scenes": ["Tools", "Other"]}]})";
    std::ofstream(folder / "templates/widgets/PuddingAnimation.json")
        << R"({"name": "Widget", "components": [{"type": "SpriteRenderer", "sprite": "macaron_y"},
                                                {"type": "PuddingAnimation"}]})";
    Resources::SetFolder(folder);
    CreateWidget<PuddingAnimation>(parent)->GetNode().SetLocalPosition({2.7f, 2.6f});
    AddTitle(parent, "Widget", {2.7f, 3.8f});
    const SceneGraph::EngineScene graph = SceneGraph::Get().value().uScenes.at(0);
    AddTitle(parent, "SceneGraph", {-2.7f, 3.8f});
    AddTitle(parent, graph.scenes[0] + ", " + graph.scenes[1], {-2.7f, 2.6f});
    // Set back while the temporary folder still exists, since that one ends with this function.
    Resources::SetFolder(Resources::DefaultFolder());
}

void FillNextScene(Node& scene)
{
    AddTool<PlaneMeshObject>(scene, "", {}, [](PlaneMeshObject& ground) {
        // Spans the whole view around the middle of the scene.
        ground.region = {view * -0.5f, view * 0.5f};
        ground.colors = {{1, 0.8f, 0.8f}, {1, 1, 0.8f}, {0.8f, 0.8f, 1}, {0.8f, 1, 0.8f}};
    });
    AddWidget(scene);
    AddTitle(scene, "InputPatternManager", {0, 8.5f});
    for (char digit = '1'; digit <= '9'; ++digit) {
        // Named by its digit, by which the action below finds it again.
        Node& disc = scene.AddChild({digit});
        disc.SetLocalPosition(CellMiddle(digit));
        auto& spot = disc.Add<PlaneRoundSpotObject>();
        // (10.8 + 19.2) / 20 = 1.5, so a disc is 3 wide in a cell of 3.6 and neighbours do not
        // touch.
        spot.outerRadius = (view.x + view.y) / 20;
        spot.SetOuterBlur({0.8f, 0.8f, 0.9f});
    }
    // A run that ended with an exception leaves its action registered. It goes now, while lighting
    // still points to it; after the next line nothing here could name it.
    InputPatternManager::UnRegisterPattern(swipe, lighting);
    // Holds a reference to the scene, so it must not be called once the scene is destroyed.
    lighting = std::make_shared<const std::function<void()>>([&scene] {
        for (const char* digit = swipe; *digit; ++digit)
            scene.FindNode({digit, 1})->Find<PlaneRoundSpotObject>()->SetColor({0.3f, 0.7f, 1});
    });
    InputPatternManager::RegisterPattern(swipe, lighting);
    AddTitle(scene, "GUIAnchor2", {0, -2.6f});
    for (const bool isLeft : {true, false}) {  // As if on a screen of 2:3, which is wider.
        Node& node = AddPicture(scene, "macaron_g", {isLeft ? -5.6f : 5.6f, -2.6f}).GetNode();
        // Made apart from the node, so that its side is already chosen when the node receives it.
        auto anchor = std::make_unique<GUIAnchor2>();
        (isLeft ? anchor->left : anchor->right) = true;
        node.Add(std::move(anchor));
    }
    AddTitle(scene, "BannerAnchor", {0, -3.8f});
    AddPicture(scene, "macaron_p", {}).GetNode().Add<BannerAnchor>().offsetMilli = 3;
}

// One step for each cell, so that the game sees the finger in all of them. The first move goes to
// where the press was, and the release stays in the last cell.
void Swipe(Script& script)
{
    Input::Press(Camera::WorldToPixel(CellMiddle(*swipe)));
    for (const char* digit = swipe; *digit; ++digit) {
        Input::Move(Camera::WorldToPixel(CellMiddle(*digit)));
        script.Step();
    }
    Input::Release(Input::Position());
    script.Step();
}

// Answers for a scene, a popup and an overlay alike, so one component serves every root; it has
// nothing to do on entering or leaving.
struct GalleryScreen : Component, IGameScene, IPopupWnd, IUIOverlay {
    void OnEnterScene(const ScreenValue&) override {}
    void OnLeaveScene() override {}
    void OnEnterPopup(const ScreenValue&) override {}
    void OnEnterUIOveray(const ScreenValue&) override {}
    void OnLeaveUIOveray() override {}
};

// Switched off from the start, so that a root is not seen until Scene is told to show it.
Node& AddRoot(Node& container, const char* name)
{
    Node& root = container.AddChild(name);
    root.SetActive(false);
    root.Add<GalleryScreen>();
    root.AddChild("curtain").Add<BoxCollider>();
    return root;
}

void BuildScenes(Node& gallery)
{
    Node& scenes = gallery.AddChild("GameScene");
    FillTools(AddRoot(scenes, "Tools"));
    FillNextScene(AddRoot(scenes, "Other"));
    Node& bar = AddRoot(gallery.AddChild("UIOverlay"), "Bar");
    AddPicture(bar, "button_green", {0, -9}, {5, 0.8f}).shape.stretch = Stretch::Sliced;
    bar.sortingOrder = 5;
    Node& popups = gallery.AddChild("PopupWnd");
    for (const char* name : {"First", "Second"}) {
        Node& popup = AddRoot(popups, name);
        const bool isFirst = popup.name == "First";
        Node& body = popup.AddChild("Body");
        AddPicture(body, isFirst ? "card_white" : "card", isFirst ? Vector2{0, 1} : Vector2{0.6f, -1}, {7, 5})
            .shape.stretch = Stretch::Sliced;
        AddTitle(body, name, isFirst ? Vector2{0, 2.5f} : Vector2{0.6f, -1});
        auto& motion = popup.Add<PopupAnimation>();
        motion.target = &body;
        motion.showDirection = DIRECTION::UP;
        // What follows is for the second popup alone.
        if (isFirst) continue;
        // 32.4 units to the side, while the main camera sees only 5.4 to each side of its middle.
        popup.SetLocalPosition({3 * view.x, 0});  // Elsewhere, with a camera of its own.
        auto& camera = popup.AddChild("cam").Add<Camera>();
        camera.minimumView = view;
        camera.isOfParent = true;
    }
}

// Returned switched off, for the caller to show. Plane and message are assigned before the colour
// and the text that are meant for them.
MessageBlock& AddMessage(Node& gallery)
{
    Node& node = gallery.AddChild("MessageBlock");
    // Far above the 5 of the bar, so that the message covers it.
    node.sortingOrder = 100;
    node.SetActive(false);
    auto& block = node.Add<MessageBlock>();
    auto& plane = node.AddChild("Plane").Add<PlaneMeshObject>();
    plane.region = {{-0.5f, -0.5f}, {0.5f, 0.5f}};
    block.plane = &plane.GetNode();
    block.SetPlaneColor({0.2f, 0.1f, 0.3f});
    block.circle = &AddPicture(node, "macaron_p", {}, {0.2f, 0.2f}).GetNode();
    block.message = &node.AddChild("Message").Add<Label>();
    block.message->size = 3;
    block.SetText("A moment, please");
    return block;
}

void Show(Script& script, const std::string& file)
{
    // Declared first and therefore destroyed last, after the gallery is gone.
    const OthersHidden others;
    const Vector2 oldSize = Screen::size;
    script.SetScreen(momentSize);
    Node& gallery = Node::Root().AddChild("Gallery");
    auto& camera = gallery.AddChild("Camera").Add<Camera>();
    camera.minimumView = view;
    BuildScenes(gallery);

    Node& lens = gallery.AddChild("Photographer");
    lens.Add<Camera>().minimumView = view;
    auto& photographer = lens.Add<RenderTextureCamera>();
    photographer.useFullScreen = true;
    script.TakePicture();  // Opens the window that it needs.

    std::vector<std::shared_ptr<Texture>> moments;
    // Steps first and photographs then, so the number is the age of the moment since the last
    // order.
    const auto take = [&](int frames) {
        script.Step(frames);
        moments.push_back(photographer.BuildTexture2D());
    };
    Scene::ChangeTo("Tools");
    Scene::ShowOverlay("Bar");
    gallery.FindInChildren<ScrollView>()->SetScrollIndex(1, 0.5f);
    take(90);
    Scene::ShowPopup("First");
    script.Step(60);
    Scene::ShowPopup("Second");
    // The same popup twice: nine frames after it was called, and sixty frames later.
    take(9);
    take(60);
    // Closed in the reverse of the order in which they were opened.
    for (const char* popup : {"Second", "First"}) {
        Scene::ClosePopup(popup);
        script.Step(40);
    }
    Scene::ChangeTo("Other");
    script.Step(90);
    // The scene has had 90 frames to arrive, so the swipe meets its discs; the next picture shows
    // those it has lit.
    Swipe(script);
    take(1);
    Scene::ChangeTo("Tools");
    script.Step(90);
    for (const char* transition : {"Spotlight", "StarSpotlight", "HexagonSpotlight", "Fade"}) {
        Scene::SetTransitionName(transition);
        Scene::ChangeTo("Other");
        // Taken in the midst of the change, for Fade a little earlier. The 90 frames after it let
        // the change end before the way back begins.
        take(transition == std::string("Fade") ? 12 : 18);
        script.Step(90);
        Scene::ChangeTo("Tools");
        script.Step(90);
    }
    AddMessage(gallery).Show(camera);
    take(40);
    // Nine moments come together above, so (9 + 2) / 3 gives 3 rows and a sheet of 1620 by 2880
    // pixels.
    const int rows = (int(moments.size()) + momentColumns - 1) / momentColumns;
    Texture sheet(int(momentSize.x) * momentColumns, int(momentSize.y) * rows);
    TextureTool::MergeTexture2D(sheet, moments, momentColumns, rows);
    if (!sheet.SavePng(file)) throw ScriptError("cannot write " + file);

    // Before the gallery is destroyed, because the action refers to a scene in it.
    InputPatternManager::UnRegisterPattern(swipe, lighting);
    OnlyOne<OrientationObserver>().GetNode().DestroyNow();
    gallery.DestroyNow();
    script.SetScreen(oldSize);
}

}  // namespace
}  // namespace legacy

void AddLegacyGallery(Script& script)
{
    script.Add("legacy FILE.png", "saves a picture of the older scene director's changes, popups and display tools",
               [&script](Script::Words& words) { legacy::Show(script, Script::ReadPath(words)); });
}

}  // namespace quillow
