/*
 * Moves a swiper of four tabs by fingers, buttons and direct calls, and checks which tabs are
 * loaded and where their strip stands. The tabs of the fixture record their own loading and
 * unloading. While the strip moves, the tabs on its way are loaded together; once it rests, only
 * the one in view still is. The tests therefore look twice, during a move and again after enough
 * frames for it to end.
 */
#include "engine/data/FieldVisitor.h"
#include "engine/data/Random.h"
#include "tests/QuietLog.h"
#include "tests/engine/ScrollFixture.h"
#include "ui/lists/SwipeConflictHandler.h"
#include "ui/lists/TabSwiper.h"

using namespace quillow;

namespace {

const TabSwiperType swiperType(0, "Test");

// Tells two stages apart: isLoaded holds from OnWillLoad to OnDidUnload, while loads counts the
// calls of OnDidLoad, which a tab does not get when the move to it is cut short. The type comes
// from the name: "2" gives '2' - '0' = 2.
struct TestTab : Tab {
    TabType GetTabType() const override { return TabType(GetNode().name[0] - '0', GetNode().name); }
    void OnWillLoad() override
    {
        Tab::OnWillLoad();
        isLoaded = true;
    }
    Task<bool> OnDidLoad() override
    {
        ++loads;
        co_return co_await Tab::OnDidLoad();
    }
    void OnDidUnload() override
    {
        Tab::OnDidUnload();
        isLoaded = false;
    }
    bool isLoaded = false;
    int loads = 0;
};

// Gives the same type as the tab of the same name, which ties the button to its tab.
struct TestButton : TabButton {
    TabSwiperType GetTabSwiperType() const override { return swiperType; }
    TabType GetTabType() const override { return TabType(GetNode().name[0] - '0', GetNode().name); }
};

// Four tabs of 1000 units.
struct SwiperFixture : ScrollFixture {
    SwiperFixture()
    {
        Node& view = AddPanel(*canvas, "View", {}, {1000, 900});
        view.Add<TouchArea>();
        view.SetActive(false);
        strip = &AddPanel(view, "Strip", {}, {});
        // With anchors and pivot in the lower left corner, the strip stands at -1000 times the
        // index of the tab in view.
        strip->Rect()->SetAnchors({0, 0}, {0, 0});
        strip->Rect()->SetPivot({0, 0});
        Node& bar = AddPanel(view, "Bar", {0, -400}, {1000, 100});
        for (const char* name : {"0", "1", "2", "3"}) {
            tabs.push_back(&AddPanel(*strip, name, {}, {}).Add<TestTab>());
            AddPanel(bar, name, {}, {100, 100}).Add<TestButton>();
        }
        swiper = &view.Add<Swiper>();
        // The swiper needs its strip and bar before the view is activated and Initialize opens the
        // first tab.
        swiper->Set(*strip, bar);
        view.SetActive(true);
        swiper->Initialize(TabType(0, "0"));
    }

    struct Swiper : TabSwiper {
        TabSwiperType GetTabSwiperType() const override { return swiperType; }
        void Set(Node& strip, Node& bar)
        {
            // Fills the swiper's reference fields by way of Describe, which visits them by name:
            // "tabParent" gets the strip, and whatever other node is asked for gets the bar.
            struct Setter : FieldVisitor {
                Node *strip, *bar;
                Node* Reference(const char* name, Node*) override
                {
                    return std::string_view(name) == "tabParent" ? strip : bar;
                }
            } setter;
            setter.strip = &strip;
            setter.bar = &bar;
            Describe(setter);
        }
    };

    void Swipe(float way)
    {
        // Starts at the right, so that even a way of 900 ends inside the view, at -450.
        Press({450, 0});
        Move({450 - way / 2, 0});
        Move({450 - way, 0});
        Release({450 - way, 0});
    }
    std::string Loaded() const
    {
        std::string names;
        for (const TestTab* tab : tabs)
            if (tab->isLoaded) names += tab->GetNode().name;
        return names;
    }

