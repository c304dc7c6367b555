/*
 * Checks a list that keeps only the cells near its window and trades them with a pool while it
 * scrolls. The list asks onInstantiate for a cell, names it through onUpdateItemInfo and gives it
 * up through onRelease. ListFixture supplies these callbacks and measures where cells stand on the
 * screen. The content's own position jumps whenever cells are added or dropped at its start, so
 * most checks go by the place of a cell instead.
 */
#include <vector>

#include "engine/data/Random.h"
#include "engine/ui/GridLayout.h"
#include "engine/ui/Label.h"
#include "tests/QuietLog.h"
#include "tests/engine/ScrollFixture.h"
#include "ui/lists/OptimizedScrollRect.h"

using namespace quillow;

namespace {

// Cells of 100 with gaps of 10 in a window of 500. Those that were given back are used again.
struct ListFixture : ScrollFixture {
    ListFixture() : list(AddView<OptimizedScrollRect>({600, 500}, {600, 0})), pool(Node::Root().AddChild("Pool"))
    {
        list.content->Add<ContentFitter>().height = Fit::Preferred;
        list.onInstantiate = [this](int) {
            // The cell is still the pool's child when it is returned; it leaves the pool once the
            // list gives it another parent. Only cells made anew are counted, which is what the
            // limit on made relies on.
            if (!pool.Children().empty()) return pool.Children().back().get();
            ++made;
            Node& cell = pool.AddChild("Cell");
            cell.AddRect().SetSize({600, 100});
            return &cell;
        };
        // The name is the cell's index, and both Cells and TopOf depend on it.
        list.onUpdateItemInfo = [](Node& cell, int index) { cell.name = std::to_string(index); };
        list.onRelease = [this](Node& cell) { cell.SetParent(pool, Keep::LocalPlace); };
    }

    void Fill(int count, int offset = 0)
    {
        // A layout added before the first Fill is kept, which lets the grid case bring its own.
        if (!list.content->Find<LayoutGroup>()) {
            auto& line = list.content->Add<LineLayout>();
            line.axis = Axis::Vertical;
            line.spacing = 10;
        }
        list.totalCount = count;
        list.RefillCells(offset);
    }

    std::string Cells() const
    {
        std::string names;
        for (const auto& cell : list.content->Children()) names += (names.empty() ? "" : " ") + cell->name;
        return names;
    }
    // How far below the window's top a cell begins.
    float TopOf(int index) const
    {
        const Node& cell = *list.content->FindNode(std::to_string(index));
        // 250 is half the window's height, which leads from its middle to its top. The result
        // grows downwards and is negative for a cell that begins above the window.
        return list.GetNode().Position().y + 250 - cell.ToWorld(Vector2{0, cell.Rect()->Rect().max.y}).y;
    }

    OptimizedScrollRect& list;
    Node& pool;
    int made = 0;
};

}  // namespace

TEST_CASE_FIXTURE(ListFixture, "cells come and go while the others stay where they are")
{
    Fill(50);
    CHECK(Cells() == "0 1 2 3 4");
    // One and a half times the 110 that a cell takes with its gap. At 120 the first cell is
    // therefore kept although it is out of sight, and at 170 it goes.
    CHECK(list.Threshold() == 165);
    list.SetContentPosition({0, 120});
    CHECK(Cells() == "0 1 2 3 4 5");
    Fill(50);
    list.SetContentPosition({0, 170});
    CHECK(Cells() == "1 2 3 4 5 6");
    // Dropping cell 0 shortens the content by 110 at its start, so the position falls from 170 to
    // 60 and nothing moves on the screen: cell 2 stands at 220 - 170 = 50.
    CHECK(list.Position().y == 60);
    CHECK(TopOf(2) == 50);
    // The content now begins with cell 1, which moves to 20 below the top. Cell 0 fills the space
    // above it, and cell 6 is far enough outside to go.
    list.SetContentPosition({0, -20});
    CHECK(Cells() == "0 1 2 3 4 5");
    CHECK(TopOf(1) == 20);
}

