/*
 * Builds small panels from screen descriptions in JSON, lets the layout run and compares where the
 * children end up. Places() turns the result into a string of left, top, width and height, so that
 * an expectation reads like a table. The first case resolves the layout directly, the others
 * mostly through a frame of the game loop, which shows when in a frame it happens.
 */
#include <doctest/doctest.h>
#include <fmt/format.h>

#include "engine/device/Screen.h"
#include "engine/draw/UiCanvas.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"
#include "engine/scene/ScreenFile.h"
#include "engine/ui/Layout.h"
#include "engine/ui/SafeArea.h"

using namespace quillow;

namespace {

struct Scene {
    // A panel with these components and children.
    static Node& Add(const std::string& size, const std::string& components, const std::string& children)
    {
        // Doubled braces are literal ones for fmt. The size and the lists go in as bare JSON,
        // without the brackets, which stand here.
        const std::string text = fmt::format(R"({{"rect": {{"size": [{}]}}, "components": [{}], "children": [{}]}})",
                                             size, components, children);
        Problems problems;
        Node& node = Node::Root().AddChild(ReadScreen(text, "Panel.json", problems));
        // A misspelt component or property in a test would otherwise just look like a wrong
        // layout.
        CHECK(problems == Problems());
        return node;
    }
    static std::string Child(const char* size, const char* components = "")
    {
        return fmt::format(R"({{"rect": {{"size": [{}]}}, "components": [{}]}})", size, components);
    }

    // Left, top, width and height of each child within the panel.
    static std::string Places(const Node& panel)
    {
        std::string places;
        const Rectangle around = panel.Rect()->Rect();
        for (const auto& child : panel.Children()) {
            const Rectangle own = child->Rect()->Rect();
            // Positions count upwards from the panel's origin, so the top is measured down from
            // the panel's upper edge.
            const Vector2 at = child->LocalPosition().XY();
            places += fmt::format("{:g} {:g} {:g} {:g}, ", at.x + own.min.x - around.min.x,
                                  around.max.y - at.y - own.max.y, own.Size().x, own.Size().y);
        }
        // Cuts off the last comma and space. Without children the subtraction wraps round to a
        // huge length, and substr still returns an empty string.
        return places.substr(0, places.size() - 2);
    }
};

}  // namespace

TEST_CASE_FIXTURE(Scene, "groups place their children")
{
    const std::string plain = Child("50, 40") + "," + Child("30, 20");
    // The first child can shrink from 100 to 20. The second asks for at least 40 and takes the
    // space that is left. The -1 leaves the minimum height unset.
    const std::string wishes =
        Child("50, 40", R"({"type": "LayoutElement", "minimum": [20, -1], "preferred": [100, 10]})") + "," +
        Child("30, 20", R"({"type": "LayoutElement", "minimum": [40, -1], "flexible": [1, 1]})");
    struct Case {
        const char* name;
        const char* size;
        const char* group;
        // A reference may be bound to a temporary in the braces below, which then lives as long as
        // the array. Giving Case a constructor would end that and leave it dangling.
        const std::string& children;
        const char* places;
    };
    // Some of the numbers, traced: padding leaves 280 by 100, so the row of 80 starts at 20 + 200
    // / 2 = 120. Spreading shares the spare 220 as 110 for each child, half on either side: 55,
    // then 55 + 50 + 110 = 215. In a width of 100 the minimums 20 and 40 leave 40, which go to the
    // first child: 60 and 40. At 10 both keep their minimum and stick out. Two columns need 50 +
    // 10 + 50 = 110 of 120, a third would not fit.
    const Case cases[] = {
        {"a row starts at the upper left", "300, 200", R"("LineLayout", "spacing": 10)", plain,
         "0 0 50 40, 60 0 30 20"},
        {"a ground behind the row", "300, 200", R"("LineLayout")",
         Child("300, 200", R"({"type": "LayoutElement", "isIgnored": true})") + "," + plain,
         "0 0 300 200, 0 0 50 40, 50 0 30 20"},
        {"a column", "300, 200", R"("LineLayout", "axis": "Vertical", "spacing": 10)", plain, "0 0 50 40, 0 50 30 20"},
        {"centred within the padding", "300, 200",
         R"("LineLayout", "alignment": [0.5, 0.5], "padding": {"left": 20, "top": 100})", plain,
         "120 130 50 40, 170 140 30 20"},
        {"a column at the lower right", "300, 200", R"("LineLayout", "axis": "Vertical", "alignment": [1, 0])", plain,
         "250 140 50 40, 270 180 30 20"},
        {"spread over the row", "300, 200", R"("LineLayout", "alignment": [0.5, 1], "spreads": true)", plain,
         "55 0 50 40, 215 0 30 20"},
        {"a flexible child takes what is left", "300, 200", R"("LineLayout", "setsWidth": true, "setsHeight": true)",
         wishes, "0 0 100 10, 100 0 200 200"},
        {"children shrink down to their minimum", "100, 200", R"("LineLayout", "setsWidth": true)", wishes,
         "0 0 60 40, 60 0 40 20"},
        {"and not below it", "10, 200", R"("LineLayout", "setsWidth": true)", wishes, "0 0 20 40, 20 0 40 20"},
        {"a grid with as many columns as fit", "120, 200", R"("GridLayout", "cellSize": [50, 30], "spacing": [10, 5])",
         plain + "," + plain, "0 0 50 30, 60 0 50 30, 0 35 50 30, 60 35 50 30"},
        {"a grid with one column in the middle", "120, 200",
         R"("GridLayout", "cellSize": [50, 30], "columns": 1, "alignment": [0.5, 0.5])", plain,
         "35 70 50 30, 35 100 50 30"},
    };
    for (const Case& test : cases) {
        CAPTURE(test.name);
        // The group text starts with the type's name and may go on with further properties, which
        // thus land in the same object.
        const Node& panel = Add(test.size, fmt::format(R"({{"type": {}}})", test.group), test.children);
        Layout::Resolve(panel);
        CHECK(Places(panel) == test.places);
    }
}