    Node* strip;
    Swiper* swiper;
    std::vector<TestTab*> tabs;
};

}  // namespace

TEST_CASE_FIXTURE(SwiperFixture, "a swipe goes as many tabs on as it is long")
{
    // A fifth of the 1000 wide tab is enough to go on: 190 falls back, 200 does not.
    for (const auto& [way, expected] : {std::pair(190.0f, "0"), {200, "1"}, {900, "1"}}) {
        swiper->GoToTab(0, false);
        const int loads = tabs[0]->loads;
        Swipe(way);
        CHECK(Loaded() == "01");
        Wait(0.3);
        CAPTURE(way);
        CHECK(Loaded() == expected);
        CHECK(swiper->CurrentTab()->GetNode().name == expected);
        // Tab 0 was loaded all along, so falling back to it must not load it a second time.
        CHECK(tabs[0]->loads == loads);
    }
    // Past the first tab the nearest one wins: 1.4 widths rest at 1, though 0.4 is more than a
    // fifth, and 1.5 go to 2. The strip stops at both ends, so -1 gives 0 and 9 gives 3. The
    // events go straight to the swiper, as no finger can travel that far in the view.
    for (const auto& [way, expected] :
         {std::pair(-1.0f, 0), {1.4f, 1}, {1.5f, 2}, {9.0f, 3}}) {  // Longer than the screen.
        swiper->GoToTab(0, false);
        PointerEvent event;
        event.pressPosition = {10000, 0};
        event.position = {10000 - way * 1000, 0};
        swiper->OnBeginDrag(event);
        swiper->OnDrag(event);
        CHECK(strip->Rect()->AnchoredPosition().x == doctest::Approx(-std::clamp(way, 0.0f, 3.0f) * 1000));
        swiper->OnEndDrag(event);
        Wait(0.3);
        CHECK(swiper->CurrentTabInfo()->index == expected);
    }
}

TEST_CASE_FIXTURE(SwiperFixture, "a newer move ends the one before it")
{
    std::string ends;
    // Notes how a move ended: "+" if it was seen through, "-" if a newer one cut it short.
    const auto move = [](TabSwiper* which, int index, std::string* all) -> Task<> {
        const bool isDone = co_await which->GoToTabAsync(index, true);
        *all += std::to_string(index) + (isDone ? "+" : "-");
    };
    // Declared after the string, so that coroutines still waiting are destroyed before what they
    // write to.
    Routines routines;
    routines.Start(move(swiper, 3, &ends));
    // All tabs from 0 to 3 are loaded at once, before the first frame of the move.
    CHECK(Loaded() == "0123");
    GameLoop::Steps(3);
    for (const TestTab* tab : tabs) CHECK_FALSE(tab->GetNode().Find<TouchDetector>()->IsEnabled());
    routines.Start(move(swiper, 1, &ends));
    Wait(0.5);
    CHECK(ends == "3-1+");
    CHECK(Loaded() == "1");
    CHECK(tabs[3]->loads == 0);
    routines.Start(move(swiper, 4, &ends));  // There is none: nothing changes.
    CHECK(ends == "3-1+4+");
    CHECK(Loaded() == "1");
}

