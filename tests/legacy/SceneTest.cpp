/*
 * Checks the scene director: changing scenes, stacking and queueing popups, overlays, locks, the
 * back key, transitions, loading another engine scene, and the motions and lookups around them.
 * Stage builds three containers with the same three roots in each, and the components on them add
 * what they are told to one shared text. Tests make a request, let game time pass and compare that
 * text, which shows both which hooks ran and in what order.
 */
#include "engine/data/Preferences.h"
#include "engine/draw/Camera.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/input/BoxCollider.h"
#include "engine/input/Input.h"
#include "engine/scene/GameLoop.h"
#include "foundation/Debugger.h"
#include "foundation/TaskManager.h"
#include "legacy/ChainPopBuilder.h"
#include "legacy/Fades.h"
#include "legacy/GUISceneSpotlight.h"
#include "legacy/Lookups.h"
#include "legacy/PopupAnimation.h"
#include "legacy/Scene.h"
#include "legacy/SceneGraph.h"
#include "tests/AssetFolder.h"
#include "tests/ads/AdsFixture.h"

using namespace quillow;
using namespace quillow::legacy;

namespace {

// Notes what it is told, as "A.OnEnterScene".
struct Screen : Component, IGameScene, IPopupWnd, IUIOverlay, IAnimationHandler {
    // Shared by all screens, so that the order of calls between different nodes can be read from
    // it.
    static inline std::string told;
    void Tell(const char* hook) const { told += GetNode().name + "." + hook + " "; }
    void Greet(int number) { told += GetNode().name + std::to_string(number) + " "; }

    void DoDataExchange() override { Tell("Data"); }
    void OnEnterScene(const ScreenValue&) override { Tell("Enter"); }
    void OnDidEnterScene() override { Tell("DidEnter"); }
    void OnWillLeaveScene() override { Tell("WillLeave"); }
    void OnLeaveScene() override { Tell("Leave"); }
    // A popup opened without a parameter is still given a node pointer, so As<Node*>() tells the
    // two cases apart.
    void OnEnterPopup(const ScreenValue& param) override { Tell(param.As<Node*>() ? "Enter" : "EnterWithParam"); }
    void OnLeavePopup() override { Tell("Leave"); }
    void OnEnterUIOveray(const ScreenValue&) override { Tell("Enter"); }
    void OnLeaveUIOveray() override { Tell("Leave"); }
    // Showing and hiding take 0.2 seconds each; the waits of 0.3 and 0.6 in the tests are chosen
    // to outlast one motion, or a closing and the next opening.
    Task<> CoShowAnimation() override { co_await Seconds(0.2); }
    Task<> CoHideAnimation() override { co_await Seconds(0.2); }
};

const Registered<Screen> screen("TestScreen");

struct BackKey : Component, IRoot {
    void OnEscape() override { Screen::told += GetNode().name + ".Escape "; }
};

struct Stage : QuietLog {
    Stage()
    {
        Debugger::Initialize();
        // The text is static, so notes of an earlier test would otherwise show up in this one.
        Screen::told.clear();
        for (const char* container : {"GameScene", "PopupWnd", "UIOverlay"}) {
            Node& node = Node::Root().AddChild(container);
            for (const char* name : {"A", "B", "C"}) AddRoot(node, name);
        }
    }
    // Gives the root all that the director works with: hooks, an answer to the back key and a
    // curtain with a collider.
    static Node& AddRoot(Node& container, const char* name)
    {
        Node& root = container.AddChild(name);
        root.Add<Screen>();
        root.Add<BackKey>();
        root.AddChild("curtain").Add<BoxCollider>();
        root.sortingOrder = 2;
        return root;
    }
    // Goes one step past the time, so that what ends exactly then has happened: 0.5 seconds are 31
    // steps.
    static void Wait(double seconds) { GameLoop::Steps(int(seconds * 60) + 1); }
    // Hands out the notes and empties them, so a check sees only what came after the one before
    // it.
    static std::string Told() { return std::exchange(Screen::told, {}); }
    // The root must have a child named "curtain", as the result is used without a check for null.
    // FindNode needs a node that isn't const, but nothing is changed here.
    static bool HasCurtain(const Node& root) { return const_cast<Node&>(root).FindNode("curtain")->IsActiveSelf(); }
    static void Enter(const char* scene)
    {
        // Leaving and entering take about a second together. The notes made on the way are thrown
        // away, so a test begins with an empty text.
        Scene::ChangeTo(scene);
        Wait(1.1);
        Told();
    }
};

// Another engine scene, which holds one scene.
struct Town : AssetFolder {
    explicit Town(const std::string& scene)
    {
        const std::string curtain = R"("children": [{"name": "curtain", "components": [{"type": "BoxCollider"}]}])";
        // The template is a whole engine scene with its own three containers, whose only scene
        // bears the given name.
        Write("templates/Town.json", R"({"name": "Town", "children": [{"name": "PopupWnd"}, {"name": "UIOverlay"},
            {"name": "GameScene", "children": [{"name": ")" +
                                         scene + R"(", "components": [{"type": "TestScreen"}], )" + curtain + "}]}]}");
    }
};