TEST_CASE_FIXTURE(Scene, "the layout stands when components start, and follows changes in the same frame")
{
    // Remembers the height it finds when it starts, to show that the layout has run before that.
    class Witness : public Component {
    public:
        float heightAtStart = 0;

    private:
        void Started() override { heightAtStart = GetNode().Rect()->Size().y; }
    };
    const std::string fitted =
        R"({"type": "LineLayout", "axis": "Vertical"}, {"type": "ContentFitter", "height": "Preferred"})";
    // Both columns begin with a height of 1, which is wrong on purpose: the right one has to come
    // from their contents, the inner column first and then the outer.
    Node& list = Add("100, 1", fitted, Child("50, 1", fitted.c_str()) + "," + Child("50, 40"));
    Node& inner = *list.Children()[0];
    inner.AddChild("Line").AddRect().SetSize({50, 30});
    const Witness& witness = list.Add<Witness>();
    GameLoop::Step();
    // The inner line's 30 and the second child's 40.
    CHECK(witness.heightAtStart == 70);

    Node& line = inner.AddChild("Line");
    line.AddRect().SetSize({50, 20});
    // One frame must carry the change through both levels: the inner column grows to 30 + 20 = 50,
    // the list to 90.
    GameLoop::Step();
    CHECK(list.Rect()->Size().y == 90);
    CHECK(Places(list) == "0 0 50 50, 0 50 50 40");

    // Moving a child is no reason to lay out anew, or the next frame would pull it back into the
    // column.
    line.Rect()->SetAnchoredPosition({500, 0});  // As a tween would.
    GameLoop::Step();
    CHECK(line.Rect()->AnchoredPosition().x == 500);
    // An inactive child takes no room, so the inner column shrinks back to 30 and the one below
    // moves up.
    line.SetActive(false);
    Layout::Resolve(list);
    CHECK(Places(list) == "0 0 50 30, 0 30 50 40");
}

TEST_CASE_FIXTURE(Scene, "the safe area keeps clear of a notch")
{
    Node& canvas = Node::Root().AddChild("Canvas");
    canvas.Add<UiCanvas>();
    Node& page = canvas.AddChild("Page");
    page.Add<SafeArea>();
    // Takes 192 off the top of the 1920 high screen, which leaves 1728 for the page, starting 192
    // from above.
    Screen::safeArea.max.y -= 192;
    GameLoop::Step();
    CHECK(Places(canvas) == "0 192 1080 1728");
    Screen::SetSize(Screen::size);
}