TEST_CASE_FIXTURE(SwiperFixture,
                  "whatever is swiped and tapped, in the end one tab fills the window, and only that is loaded")
{
    // The fixed seed gives the same actions in each run. A round goes on from where the last one
    // stopped, so REQUIRE ends the test at the first failure and spares those that would follow
    // from it.
    Random random{3};
    for (int round = 0; round < 500; ++round) {
        CAPTURE(round);
        for (int action = 0; action < 6; ++action) {
            if (random.Below(3) == 0) {
                swiper->GoToTab(random.Below(4), random.Below(2));
            } else {
                const float start = float(random.Below(900)) - 450, end = float(random.Below(900)) - 450;
                Press({start, 0});
                for (int i = 1; i <= 4; ++i) Move({Lerp(start, end, float(i) / 4), 0});
                Release({end, 0});
            }
            // 0 to 14 frames, which can be too few for a move to end, so that the next action
            // falls into it.
            GameLoop::Steps(random.Below(15));
        }
        Wait(0.3);
        const TabInfo* current = swiper->CurrentTabInfo();
        REQUIRE(Loaded() == current->tab->GetNode().name);
        REQUIRE(strip->Rect()->AnchoredPosition().x == -1000.0f * float(current->index));
        // Touch is off while the strip moves and has to be on again in the tab that stays, and
        // only there.
        for (const TestTab* tab : tabs) REQUIRE(tab->GetNode().Find<TouchDetector>()->IsEnabled() == tab->isLoaded);
    }
}

TEST_CASE_FIXTURE(SwiperFixture, "buttons open their tabs and share the bar")
{
    TabSwiper& second = AddPanel(*canvas, "Second", {}, {}).Add<Swiper>();
    // Both swipers have the same type; the one that came first keeps its place.
    CHECK(TabSwiper::GetTabSwiper(swiperType) == swiper);
    CHECK(&second != swiper);
    Node& button = *swiper->GetNode().FindNode("Bar/2");
    // The four buttons share the 1000 of the bar, 250 each instead of their own 100, and the third
    // begins at 2 * 250.
    CHECK(button.Rect()->AnchoredPosition().x == 500);
    CHECK(button.Rect()->Size().x == 250);
    button.Call("OnClickTab");
    Wait(0.3);
    CHECK(swiper->CurrentTabInfo()->index == 2);
    const QuietLog quiet;
    // No tab has this type, so the current one stays.
    swiper->GoToTab(TabType(9, "9"), true);
    CHECK(swiper->CurrentTabInfo()->index == 2);
    swiper->UnInitialize();
    CHECK(Loaded().empty());
    swiper->Initialize(TabType(1, "1"));
    CHECK(Loaded() == "1");
}

TEST_CASE_FIXTURE(SwiperFixture, "a list in a tab scrolls unless the drag goes sideways")
{
    Node& node = AddPanel(tabs[0]->GetNode(), "List", {}, {900, 800});
    node.SetActive(false);
    auto& list = node.Add<ScrollView>();
    list.horizontal = false;
    list.content = &AddPanel(node, "Content", {}, {900, 3000});
    list.movementType = MovementType::Unrestricted;
    node.Add<SwipeConflictHandler>();
    node.SetActive(true);
    // The border lies between 40 and 42 degrees and not at 45: at 42 a way of 400 goes 297
    // sideways and 268 up, and still the list takes it.
    for (const auto& [degrees, isSwipe] : {std::pair(40, true), {42, false}}) {
        const float angle = float(degrees) * radiansPerDegree;
        const Vector2 start{400, -100}, way{-std::cos(angle), std::sin(angle)};
        const float before = list.Position().y;
        Press(start);
        Move(start + way * 300);
        Move(start + way * 400);
        CAPTURE(degrees);
        CHECK((strip->Rect()->AnchoredPosition().x != 0) == isSwipe);
        CHECK((list.Position().y != before) != isSwipe);
        Release(start + way * 400);
        // Puts the strip back and ends the list's inertia, so that the next angle starts from
        // rest.
        swiper->GoToTab(0, false);
        list.StopMovement();
        GameLoop::Step();
    }

    // Beside a thumb that rests on the list.
    Press({-400, -300});
    // The first finger is never lifted. The second goes 300 to the left, more than a fifth of the
    // width, and turns to the next tab all the same.
    Press({400, -100}, 1);
    Move({100, -100}, 1);
    Release({100, -100}, 1);
    Wait(0.3);
    CHECK(swiper->CurrentTabInfo()->index == 1);
}