struct InterstitialReady : Ads {
    InterstitialReady()
    {
        Start();
        manager.Run(AdManager::useAllConfigured);
        Step();
        // The load can be reported only after the manager has run and a step has passed.
        network.Raise(AdType::INTERSTITIAL, {AdEvent::Loaded});
    }
};

}  // namespace

TEST_CASE("without a scene the director answers that nothing is open")
{
    // There is no Stage here, so the director has to answer without any containers.
    CHECK_FALSE(Scene::SendMessage(&Screen::Greet, 1));
    CHECK_FALSE(Scene::IsPopupOpen());
    CHECK_FALSE(Scene::CurrentScene());
    CHECK_FALSE(Scene::Back());
}

TEST_CASE("a scene is left for half a second, and the next entered for as long")
{
    const Stage stage;
    Stage::Enter("A");
    Scene::ChangeTo("B");
    // The old scene is told at once, before any step.
    CHECK(Stage::Told() == "A.WillLeave ");
    Stage::Wait(0.5);
    // Data comes before Enter, and B.DidEnter has to wait until the second half is over.
    CHECK(Stage::Told() == "A.Leave B.Data B.Enter ");
    CHECK(Scene::IsSceneChanging());
    Stage::Wait(0.5);
    CHECK(Stage::Told() == "B.DidEnter ");
    CHECK_FALSE(Scene::IsSceneChanging());
    CHECK_FALSE(Stage::HasCurtain(*Scene::CurrentScene()));
    // The fallback of -1 would fail, so a boot time must have been stored.
    CHECK(Preferences::GetFloat("boottime", -1) >= 0);

    REQUIRE(Scene::Back());
    Stage::Wait(1.1);
    CHECK(Scene::CurrentScene()->name == "A");
    CHECK_FALSE(Scene::Back());  // What is left on the way back is not remembered.
}

TEST_CASE("the history keeps the ten newest scenes, and an unknown scene changes nothing")
{
    const Stage stage;
    Stage::Enter("A");
    Scene::ChangeTo("Nowhere");
    CHECK_FALSE(Scene::IsSceneChanging());
    CHECK(Scene::CurrentScene()->name == "A");
    Scene::AddHistory("C");
    // Ten newer names push "C" out. None of those left exists, so Back finds nothing to go to; had
    // "C" been kept, it would have gone there.
    for (int i = 0; i < 10; ++i) Scene::AddHistory("Gone");
    CHECK_FALSE(Scene::Back());
}