TEST_CASE_FIXTURE(ListFixture, "ten thousand cells need a dozen")
{
    Fill(10000);
    // However quick the finger is, the cell under it stays under it.
    Press({0, -200});
    // A first short move gets the drag under way, so that start is read while the content already
    // follows the finger.
    Move({0, -160});
    const float start = TopOf(0);
    Move({0, 200});
    // Cell 3 lies 3 * 110 = 330 below cell 0, and the finger has gone 360 up since.
    CHECK(TopOf(3) == doctest::Approx(start + 330 - 360));
    Release({0, 200});
    for (int i = 0; i < 100; ++i) {
        list.velocity = {0, 9000};
        GameLoop::Step();
        CHECK(TopOf(list.ItemTypeStart()) <= 0);
        // A cell beginning at 390 would end at 490, short of the window's 500 by just the gap.
        CHECK(TopOf(list.ItemTypeEnd() - 1) > 390);
    }
    CHECK(list.ItemTypeStart() > 100);
    for (const float place : {0.5f, 1.0f, 0.25f, 0.0f, 1.0f}) {  // As the bar does.
        list.SetNormalizedPosition(place, Axis::Vertical);
        GameLoop::Steps(3);
        CAPTURE(place);
        // The tolerance covers the far end too: at 1 the first cell shown is a few short of 10000,
        // because the last ones fill the window.
        CHECK(list.ItemTypeStart() == doctest::Approx(place * 10000).epsilon(0.01));
        CHECK(TopOf(list.ItemTypeStart()) <= 0);
        CHECK(TopOf(list.ItemTypeEnd() - 1) >= 390);
        CHECK(list.NormalizedPosition(Axis::Vertical) == doctest::Approx(place).epsilon(0.001));
    }
    CHECK(list.ItemTypeEnd() == 10000);
    CHECK(made <= 14);
}

TEST_CASE_FIXTURE(ListFixture, "the wheel leads to the last cell and no further")
{
    for (const MovementType type : {MovementType::Clamped, MovementType::Elastic}) {
        list.movementType = type;
        for (const int count : {3, 8, 40}) {
            CAPTURE(count);
            Fill(count);
            PointerEvent turn;
            turn.wheel.y = -4;
            for (int i = 0; i < 12; ++i) list.OnWheel(turn);
            Wait(2);
            // A long list ends with its last cell flush at the bottom, 500 - 100 = 400. Three
            // cells are too short for that and stay at the top, with the last at 2 * 110 = 220.
            CHECK(TopOf(count - 1) == doctest::Approx(std::min(400, (count - 1) * 110)).epsilon(0.01));
        }
    }
}

TEST_CASE_FIXTURE(ListFixture, "wherever it is thrown, a list comes to rest without a gap")
{
    // The fixed seed repeats the same throws on each run, so the captured round leads back to a
    // failure.
    Random random{11};
    for (int round = 0; round < 300; ++round) {
        const int count = 1 + random.Below(30);
        Fill(count, random.Below(count));
        CAPTURE(round);
        for (int action = 0; action < 5; ++action) {
            const float start = float(random.Below(480)) - 240, end = float(random.Below(480)) - 240;
            Press({0, start});
            for (int i = 1; i <= 3; ++i) Move({0, Lerp(start, end, float(i) / 3)});
            Release({0, end});
            if (random.Below(4) == 0) list.velocity = {0, float(random.Below(20000)) - 10000};
            if (random.Below(4) == 0) list.SetNormalizedPosition(float(random.Below(11)) / 10, Axis::Vertical);
            GameLoop::Steps(random.Below(40));
        }
        Wait(5);
        const int first = list.ItemTypeStart(), last = list.ItemTypeEnd() - 1;
        // The content must hold exactly the cells that the list counts, none lost and none left
        // over.
        REQUIRE(int(list.content->Children().size()) == last - first + 1);
        REQUIRE(TopOf(first) < 0.5f);
        // The last cell reaches the bottom at 400, or stands where a short list ends below its
        // first cell.
        REQUIRE(TopOf(last) > std::min(400.0f, TopOf(first) + float(count - 1) * 110) - 0.5f);
        // Four cells take 4 * 110 - 10 = 430 and fit whole, so such a list has to rest at the top.
        if (count < 5) REQUIRE(std::abs(TopOf(0)) < 0.5f);
        for (int i = first; i < last; ++i) REQUIRE(TopOf(i + 1) - TopOf(i) == doctest::Approx(110));
    }
}

