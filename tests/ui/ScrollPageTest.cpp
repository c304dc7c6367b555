/*
 * Drives a pager of three pages with simulated fingers and checks where it comes to rest, which
 * events it fires and which dot has a sprite. The fixture builds the scene; the tests then press,
 * move and release, let time pass and read the position of the scrolled content. Within a test the
 * steps build on each other, since a drag starts from the page where the last one ended.
 */
#include "engine/ui/Image.h"
#include "tests/engine/ScrollFixture.h"
#include "ui/lists/ScrollPage.h"
#include "ui/lists/SecondScrollRect.h"

using namespace quillow;

namespace {

// Three pages in a window of 720.
struct PageFixture : ScrollFixture {
    PageFixture()
    {
        Node& node = AddPanel(*canvas, "View", {}, {720, 800});
        // Inactive until gap, dots and pages are set, so that nothing that runs on activation
        // meets a half-built pager.
        node.SetActive(false);
        view = &node.Add<ScrollView>();
        view->vertical = false;
        view->content = &AddPanel(node, "Content", {}, {});
        for (const char* name : {"0", "1", "2"}) AddPanel(*view->content, name, {}, {720, 800});
        pager = &node.Add<ScrollPage>();
        pager->pageGap = 20;
        pager->useIndicator = true;
        pager->indicators.active = Sprites::Get("baker_sad");
        node.SetActive(true);
    }

    void Drag(float way, int frames)  // Begins at once, 30 pixels on.
    {
        const float side = way > 0 ? 1 : -1;
        Press({0, 0});
        Move({side * 30, 0});
        // The last step lands on the full way: -120 in 8 frames is seven moves of about 17 units,
        // ending at -150.
        for (int i = 1; i < frames; ++i) Move({side * 30 + way * float(i) / float(frames - 1), 0});
        Release({side * 30 + way, 0});
    }

    ScrollView* view;
    ScrollPage* pager;
};

}  // namespace

TEST_CASE_FIXTURE(PageFixture, "pages stand side by side and come to rest in the middle")
{
    // Pages of 720 with gaps of 20 have their middles 740 apart: 360 + 2 * 740 = 1840. The whole
    // is 3 * 720 + 2 * 20 = 2200 wide.
    CHECK(view->content->FindNode("2")->Rect()->AnchoredPosition().x == 1840);
    CHECK(view->content->Rect()->Size().x == 2200);
    std::string seen;
    pager->onAppearPage = [&](int index, Node&) { seen += "+" + std::to_string(index); };
    pager->onDisappearPage = [&](int index, Node&) { seen += "-" + std::to_string(index); };
    pager->onMoveTo = [&](int index) { seen += ">" + std::to_string(index); };
    // Half of 740 is 370, so a slow drag of 300 falls back and one of 400 goes on. A way of 120
    // turns the page in 8 frames but not in 25: there the speed decides.
    const struct {
        const char* what;
        float way;
        int frames, expected;
    } drags[] = {
        {"slowly, not far enough", -300, 60, 0}, {"slowly, far enough", -400, 60, 1}, {"a flick on", -120, 8, 2},
        {"a flick past the last", -120, 8, 2},   {"a flick back", 120, 8, 1},         {"a slow one", 120, 25, 1}};
    for (const auto& [what, way, frames, expected] : drags) {
        CAPTURE(what);
        Drag(way, frames);
        Wait(2);
        CHECK(pager->CurrentIndex() == expected);
        CHECK(view->Position().x == -360 - 740 * expected);
        const auto dots = canvas->FindAllInChildren<Image>();
        REQUIRE(dots.size() == 3);
        for (int i = 0; i < 3; ++i) CHECK(bool(dots[size_t(i)]->GetSprite()) == (i == expected));
    }
    // Covers the first three drags, nine events of two characters. In the first, page 1 appears,
    // the pager returns to 0 and page 1 disappears again.
    CHECK(seen.substr(0, 18) == "+1>0-1+1>1-0+2>2-1");

    pager->MoveTo(0);
    Node& page = AddPanel(*canvas, "3", {}, {720, 800});
    pager->AddPage(page);
    CHECK(view->Position().x == -360 - 740);  // It goes there all the same, in its time.
    Wait(2);
    CHECK(view->Position().x == -360);
    const std::string before = seen;
    pager->RemovePage(3);
    Wait(1);
    CHECK(seen == before);

    pager->MoveTo(2);
    Wait(2);
    const std::string last = seen;
    // Page 0 lies before the current one, so the pages left move down by one place, and still no
    // event is fired.
    CHECK(pager->RemovePage(0)->name == "0");
    Wait(1);
    CHECK(seen == last);
    CHECK(pager->PageCount() == 2);
    CHECK(canvas->FindAllInChildren<Image>().size() == 2);
}

TEST_CASE_FIXTURE(PageFixture, "pages that were hidden amid a drag come to rest, too")
{
    Press({0, 0});
    Move({-30, 0});
    Move({-200, 0});
    CHECK(view->Position().x < -360);
    pager->GetNode().SetActive(false);
    // The finger lifts while the pager is inactive, so coming to rest cannot depend on the end of
    // the drag alone.
    Release({-200, 0});
    pager->GetNode().SetActive(true);
    Wait(2);
    CHECK(view->Position().x == -360);
}

TEST_CASE_FIXTURE(PageFixture, "a list on a page leaves sideways drags to the pages")
{
    Node& node = AddPanel(*view->content->FindNode("0"), "List", {}, {700, 700});
    node.SetActive(false);
    auto& list = node.Add<ScrollView>();
    list.horizontal = false;
    list.content = &AddPanel(node, "Content", {}, {700, 2000});
    list.movementType = MovementType::Unrestricted;
    // Without inertia the list stops where the finger leaves it, which the exact 100 below needs.
    list.inertia = false;
    node.Add<SecondScrollRect>().otherScrollRect = view;
    node.SetActive(true);

    Press({0, 0});
    Move({10, 30});
    Move({10, 130});
    Release({10, 130});
    CHECK(list.Position().y == 100);
    CHECK(view->Position().x == -360);

    Press({0, 0});
    Move({-30, 10});
    Move({-34, 10});
    CHECK(view->Position().x == -360);
    // The pages take over here and count from -40: 500 - 40 = 460, more than half of 740, so page
    // 1 follows.
    Move({-40, 10});
    Move({-500, 100});
    CHECK(view->Position().x == -360 - 460);
    Release({-500, 100});
    Wait(2);
    CHECK(pager->CurrentIndex() == 1);
    CHECK(list.Position().y == 100);
    CHECK(list.IsEnabled());

    list.content->Add<TouchArea>();
    pager->MoveTo(0);
    Wait(2);
    Press({0, 0});
    Move({-30, 10});
    Press({100, 0}, 1);
    Move({100, 50}, 1);
    Release({100, 50}, 1);
    Release({-30, 10});
    CHECK(list.IsEnabled());  // A second finger changes nothing about that.
}