TEST_CASE("popups stack, and those that wait come one after another")
{
    const Stage stage;
    Stage::Enter("A");
    int answer = 0;
    // The callback gets the value given to ClosePopup, 7 below; Or(0) stands in for a value that
    // isn't a number.
    Scene::QueuePopup("A", {}, [&](const ScreenValue& value) { answer = value.Or(0); });
    Scene::QueuePopup("B", "a text");
    Scene::QueuePopup("C");
    CHECK_FALSE(Scene::ClosePopup("A"));  // It is still coming.
    Stage::Wait(0.3);
    CHECK(Stage::Told() == "A.Data A.Enter ");
    // The scene is covered while a popup is over it.
    CHECK(Stage::HasCurtain(*Scene::CurrentScene()));

    REQUIRE(Scene::ClosePopup("A", 7));
    // "B" is still waiting behind "A", so there is nothing of that name to close.
    CHECK_FALSE(Scene::ClosePopup("B"));
    Stage::Wait(0.6);
    CHECK(answer == 7);
    CHECK(Stage::Told() == "A.Leave B.Data B.EnterWithParam ");

    const int depth = Scene::CurrentPopup()->sortingOrder;
    // ShowPopup doesn't join the queue: "A" opens over "B" at once, while "C" goes on waiting.
    Scene::ShowPopup("A");  // Over B.
    Stage::Wait(0.3);
    CHECK(Scene::CurrentPopup()->sortingOrder == depth + 1);
    CHECK(Scene::SendMessage(&Screen::Greet, 5));
    // The message reaches the scene and both popups; the scene and one popup are both named A.
    CHECK(Stage::Told() == "A.Data A.Enter A5 A5 B5 ");
    // Closing goes from the top down, and "C" leaves the queue only after "B" has gone.
    for (const char* name : {"A", "B", "C"}) {
        CHECK(Scene::CurrentPopup()->name == name);
        CHECK(Scene::ClosePopup("Nobody"));  // A log line, and the one on top closes all the same.
        Stage::Wait(0.6);
    }
    CHECK_FALSE(Scene::IsPopupOpen());
    CHECK_FALSE(Stage::HasCurtain(*Scene::CurrentScene()));
}

TEST_CASE("a popup may stand elsewhere, with a camera of its own")
{
    const Stage stage;
    Camera& main = Node::Root().AddChild("Camera").Add<Camera>();
    Stage::Enter("A");
    Node& popup = *Node::Root().FindNode("PopupWnd/B");
    auto& camera = popup.AddChild("cam").Add<Camera>();
    // Marks the camera as the popup's own, so that PopupCamera returns it while the scene keeps
    // the main one.
    camera.isOfParent = true;
    camera.minimumView = {100, 100};
    Scene::ShowPopup("B");
    CHECK(Scene::PopupCamera() == &camera);
    CHECK(Scene::SceneCamera() == &main);
    Scene::Lock();
    // The curtain has to grow with the view of this camera, which is 100 wide, or touches at its
    // sides would get through.
    CHECK(popup.FindNode("curtain")->Find<BoxCollider>()->size.x >= 120);
    CHECK_FALSE(Scene::TopOverlayCamera());
    Scene::ShowOverlay("C");
    // The overlay brings no camera, so the main one serves it.
    CHECK(Scene::TopOverlayCamera() == &main);
    Scene::TurnOnCamera(popup, false);
    CHECK_FALSE(camera.IsRunning());
    CHECK_FALSE(Stage::HasCurtain(popup));
}

TEST_CASE("an overlay takes touches only while it is shown")
{
    const Stage stage;
    Stage::Enter("A");
    Scene::ShowOverlay("B");
    Node& overlay = *Node::Root().FindNode("UIOverlay/B");
    CHECK(overlay.IsActive());
    CHECK_FALSE(Stage::HasCurtain(overlay));
    Scene::Lock();
    // Locks don't add up: three calls are undone by a single Unlock, and the last one decides the
    // text.
    Scene::Lock("Wait");
    Scene::Lock(true);
    CHECK(ScreenLock::Text() == "Loading...");
    CHECK(Stage::HasCurtain(overlay));
    Scene::Unlock();
    CHECK_FALSE(Scene::IsLocked());
    CHECK_FALSE(Stage::HasCurtain(overlay));
    Scene::CloseOverlay("B");
    CHECK_FALSE(overlay.IsActive());
    // The overlay is left at once when it is closed, with no step in between.
    CHECK(Stage::Told() == "B.Data B.Enter B.Leave ");
}

