/*
 * Checks three helpers for scrolled content: one snaps items to the middle of the view, one lays
 * out levels in pages of rows and columns, and one makes only the rows in sight. The tests move
 * the content by finger or by setting its position, step the game loop and compare the result with
 * values that follow from the item sizes. Later checks in a test build on where the earlier ones
 * left the content.
 */
#include "tests/AssetFolder.h"
#include "tests/engine/ScrollFixture.h"
#include "ui/lists/HorizontalScrollRectSnap.h"
#include "ui/lists/ScrollRectLevel.h"
#include "ui/lists/VerticalAutoContent.h"

using namespace quillow;

namespace {

struct SnapFixture : ScrollFixture {
    SnapFixture()
    {
        Node& node = AddPanel(*canvas, "View", {}, {1000, 500});
        // Stays inactive here: each test adds its items or components first and then activates the
        // view itself.
        node.SetActive(false);
        view = &node.Add<ScrollView>();
        view->content = &AddPanel(node, "Content", {}, {});
        snap = &node.Add<HorizontalScrollRectSnap>();
    }
    void Swipe(float way, int frames)
    {
        const float side = way > 0 ? 1 : -1;
        Press({0, 0});
        // The first move covers just the 30 units that come before the way itself. As the way is
        // divided by frames - 1, frames has to be at least 2.
        for (int i = 0; i < frames; ++i) Move({side * 30 + way * float(i) / float(frames - 1), 0});
        Release({side * 30 + way, 0});
        Wait(1);
    }
    ScrollView* view;
    HorizontalScrollRectSnap* snap;
};

}  // namespace

TEST_CASE_FIXTURE(SnapFixture, "items snap to the middle, and a quick swipe goes one on")
{
    for (int i = 0; i < 4; ++i) AddPanel(*view->content, "Item", {}, {600, 400});
    view->GetNode().SetActive(true);
    std::string changes;
    const auto changed = snap->onChangeItem.Subscribe([&](int index, Node&) { changes += std::to_string(index); });
    GameLoop::Step();
    // Four items of 600 make 2400; 200 more on either side let the first and the last reach the
    // middle of the 1000 wide view.
    CHECK(view->content->Rect()->Size().x == 2800);
    // Each swipe starts where the last one ended. The slow -1000 leads from -600 to -1600, nearest
    // to item 3 at -1800; the quick 400 leads from -1200 to -800, nearest to item 1.
    const struct {
        const char* what;
        float way;
        int frames, expected;
    } swipes[] = {{"quickly", -100, 8, 1},
                  {"slowly, too short", -100, 40, 1},
                  {"slowly, two on", -1000, 60, 3},
                  {"past the end", -300, 8, 3},
                  {"back", 100, 8, 2},
                  {"back, and far", 400, 8, 1}};
    for (const auto& [what, way, frames, expected] : swipes) {
        CAPTURE(what);
        Swipe(way, frames);
        CHECK(snap->LastIndex() == expected);
        CHECK(view->Position().x == -600 * expected);
    }
    // One digit for each change of item; the two swipes that end on the item they began with add
    // none.
    CHECK(changes == "1321");
    view->content->Rect()->SetAnchoredPosition({-1250, 0});  // As the mouse wheel does it.
    // Counts from the item nearest the middle, which is 2, and not from the last index, 1, which
    // would lead to -1200 only. With true it arrives at once, without a step of the loop.
    snap->Next(true);
    CHECK(view->Position().x == -1800);
    snap->Next();
    CHECK(snap->LastIndex() == 3);

    // Destroys items from the back and refreshes. With item 3 gone the view falls back to the last
    // one left, so two items give -600; with none it rests at 0.
    const auto keep = [&](size_t count) {
        while (view->content->Children().size() > count) view->content->Children().back()->DestroyNow();
        snap->Refresh();
        GameLoop::Step();
        return view->Position().x;
    };
    CHECK(keep(2) == -600);
    Swipe(100, 8);
    CHECK(snap->LastIndex() == 0);
    CHECK(keep(0) == 0);
    Swipe(-100, 8);
    CHECK(snap->LastIndex() == 0);
}

