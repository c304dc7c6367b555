#include "engine/data/Preferences.h"
#include "engine/input/BoxCollider.h"
#include "engine/scene/GameLoop.h"
#include "foundation/Debugger.h"
#include "legacy/Scene.h"
#include "tests/AssetFolder.h"

using namespace quillow;
using namespace quillow::legacy;

namespace {

// Notes what it is told, as "A.OnEnterScene".
struct Screen : Component, IGameScene, IPopupWnd, IUIOverlay, IAnimationHandler {
    static inline std::string told;
    void Tell(const char* hook) const { told += GetNode().name + "." + hook + " "; }
    void Greet(int number) { told += GetNode().name + std::to_string(number) + " "; }

    void DoDataExchange() override { Tell("Data"); }
    void OnEnterScene(const ScreenValue&) override { Tell("Enter"); }
    void OnDidEnterScene() override { Tell("DidEnter"); }
    void OnWillLeaveScene() override { Tell("WillLeave"); }
    void OnLeaveScene() override { Tell("Leave"); }
    void OnEnterPopup(const ScreenValue& param) override { Tell(param.As<Node*>() ? "Enter" : "EnterWithParam"); }
    void OnLeavePopup() override { Tell("Leave"); }
    void OnEnterUIOveray(const ScreenValue&) override { Tell("Enter"); }
    void OnLeaveUIOveray() override { Tell("Leave"); }
    Task<> CoShowAnimation() override { co_await Seconds(0.2); }
    Task<> CoHideAnimation() override { co_await Seconds(0.2); }
};

struct Stage : QuietLog {
    Stage()
    {
        Debugger::Initialize();
        Screen::told.clear();
        for (const char* container : {"GameScene", "PopupWnd", "UIOverlay"}) {
            Node& node = Node::Root().AddChild(container);
            for (const char* name : {"A", "B", "C"}) {
                Node& root = node.AddChild(name);
                root.Add<Screen>();
                root.AddChild("curtain").Add<BoxCollider>();
                root.sortingOrder = 2;
            }
        }
    }
    static void Wait(double seconds) { GameLoop::Steps(int(seconds * 60) + 1); }
    static std::string Told() { return std::exchange(Screen::told, {}); }
    static bool HasCurtain(const Node& root) { return const_cast<Node&>(root).FindNode("curtain")->IsActiveSelf(); }
    static void Enter(const char* scene)
    {
        Scene::ChangeTo(scene);
        Wait(1.1);
        Told();
    }
};

}  // namespace

TEST_CASE("without a scene the director answers that nothing is open")
{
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
    CHECK(Stage::Told() == "A.WillLeave ");
    Stage::Wait(0.5);
    CHECK(Stage::Told() == "A.Leave B.Data B.Enter ");
    CHECK(Scene::IsSceneChanging());
    Stage::Wait(0.5);
    CHECK(Stage::Told() == "B.DidEnter ");
    CHECK_FALSE(Scene::IsSceneChanging());
    CHECK_FALSE(Stage::HasCurtain(*Scene::CurrentScene()));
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
    for (int i = 0; i < 10; ++i) Scene::AddHistory("Gone");
    CHECK_FALSE(Scene::Back());
}

TEST_CASE("popups stack, and those that wait come one after another")
{
    const Stage stage;
    Stage::Enter("A");
    int answer = 0;
    Scene::QueuePopup("A", {}, [&](const ScreenValue& value) { answer = value.Or(0); });
    Scene::QueuePopup("B", "a text");
    Scene::QueuePopup("C");
    CHECK_FALSE(Scene::ClosePopup("A"));  // It is still coming.
    Stage::Wait(0.3);
    CHECK(Stage::Told() == "A.Data A.Enter ");
    CHECK(Stage::HasCurtain(*Scene::CurrentScene()));

    REQUIRE(Scene::ClosePopup("A", 7));
    CHECK_FALSE(Scene::ClosePopup("B"));
    Stage::Wait(0.6);
    CHECK(answer == 7);
    CHECK(Stage::Told() == "A.Leave B.Data B.EnterWithParam ");

    const int depth = Scene::CurrentPopup()->sortingOrder;
    Scene::ShowPopup("A");  // Over B.
    Stage::Wait(0.3);
    CHECK(Scene::CurrentPopup()->sortingOrder == depth + 1);
    CHECK(Scene::SendMessage(&Screen::Greet, 5));
    CHECK(Stage::Told() == "A.Data A.Enter A5 A5 B5 ");
    for (const char* name : {"A", "B", "C"}) {
        CHECK(Scene::CurrentPopup()->name == name);
        CHECK(Scene::ClosePopup(name));
        Stage::Wait(0.6);
    }
    CHECK_FALSE(Scene::IsPopupOpen());
    CHECK_FALSE(Stage::HasCurtain(*Scene::CurrentScene()));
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
    Scene::Lock("Wait");
    CHECK(Stage::HasCurtain(overlay));
    Scene::Unlock();
    CHECK_FALSE(Scene::IsLocked());
    CHECK_FALSE(Stage::HasCurtain(overlay));
    Scene::CloseOverlay("B");
    CHECK(Stage::Told() == "B.Data B.Enter B.Leave ");
}

TEST_CASE("every transition comes to its end")
{
    const Stage stage;
    Stage::Enter("A");
    for (const char* name : {"Delay", "Spotlight", "StarSpotlight", "HexagonSpotlight", "Fade"}) {
        CAPTURE(name);
        Scene::SetTransitionName(name);
        CHECK(Scene::TransitionName() == name);
        Scene::ChangeTo("B");
        Stage::Wait(1.3);
        CHECK_FALSE(Scene::IsSceneChanging());
        CHECK_FALSE(Scene::IsLocked());
    }
}

TEST_CASE("another engine scene takes the place of the old one, after the shortest loading time")
{
    const AssetFolder assets;
    const Registered<Screen> screen("TestScreen");
    const std::string curtain = R"("children": [{"name": "curtain", "components": [{"type": "BoxCollider"}]}])";
    const std::string root = R"([{"name": "A", "components": [{"type": "TestScreen"}], )" + curtain + "}]";
    assets.Write("templates/Town.json", R"({"name": "Town", "children": [
        {"name": "GameScene", "children": )" +
                                            root + R"(}, {"name": "PopupWnd"}, {"name": "UIOverlay"}]})");
    const Stage stage;
    Stage::Enter("B");
    Scene::ChangeEngineScene("Town", "A", {}, Scene::pass);
    Stage::Wait(1);
    CHECK(Scene::LoadingProgress() > 0);
    CHECK(Scene::LoadingProgress() < 1);
    CHECK(Scene::CurrentScene()->name == "B");
    Stage::Wait(4);
    CHECK(Scene::CurrentScene() == Node::Root().FindNode("Town/GameScene/A"));
    CHECK_FALSE(Scene::IsSceneChanging());
}