TEST_CASE("the back key goes to what is on top, once a second at most")
{
    const Stage stage;
    Stage::Enter("A");
    // Runs one step after the press, so that the director hears of it before the notes are taken.
    const auto pressBack = [](double secondsBefore) {
        Stage::Wait(secondsBefore);
        Input::Press(Key::Back);
        Input::Release(Key::Back);
        GameLoop::Step();
        return Stage::Told();
    };
    Scene::SetEnableAndroidEscapeEvent(true);
    Scene::CurrentScene()->Add<BackKey>();  // Both hear of it.
    CHECK(pressBack(1) == "A.Escape A.Escape ");
    CHECK(pressBack(0.5) == "");
    Scene::ShowPopup("B");
    Stage::Wait(0.3);
    Stage::Told();
    // More than a second has passed since the first press. The one swallowed in between did not
    // start the wait anew, and only the popup hears this one, not the scene below.
    CHECK(pressBack(0.3) == "B.Escape ");
    Scene::Lock();
    CHECK(pressBack(1.1) == "");
    Scene::Unlock();
    // Works right after the unlock, so the press made under the lock did not use up the second.
    CHECK(pressBack(0) == "B.Escape ");
    Scene::SetEnableAndroidEscapeEvent(false);
    CHECK(pressBack(1.1) == "");
}

TEST_CASE("every transition comes to its end")
{
    const Stage stage;
    Stage::Enter("A");
    for (const char* name : {"Delay", "Spotlight", "StarSpotlight", "HexagonSpotlight", "Fade"}) {
        CAPTURE(name);
        Scene::SetTransitionName(name);
        CHECK(Scene::TransitionName() == name);
        // Only the first round goes from A to B. The later ones change from B to B, which must
        // also run to its end.
        Scene::ChangeTo("B");
        Stage::Wait(1.3);
        CHECK_FALSE(Scene::IsSceneChanging());
        CHECK_FALSE(Scene::IsLocked());
    }
}

TEST_CASE("another engine scene takes the place of the old one, after the shortest loading time")
{
    const Town town("A");
    const Stage stage;
    Stage::Enter("B");
    // There is no template of that name, so the change is refused before anything is left.
    Scene::ChangeEngineScene("Nowhere", "A", {}, Scene::pass);
    CHECK_FALSE(Scene::IsSceneChanging());
    for (const char* name : {"A", "C"}) {
        Scene::ShowPopup(name);
        // "B" is queued twice, once behind "A" and once behind "C", and each entry is dropped with
        // a line of its own.
        Scene::QueuePopup("B");
    }
    // Made just before the change, so that it hears the lines about the dropped popups.
    const HeardLog log;
    Scene::ChangeEngineScene("Town", "A", {}, Scene::pass);
    const auto tells = [](const std::string& line) { return line.starts_with("[ASSERT]_Deleted_Queue_Popup!_B\n"); };
    CHECK(std::ranges::count_if(log.lines, tells) == 2);  // One line for each that they waited behind.
    Stage::Wait(1);
    CHECK(Scene::LoadingProgress() > 0);
    CHECK(Scene::LoadingProgress() < 1);
    // The old scene stays current while the loading time runs, even if the new one could be ready
    // sooner.
    CHECK(Scene::CurrentScene()->name == "B");
    Stage::Wait(4);
    CHECK(Scene::LoadingProgress() == 1);
    // Stage has a scene A as well, so the full path proves that this one belongs to Town.
    CHECK(Scene::CurrentScene() == Node::Root().FindNode("Town/GameScene/A"));
    CHECK_FALSE(Scene::IsSceneChanging());
}