TEST_CASE_FIXTURE(SnapFixture, "pages of levels are used again")
{
    AssetFolder assets;
    assets.Write("templates/LevelButton.json", R"({ "rect": { "size": [80, 80] } })");
    auto& levels = view->GetNode().Add<ScrollRectLevel>();
    levels.levelTemplate = "LevelButton";
    view->GetNode().SetActive(true);
    levels.Rebuild(3, 4, 6);
    int highest = 0, count = 0;
    // Set after the first Rebuild, so that calls made during that one are not counted.
    levels.onUpdateLevel = [&](int, int level, Node&) {
        highest = std::max(highest, level);
        ++count;
    };
    // Spoils a page that is about to be used again; the cell size checked below shows that Rebuild
    // lays it out anew.
    view->content->FindNode("Page 1")->Rect()->SetSize({10, 10});
    levels.Rebuild(2, 4, 5);
    GameLoop::Step();
    CHECK(count == 2 * 24);
    CHECK(highest == 23);
    // Row 5 and page 2 are left from the larger first layout, switched off but not destroyed, so
    // they can still be found.
    CHECK_FALSE(view->content->FindNode("Page 0/Row 5")->IsActive());
    CHECK_FALSE(view->content->FindNode("Page 2")->IsActive());
    Node& cell = *view->content->FindNode("Page 1/Row 0/Col 1");
    // 1000 / 4 columns by 500 / 5 rows.
    CHECK(cell.Rect()->Size() == Vector2{250, 100});
    CHECK(cell.FindNode("Level")->LocalPosition().XY() == cell.Rect()->Rect().Center());
}

TEST_CASE_FIXTURE(ScrollFixture, "rows of known heights are made where they belong, also after a jump")
{
    // Stands for 100 rows of equal height, so the total has to stay 100 times the single size. A
    // row gets its index as its name, by which shownAt tells the rows apart.
    struct Generator : IAutoContentGenerator {
        void OnRelease(Node& row) override { row.DestroyNow(); }
        Node* OnInstantiate() override
        {
            Node& row = Node::Root().AddChild("");
            row.AddRect().SetSize({600, 100});
            return &row;
        }
        void OnUpdateItemInfo(int index, Node& row) override { row.name = std::to_string(index); }
        float GetTotalSize() const override { return 100 * size; }
        float GetSize(int) const override { return size; }
        float size = 100;
    } generator;
    ScrollView& view = AddView<ScrollView>({600, 450}, {600, 0});
    auto& rows = view.content->Add<VerticalAutoContent>();
    rows.viewRectTransform = &view.GetNode();
    rows.SetGenerator(&generator);
    // Jumps to y, lets one step make the rows and returns the first and last index. A row that
    // kept its empty first name would make std::stoi throw. Positions are those of the middle, so
    // row 3 lies at -350.
    const auto shownAt = [&](float y) {
        view.content->Rect()->SetAnchoredPosition({0, y});
        view.StopMovement();
        GameLoop::Step();
        int least = 100, most = -1;
        for (const auto& row : view.content->Children()) {
            const int index = std::stoi(row->name);
            least = std::min(least, index);
            most = std::max(most, index);
            CHECK(row->Rect()->AnchoredPosition().y == -100 * float(index) - 50);
        }
        return std::to_string(least) + "-" + std::to_string(most);
    };
    CHECK(shownAt(0) == "0-4");
    // The view shows 450 units from y on. Here row 0 ends exactly at the upper edge and still
    // counts; at 5050 the view ends at 5500, where row 55 begins, and that one is left out.
    CHECK(shownAt(100) == "0-5");
    CHECK(shownAt(120) == "1-5");
    CHECK(shownAt(5050) == "50-54");
    CHECK(shownAt(9550) == "95-99");
    CHECK(shownAt(2010) == "20-24");
    const QuietLog quiet;
    generator.size = 0;
    rows.SetGenerator(&generator);
    GameLoop::Step();
    CHECK(view.content->Children().empty());
    // The generator is a local and is destroyed before the scene of the fixture, so the list has
    // to let go of it here.
    rows.SetGenerator(nullptr);
}
