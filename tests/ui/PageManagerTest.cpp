/*
 * Checks how pages, overlays and scenes take each other's place, and which hooks run in which
 * order. The handlers write each hook into a shared journal that TakeJournal hands out and
 * empties, so a case compares only what happened since it last asked. A transition spreads a
 * change over many steps, during which further requests and the back key are ignored. Popups come
 * in where they share the back key or end with a set of overlays.
 */
#include <doctest/doctest.h>

#include "engine/draw/Texture.h"
#include "engine/input/Input.h"
#include "engine/scene/Node.h"
#include "engine/ui/Image.h"
#include "foundation/ScreenLock.h"
#include "tests/ui/PopupFixture.h"
#include "ui/EngineSceneManager.h"
#include "ui/OverlayManager.h"
#include "ui/PageHandler.h"
#include "ui/PageManager.h"
#include "ui/PageTransitions.h"

using namespace quillow;

namespace {

// The same hooks serve pages and overlays, whichever base is given.
template <class Base>
class Telling : public Base {
    void OnWillEnter(const ScreenValue& param) override { Note("enters " + param.Or(std::string())); }
    void OnDidEnter(const ScreenValue&) override { Note("is there"); }
    void OnWillLeave() override { Note("leaves"); }
    void OnDidLeave() override { Note("is gone"); }
    void OnEscape() override { Note("escapes"); }
    void Note(const std::string& hook)
    {
        journal.push_back(this->GetNode().name + " " + hook);
        // The journal has its line before the throw, so even the failing hook leaves a trace.
        if (hook == "leaves" && this->GetNode().name == "Bad") throw std::runtime_error("a hook failed");
    }
};

struct Pages : PopupScene {
    Pages()
    {
        for (const char* name : {"Main", "Play", "Bad"}) scene.AddChild(name).Add<Telling<PageHandler>>();
        for (const char* name : {"Top", "Counters"}) scene.AddChild(name).Add<Telling<OverlayHandler>>();
        // The handlers already stand in the scene when their parents are added, and from then on
        // the pages are hidden until a change shows one.
        Make("PageParent"), Make("OverlayParent");
    }
    void Make(const char* component) { scene.Add(ComponentClasses().at(component)()); }
    static std::string Shown() { return PageManager::CurrentPage() ? PageManager::CurrentPage()->GetNode().name : ""; }

    Node& scene = Node::Root().AddChild("Scene");
};

}  // namespace

TEST_CASE_FIXTURE(Pages, "a page gives way to another, also when one of its hooks fails")
{
    const ProvokedErrors provoked;
    CHECK_FALSE(scene.FindNode("Main")->IsActive());
    PageManager::Change("Main", "first");
    PageManager::Change("Play");
    // The old page is gone before the new one enters. Play was given no value, hence the blank
    // after "enters".
    CHECK(TakeJournal() == "Main enters first, Main is there, Main leaves, Main is gone, Play enters , Play is there");
    CHECK_FALSE(scene.FindNode("Main")->IsActive());
    PageManager::Change("Bad");
    // Bad throws while it leaves, and still Main has to take over.
    PageManager::Change("Main");
    CHECK(Shown() == "Main");
    PageManager::Change("Nowhere");
    CHECK(Shown() == "Main");
    // Neither the failed hook nor the unknown page may leave the screen locked.
    CHECK_FALSE(ScreenLock::IsLock());
    scene.DestroyNow();
    CHECK(PageManager::GetPageCount() == 0);
}

TEST_CASE_FIXTURE(Pages, "the back key goes to the top popup, else to the page, and to none during a change")
{
    const auto pressBack = [] {
        Input::Press(Key::Back);
        Input::Release(Key::Back);
        // The key is pressed and released before the step, which then carries the press to whoever
        // is on top.
        GameLoop::Step();
        return TakeJournal();
    };
    PopupManager::Show("A");
    PageManager::Change("Main");
    TakeJournal();
    CHECK(pressBack().starts_with("A escapes"));
    CHECK(pressBack() == "Main escapes");
    PageManager::SetTransition(std::make_shared<FadeTransition>(1));
    PageManager::Change("Play");
    // The journal holds only what the change itself wrote; nobody got the key.
    CHECK(pressBack() == "Main leaves");
    GameLoop::Steps(70);
    TakeJournal();
    CHECK(pressBack() == "Play escapes");
}