TEST_CASE_FIXTURE(InterstitialReady, "an advertisement takes the place of a popup's motion")
{
    const Stage stage;
    Stage::Enter("A");
    Node& popup = Stage::AddRoot(*Node::Root().FindNode("PopupWnd"), "MainPage");
    // A popup added later has to be made known to the director; a second time it is refused.
    CHECK(Scene::RegistPopup(popup));
    CHECK_FALSE(Scene::RegistPopup(popup));
    Scene::ShowPopup("MainPage");
    // The advertisement is shown first. Closing it opens the popup at once, with no step and no
    // motion, so IsPopupShowing is already false.
    CHECK_FALSE(popup.IsActive());
    network.Raise(AdType::INTERSTITIAL, {AdEvent::Closed});
    CHECK(popup.IsActive());
    CHECK_FALSE(Scene::IsPopupShowing());
}

TEST_CASE_FIXTURE(InterstitialReady,
                  "an advertisement may follow another engine scene, which has come to light by then")
{
    const Town town("MainPage");
    const Stage stage;
    Stage::Enter("B");
    Scene::ChangeEngineScene("Town", "MainPage", {}, Scene::pass);
    // Stops as soon as the advertisement is up, so that the checks below see that very moment: the
    // fader is clear and the scene visible, but the lock still holds.
    CHECK(StepUntil([&] { return network.items[AdType::INTERSTITIAL]->isShown; }, 600));
    CHECK(Scene::CurrentScene()->name == "MainPage");
    CHECK(Node::Root().FindNode("GUISceneFader")->Find<MeshRenderer>()->color.a == 0);
    CHECK(ScreenLock::IsLock());
}

TEST_CASE("a hole of one's own closes over the scene, and opens again")
{
    const AssetFolder assets;
    assets.Write("templates/transition/spotImg.json", R"({"name": "Heart"})");
    GUISceneSpotlight::Show(0.5f, "Custom");
    // The hole is found by the path of its template, not by the name "Heart" inside the file.
    Node* spot = FindInChildren(Node::Root(), "transition/spotImg");
    REQUIRE(spot);
    // It starts at twice the diagonal of the view, large enough to leave the whole scene open.
    CHECK(spot->LocalScale().x == doctest::Approx(2 * Length(Camera::ViewSize())));
    Stage::Wait(0.6);
    CHECK(spot->LocalScale().x == 0);
    // The hole that closed the scene has to open it as well, whatever shape is named here.
    GUISceneSpotlight::Hide(0.5f, "Spotlight");  // Other shapes don't replace it.
    Stage::Wait(0.3);
    CHECK(spot->LocalScale().x > 0);
    Stage::Wait(0.3);
    CHECK_FALSE(spot->IsActive());
}

TEST_CASE("a popup comes in from one view away")
{
    Node& popup = Node::Root().AddChild("Popup");
    Node& body = popup.AddChild("Body");
    body.SetLocalPosition({1, 2, 0});
    // Off while the fields are set, so that the motion starts with its target and directions
    // known.
    popup.SetActive(false);
    auto& motion = popup.Add<PopupAnimation>();
    motion.target = &body;
    motion.showDirection = motion.closeDirection = DIRECTION::UP;
    popup.SetActive(true);
    const float height = Camera::ViewSize().y;
    TaskManager::StartRoutine(motion.CoShowAnimation());
    // The routine runs up to its first wait as soon as it is started, so the body is already one
    // view below its place without a step.
    CHECK(body.LocalPosition().y == 2 - height);
    Stage::Wait(0.8);
    CHECK(body.LocalPosition() == Vector3{1, 2, 0});
    TaskManager::StartRoutine(motion.CoHideAnimation());
    Stage::Wait(0.4);
    // The way out ends at one view above the centre, not one above the body's own place, which
    // would be 2 + height.
    CHECK(body.LocalPosition().y == height);
}