TEST_CASE_FIXTURE(ListFixture, "a list is filled from any cell and from either end")
{
    Fill(3);
    CHECK(Cells() == "0 1 2");
    Fill(20, 12);
    CHECK(Cells() == "12 13 14 15 16");
    list.RefillCellsFromEnd();
    GameLoop::Steps(60);
    CHECK(Cells() == "15 16 17 18 19");
    CHECK(TopOf(19) == doctest::Approx(400));

    list.totalCount = 17;  // Three are gone, and the others have news.
    list.onUpdateItemInfo = [](Node& cell, int index) { cell.name = std::to_string(index) + "!"; };
    list.RefreshCells();
    // Cells 15 to 19 were shown; the new total cuts off 17 to 19, and the other two are told
    // again.
    CHECK(Cells() == "15! 16!");
    list.ClearCells();
    CHECK(Cells().empty());
    CHECK(list.NormalizedPosition(Axis::Vertical) == 0.5f);

    const QuietLog quiet;
    Fill(5);
    list.onRelease = nullptr;
    list.totalCount = 2;
    list.RefreshCells();  // Comes to an end, although nobody takes the cells.
    CHECK(list.ItemTypeEnd() == 2);
}

TEST_CASE_FIXTURE(ListFixture, "lines of a grid stay whole")
{
    auto& grid = list.content->Add<GridLayout>();
    grid.cellSize = {190, 100};
    grid.spacing = {10, 10};
    grid.columns = 3;
    // Five lines of three are needed to fill the window, hence an end of 15. At 170 the first line
    // goes as a whole and two come in, which makes 3 to 21.
    Fill(31);
    CHECK(list.ItemTypeEnd() == 15);
    list.SetContentPosition({0, 170});
    CHECK(list.ItemTypeStart() == 3);
    CHECK(list.ItemTypeEnd() == 21);
    CHECK(TopOf(6) == 50);
    for (int i = 0; i < 100; ++i) {
        list.velocity = {0, 3000};
        GameLoop::Step();
    }
    list.StopMovement();
    GameLoop::Steps(100);
    // The 31 cells leave a last line with a single one, which must still come to rest at the
    // bottom.
    CHECK(list.ItemTypeEnd() == 31);
    CHECK(TopOf(30) == doctest::Approx(400));
}

TEST_CASE_FIXTURE(ListFixture, "a reversed list grows upwards")
{
    list.reverseDirection = true;
    // Anchored and pivoted at its lower edge, the content grows upwards from there, so the start
    // shows the last five cells with 19 at the bottom.
    list.content->Rect()->SetAnchors({0.5f, 0}, {0.5f, 0});
    list.content->Rect()->SetPivot({0.5f, 0});
    Fill(20);
    CHECK(Cells() == "15 16 17 18 19");
    CHECK(TopOf(19) == 400);
    list.SetContentPosition({0, -170});
    CHECK(Cells() == "13 14 15 16 17 18");
    // Cell 18 began one cell above 19, at 290, and moved 170 down. Cell 19 then begins at 570 and
    // is gone.
    CHECK(TopOf(18) == doctest::Approx(400 - 110 + 170));
}

TEST_CASE_FIXTURE(ListFixture, "it scrolls to a cell by itself, forwards, back and to the last")
{
    Fill(100);
    for (const int index : {20, 3, 50}) {
        list.ScrollToCell(index, 3000);
        // The longest way, from 3 to 50, is 47 * 110 = 5170, which a speed of 3000 covers within
        // this wait.
        Wait(2.2);
        CAPTURE(index);
        CHECK(TopOf(index) == doctest::Approx(0).epsilon(0.01));
    }
    list.ScrollToCell(99, 6000);
    Wait(2);
    // The last cell cannot reach the top, since nothing follows it to fill the window.
    CHECK(TopOf(99) == doctest::Approx(400).epsilon(0.02));
}