TEST_CASE_FIXTURE(Pages, "a fade covers the old page and uncovers the new one, half a second each")
{
    PageManager::Change("Main");
    PageManager::SetTransition(std::make_shared<FadeTransition>(1));
    PageManager::Change("Play");
    PageManager::Change("Bad");  // Too late.
    const Image* cover = Node::Root().FindNode("[FadeTransition]/Image")->Find<Image>();
    // Each half of the fade takes 30 steps, so 15 of them cover the page by half.
    GameLoop::Steps(15);
    CHECK(cover->color.a == doctest::Approx(0.5));
    GameLoop::Steps(15);
    CHECK(Shown() == "Main");
    CHECK(cover->color.a == 1);
    // The pages change places one step after the cover is complete, so neither is seen to jump.
    GameLoop::Step();
    CHECK(Shown() == "Play");
    CHECK(cover->color.a == 1);
    CHECK(cover->GetNode().IsActive());
    GameLoop::Steps(31);
    CHECK_FALSE(cover->GetNode().IsActive());
    CHECK_FALSE(PageManager::IsChanging());

    SUBCASE("a clear in the middle of it lets go of everything")
    {
        PageManager::Change("Main");
        PageManager::Clear();
        CHECK_FALSE(ScreenLock::IsLock());
        CHECK(Shown() == "");
        CHECK_FALSE(cover->GetNode().IsActive());
        // The clear has forgotten the change under way, so a new one can start at once.
        PageManager::ChangeImmediate("Main");
        CHECK(Shown() == "Main");
    }
}

TEST_CASE("a spotlight is round")
{
    for (const auto& [radius, opaque] : {std::pair(2, 9), {300, 282677}}) {
        const auto circle = SpotlightTransition::GetCircleTexture(radius);
        int count = 0;
        for (int y = 0; y < circle->Height(); ++y)
            for (int x = 0; x < circle->Width(); ++x) count += circle->GetPixel(x, y).a == 1;
        // Only fully opaque pixels count. 282677 is close to pi * 300 * 300, about 282743, while a
        // full square of that width would have 360000.
        CHECK(count == opaque);
    }
}

TEST_CASE_FIXTURE(Pages, "overlays are switched by name, and a new set of them begins without popups")
{
    OverlayManager::Show("Top", "5");
    OverlayManager::Show("Top", "6");
    OverlayManager::Show("Unknown");
    OverlayManager::Close("Counters");
    CHECK(OverlayManager::IsActive("Top"));
    OverlayManager::Close("Top");
    // Showing what is shown, closing what is closed and naming an unknown overlay leave no line,
    // so the 6 does not arrive.
    CHECK(TakeJournal() == "Top enters 5, Top is there, Top leaves, Top is gone");
    PopupManager::Show("A", {}, Noted("A"));
    PopupManager::Queue("B", {}, Noted("B"));
    TakeJournal();
    Make("OverlayParent");
    // B was still waiting and has no hooks to run, yet its caller gets an answer as well, like
    // that of the open popup.
    CHECK(TakeJournal() == "A leaves, A is gone, A answered nothing, B answered nothing");
    CHECK(PopupManager::GetPopupStackCount() == 0);
}

TEST_CASE_FIXTURE(Pages, "a scene is left when the bar is full")
{
    struct Bar : IChangeScene {
        void OnChangeSceneUpdate(float value) override { progress = value; }
        void OnChangeSceneComplete() override { isComplete = true; }
        float progress = 0;
        bool isComplete = false;
    } bar;
    Write("templates/Street.json", "{}");
    Write("templates/Bakery.json", "{}");
    EngineSceneManager::Open("Street");
    // Declared after bar, so the routines that hold its address end before it does.
    Routines routines;
    // An unknown scene must neither move the bar nor keep the next change from starting.
    routines.Start(EngineSceneManager::Change("Nowhere", &bar));
    routines.Start(EngineSceneManager::Change("Bakery", &bar));
    GameLoop::Steps(60);
    CHECK(bar.progress == doctest::Approx(0.5));
    // The bar takes 120 steps to fill. After 119 the new scene must not be there yet, and the last
    // five leave room for the exchange.
    GameLoop::Steps(59);
    CHECK_FALSE(Node::Root().FindNode("Bakery"));
    GameLoop::Steps(5);
    CHECK(bar.isComplete);
    CHECK(Node::Root().FindNode("Bakery"));
    CHECK_FALSE(Node::Root().FindNode("Street"));
}
