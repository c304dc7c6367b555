/*
 * Checks which cells a table view makes, where it puts them and how it answers drags and wrong
 * settings. The fixture's callbacks read count and cellSize at each call, so a case changes those
 * fields and then calls RefreshAll. Cells carry their index as name and are destroyed on release,
 * so Cells() and the child count tell what exists. After SetContentPosition a frame passes before
 * the cells are looked at; FocusItem without a duration is checked at once.
 */
#include "tests/QuietLog.h"
#include "tests/engine/ScrollFixture.h"
#include "ui/lists/TableView.h"

using namespace quillow;

namespace {

struct TableFixture : ScrollFixture {
    TableFixture() : table(AddView<TableView>({600, 500}, {0, 0}))
    {
        table.spacing = {10, 10};
        table.onGetTotalCellItemCount = [this] { return count; };
        table.onGetCellItemSize = [this](int) { return cellSize; };
        table.onGetCellItem = [this](int index) {
            Node& cell = table.content->AddChild(std::to_string(index));
            cell.AddRect().SetSize(cellSize);
            return &cell;
        };
        table.onReleaseCellItem = [](Node& cell) { cell.DestroyNow(); };
    }

    // Goes by index, not by order of creation. The digits stay readable because the cases that
    // call it have seven items.
    std::string Cells() const
    {
        std::string names;
        for (int i = 0; i < count; ++i)
            if (table.GetListItem(i)) names += std::to_string(i);
        return names;
    }

    TableView& table;
    int count = 7;
    Vector2 cellSize{585, 120};
};

}  // namespace

TEST_CASE_FIXTURE(TableFixture, "a table shows the rows in its window")
{
    table.RefreshAll();
    CHECK(table.content->Rect()->Size() == Vector2{585, 900});
    CHECK(Cells() == "0123");
    // Rows are 120 + 10 apart, so row 1 starts at 130 and has its centre at 190.
    CHECK(table.GetListItem(1)->Rect()->AnchoredPosition() == Vector2{0, -190});
    table.SetContentPosition({0, 10});
    GameLoop::Step();
    CHECK(Cells() == "0123");
    // Row 4 starts at 520, and the gap before it at 510. A window of 500 moved by 10 just touches
    // the gap; moved by 11 it enters it, and the row is made.
    table.SetContentPosition({0, 11});
    GameLoop::Step();
    CHECK(Cells() == "01234");
    table.ReleaseGroup(1);
    CHECK(Cells() == "0234");
    table.FillGroup(1);
    // Filling twice must not make the cell twice: the content would have six children.
    table.FillGroup(1);
    CHECK(Cells() == "01234");
    CHECK(table.content->Children().size() == 5);

    table.FocusItem(5, 0, 0);
    CHECK(table.Position().y == 400);  // The content never leaves the window.
    CHECK(Cells() == "3456");
    // With 1 the row goes to the far end of the window: row 3 ends at 510, and 510 - 500 = 10.
    table.FocusItem(3, 1, 0.5f);
    Wait(0.6);
    CHECK(table.Position().y == 10);
    table.RefreshAll();
    CHECK(table.Position().y == 10);

    cellSize = {290, 120};
    table.RefreshAll(0);
    // Two cells and a gap take 590 of the 600, so seven items need four rows: 4 * 120 + 3 * 10 =
    // 510.
    CHECK(table.content->Rect()->Size() == Vector2{590, 510});
    CHECK(table.GetListItem(3)->Rect()->AnchoredPosition() == Vector2{300, -190});
    cellSize = {590, 1600};  // Larger than the window, with both ends outside.
    table.RefreshAll();
    table.SetContentPosition({0, 500});
    GameLoop::Step();
    CHECK(Cells() == "0");
}

TEST_CASE_FIXTURE(TableFixture, "a table grows from the side to which it is aligned")
{
    const struct {
        bool isVertical;
        ItemAlign align;
        Vector2 edge, first, second, focused;
    } cases[] = {{true, ItemAlign::RightOrBottom, {0.5f, 0}, {0, 60}, {0, 190}, {0, -130}},
                 {false, ItemAlign::LeftOrTop, {0, 0.5f}, {60, 0}, {190, 0}, {-130, 0}},
                 {false, ItemAlign::RightOrBottom, {1, 0.5f}, {-60, 0}, {-190, 0}, {130, 0}}};
    count = 20;
    for (const auto& [isVertical, align, edge, first, second, focused] : cases) {
        cellSize = isVertical ? Vector2{500, 120} : Vector2{120, 500};
        table.vertical = isVertical;
        table.horizontal = !isVertical;
        table.itemAlign = align;
        table.content->Rect()->SetAnchors(edge, edge);
        table.content->Rect()->SetPivot(edge);
        table.RefreshAll(0);
        CHECK(table.GetListItem(0)->Rect()->AnchoredPosition() == first);
        CHECK(table.GetListItem(1)->Rect()->AnchoredPosition() == second);
        CHECK_FALSE(table.GetListItem(5));
        // Item 4 starts at 520, beyond a window 500 high. Moved by 130, the window reaches 630 and
        // takes it in.
        table.FocusItem(1, 0, 0);
        CHECK(table.Position() == focused);
        CHECK(table.GetListItem(4));
        GameLoop::Steps(5);
        CHECK(table.Position() == focused);
    }
}

TEST_CASE_FIXTURE(TableFixture, "a drag across the table belongs to what stands above it")
{
    struct Listener : Component, DragHandler {
        void OnDrag(PointerEvent& event) override { moved = event.position.x - event.pressPosition.x; }
        float moved = 0;
    };
    table.RefreshAll();
    Press({0, 0});
    Move({30, 20});
    Move({30, 40});
    CHECK(table.Position().y == 0);  // Nothing does, and the table waits for its own direction.
    Release({30, 40});
    // Clears what the first drag has left, so that the next ones start at rest from 0.
    table.StopMovement();
    table.SetContentPosition({});
    auto& above = canvas->Add<Listener>();
    Press({0, 0});
    Move({60, 30});
    Move({60, 200});  // Even if it turns later.
    Release({60, 200});
    CHECK(above.moved == 60);
    CHECK(table.Position().y == 0);
    Press({0, 0});
    Move({30, 60});
    Move({30, 200});
    // The table took the drag at 60 and counts from there: 200 - 60 = 140.
    CHECK(table.Position().y == 140);
}

TEST_CASE_FIXTURE(TableFixture, "a table that is set up wrongly says so")
{
    HeardLog log;
    const auto complaintOf = [&](bool isHorizontal, Vector2 edge) {
        Node& node = AddPanel(*canvas, "Other", {}, {600, 500});
        // Put together while inactive, so that the settings are looked at on activation, and the
        // log, cleared just before, holds nothing else.
        node.SetActive(false);
        auto& other = node.Add<TableView>();
        other.content = &AddPanel(node, "Content", {}, {});
        other.content->Rect()->SetAnchors(edge, edge);
        other.content->Rect()->SetPivot(edge);
        other.horizontal = isHorizontal;
        log.lines.clear();
        node.SetActive(true);
        return log.lines.empty() ? "" : log.lines.back();
    };
    CHECK(complaintOf(false, {0.5f, 1}).empty());
    CHECK(complaintOf(true, {0.5f, 1}) == "Table view must have only one scroll direction!");
    CHECK(complaintOf(false, {0.5f, 0.99f}) == "Vertical-Top must content set center-top anchored!");
}