TEST_CASE("buttons pop up row after row, and keep their size when they are interrupted")
{
    Node& list = Node::Root().AddChild("List");
    list.SetActive(false);
    std::vector<Node*> buttons;
    for (const float height : {0, 1, 1}) {  // The upper row comes first.
        buttons.push_back(&list.AddChild("Button"));
        buttons.back()->SetLocalPosition({0, height, 0});
        buttons.back()->Add<BoxCollider>();
    }
    list.Add<ChainPopBuilder>().popIntervalSec = 0.1f;
    list.SetActive(true);
    // Five steps lie within the first interval of 0.1 seconds, so both buttons of the upper row
    // grow together while the lower one is still at 0.
    Stage::Wait(0.08);
    CHECK(buttons[1]->LocalScale().x > 0);
    CHECK(buttons[1]->LocalScale() == buttons[2]->LocalScale());
    CHECK(buttons[0]->LocalScale().x == 0);
    // Switched off and on at different moments, some in mid growth. A builder that took the
    // current scale for the full one would leave the buttons too small.
    for (const double seconds : {0.1, 0.15, 0.25, 1.0}) {
        list.SetActive(false);
        list.SetActive(true);
        Stage::Wait(seconds);
    }
    for (const Node* button : buttons) CHECK(button->LocalScale() == Vector3{1, 1, 1});
}

TEST_CASE("what fades in again while it fades out stays")
{
    Node& node = Node::Root().AddChild("Plane");
    auto& plane = node.Add<MeshRenderer>();
    FadeOut(node, 0.3f, Gone::Object);
    Stage::Wait(0.1);
    FadeIn(node, 0.3f, 0.5f);
    // Runs past the end of the first fade, which would have switched the object off had it not
    // been called off.
    Stage::Wait(0.4);
    CHECK(node.IsActive());
    CHECK(plane.color.a == 0.5f);
    FadeOut(node, 0.3f, Gone::Picture);
    Stage::Wait(0.4);
    CHECK(node.IsActive());
    // Gone::Picture turns off only the renderer, where Gone::Object would take the whole node.
    CHECK_FALSE(plane.IsEnabled());
}

TEST_CASE("an object's bounds hold all that is seen or touched below it")
{
    Node& node = Node::Root().AddChild("Group");
    node.SetLocalPosition({5, 1});
    Node& turned = node.AddChild("Turned");
    turned.SetLocalRotation({0, 0, 90});
    // A quarter turn maps (x, y) to (-y, x), so the mesh covers -1 to 0 across and 0 to 3 upwards.
    turned.Add<MeshRenderer>().mesh.vertices = {{0, 0}, {3, 1}};
    Node& area = node.AddChild("Area");
    area.Add<BoxCollider>().center = {0, -2, 0};
    // Compares with a tolerance, since the rotation leaves small rounding errors.
    const auto check = [](Rectangle bounds, Rectangle expected) {
        CHECK(Length(bounds.min - expected.min) < 0.001f);
        CHECK(Length(bounds.max - expected.max) < 0.001f);
    };
    // In world coordinates, so the node's place of (5, 1) is added, and the collider doesn't
    // count.
    check(GetRenderBound(node), {{4, 1}, {5, 4}});
    // Relative to the node, and with the collider: one unit wide around (0, -2), it reaches from
    // -2.5 to -1.5 and out to 0.5.
    check(GetBound(node), {{-1, -2.5f}, {0.5f, 3}});
    area.SetActive(false);
    check(GetBound(node), {{-1, 0}, {0, 3}});
}

struct CoinHandlerHandler : Component {};

TEST_CASE("widgets and the list of scenes are read by name")
{
    const AssetFolder assets;
    // Ties the class to the type name that the template below uses.
    const Registered<CoinHandlerHandler> coin("TestCoin");
    CHECK_FALSE(SceneGraph::Get());
    assets.Write("SceneGraph.txt", R"({"uScenes": [{"name": "Town", "scenes": ["A", "B"], "popups": ["C"]}]})");
    const auto graph = SceneGraph::Get();
    REQUIRE(graph);
    CHECK(graph->uScenes.at(0).scenes == std::vector<std::string>{"A", "B"});
    // Without its template a widget is null and no empty node is handed back.
    CHECK_FALSE(CreateWidget<CoinHandlerHandler>(Node::Root()));
    // The template is looked up as "Coin", the name of the class without its repeated ending.
    assets.Write("templates/widgets/Coin.json", R"({"name": "Coin", "components": [{"type": "TestCoin"}]})");
    CHECK(CreateWidget<CoinHandlerHandler>(Node::Root()));
}
