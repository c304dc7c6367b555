/*
 * Builds nodes from JSON screen files and templates and checks the result and the reported faults.
 * The test components name their fields in Describe, and their Registered objects make them known
 * under the names that files use as "type". The Files fixture writes two templates into a folder
 * of its own: Popup holds a copy of Button and changes parts of it. CheckPopup walks through a
 * finished copy, while other tests compare the list of problems or log lines word for word. The
 * last test reads the game's own templates.
 */
#include <doctest/doctest.h>

#include "engine/data/EnumName.h"
#include "engine/scene/Node.h"
#include "engine/scene/ScreenFile.h"
#include "engine/scene/Template.h"
#include "tests/AssetFolder.h"
#include "tests/QuietLog.h"

using namespace quillow;

namespace {

enum class Mood { Calm, Wild };
// The unnamed parameter just selects the overload for this enum.
std::span<const ChoiceName> NamesOf(Mood)
{
    return ChoicesOf<Mood>();
}

struct Reward {
    std::string item;
    // Stays 1 where a file gives no count, as for the heart in popupFile.
    int count = 1;
    void Describe(Fields& fields)
    {
        fields("item", item);
        fields("count", count);
    }
};

class TestPicture : public Component {
public:
    std::string sprite;
    Color color;
    // Holds the name of an operation, which is looked up in the parents when called.
    ActionName onClick;
    void Describe(Fields& fields) override
    {
        fields("sprite", sprite);
        fields("color", color);
        fields("onClick", onClick);
    }
};
const Registered<TestPicture> picture("TestPicture");

class FilePopup : public Component {
public:
    int starCount = 0;
    Mood mood = Mood::Calm;
    Vector2 offset;
    TestPicture* close = nullptr;
    Node* panel = nullptr;
    std::vector<Reward> rewards;
    std::vector<float> times;
    int clicks = 0;
    // -1 until Created runs. It must be 3 afterwards, which shows that the fields are read before
    // Created is called.
    int starsWhenCreated = -1;

    void Describe(Fields& fields) override
    {
        fields("starCount", starCount);
        fields("mood", mood);
        fields("offset", offset);
        // A file may leave out these two references; if it gives one, it has to lead somewhere.
        fields.Optional("close", close);
        fields.Optional("panel", panel);
        fields("rewards", rewards);
        fields("times", times);
        // Makes the lambda callable by name from below, as the close button's onClick does.
        fields.Action("OnClickClose", [this] { ++clicks; });
    }

private:
    void Created() override { starsWhenCreated = starCount; }
};
const Registered<FilePopup> popup("FilePopup");

class TestFrame : public Component {
public:
    void Describe(Fields& fields) override
    {
        // Demands a TestPicture on the same node; one on a child does not count.
        fields.Beside<TestPicture>("TestPicture", GetNode());
        // Not optional, so a file that leaves it out is at fault.
        fields("inside", inside);
    }

private:
    TestPicture* inside = nullptr;
};
const Registered<TestFrame> frame("TestFrame");

// References are paths from the component's own node. What stands beside "template" changes the
// copied Button: its size, the picture's onClick and the child named Label.
const char* const popupFile = R"({
  "components": [ { "type": "FilePopup", "starCount": 3, "mood": "Wild", "offset": [0, 20], "close": "Panel/Close",
                    "panel": "Panel", "rewards": [ { "item": "coin", "count": 50 }, { "item": "heart" } ],
                    "times": [0.5, 2] } ],
  "children": [
    { "name": "Panel", "position": [5, 6, 7], "rotation": 90, "scale": 2, "sortingOrder": 4, "children": [
      { "template": "Button", "name": "Close", "rect": { "size": [30, 40] },
        "components": [ { "type": "TestPicture", "onClick": "OnClickClose" } ],
        "children": [ { "name": "Label", "active": false } ] } ] } ]
})";
// The sprite and colour are kept in the popup's copy, while the size gives way to 30 by 40.
const char* const buttonFile = R"({
  "rect": { "size": [200, 80] },
  "components": [ { "type": "TestPicture", "sprite": "button", "color": "#ff000080" } ],
  "children": [ { "name": "Label", "components": [ { "type": "TestPicture", "sprite": "text" } ] } ]
})";

// Two templates, and the log lines that reading them gave.
struct Files : AssetFolder {
    Files()
    {
        Write("templates/Popup.json", popupFile);
        Write("templates/Button.json", buttonFile);
    }

    HeardLog log;
};

// Presses the button once at its end and expects one click, so a popup can be checked just once.
void CheckPopup(Node& node)
{
    const auto& popup = *node.Find<FilePopup>();
    CHECK(popup.starsWhenCreated == 3);
    CHECK(popup.mood == Mood::Wild);
    CHECK(popup.offset == Vector2{0, 20});
    CHECK(popup.panel == node.FindNode("Panel"));
    CHECK(popup.panel->LocalPosition() == Vector3(5, 6, 7));
    // A single number turns around z, and a single scale leaves z at 1.
    CHECK(popup.panel->LocalRotation() == Vector3(0, 0, 90));
    CHECK(popup.panel->LocalScale() == Vector3(2, 2, 1));
    CHECK(popup.panel->sortingOrder == 4);
    REQUIRE(popup.rewards.size() == 2);
    CHECK(popup.rewards[0].count == 50);
    CHECK(popup.rewards[1].item == "heart");
    CHECK(popup.times == std::vector{0.5f, 2.f});

    Node& close = *node.FindNode("Panel/Close");
    REQUIRE(popup.close == close.Find<TestPicture>());
    CHECK(popup.close->sprite == "button");
    // The last two digits of the colour are the alpha: hex 80 is 128 of 255, about 0.502.
    CHECK(popup.close->color.a == doctest::Approx(0.5).epsilon(0.01));
    CHECK(close.Rect()->SizeDelta() == Vector2{30, 40});
    // The Label of the file was merged by name into the template's; a second child would mean that
    // it was added.
    REQUIRE(close.Children().size() == 1);
    CHECK_FALSE(close.Children()[0]->IsActive());
    CHECK(close.Children()[0]->Find<TestPicture>()->sprite == "text");
    close.CallInParents(popup.close->onClick);
    CHECK(popup.clicks == 1);
}

}  // namespace

TEST_CASE_FIXTURE(Files, "a template is copied with its settings, children and references")
{
    Node& first = Resources::Instantiate("Popup", Node::Root());
    CHECK(first.name == "Popup");
    CheckPopup(first);
    SUBCASE("again")
    {
        CheckPopup(Resources::Instantiate("Popup", Node::Root()));
    }
    SUBCASE("from a living object")
    {
        first.Find<FilePopup>()->close->sprite = "button";
        // The first popup has already counted a click. The count is not among the described
        // fields, so the copy starts at 0 and passes the same check.
        CheckPopup(Node::Root().AddChild(Template(first).Copy()));
    }
    CHECK(log.lines.empty());
}

TEST_CASE_FIXTURE(Files, "a child that needs what the program does not know is left out")
{
    Problems problems;
    const auto node =
        ReadScreen(R"({"children": [{"name": "Tool", "needs": "Elsewhere", "components": [{"type": "Elsewhere"}]},
                                                  {"name": "Picture", "needs": "TestPicture"}]})",
                   "F.json", problems);
    CHECK(!node->FindNode("Tool"));
    CHECK(node->FindNode("Picture"));
    CHECK(problems.empty());
}

TEST_CASE_FIXTURE(Files, "a slip in a screen file is named with its place")
{
    struct Case {
        const char* text;
        const char* problem;
    };
    const Case cases[] = {
        {"{\n  \"name\": \"A\",\n  \"name\" }", "F.json: broken at line 3, column 10"},
        {"", "F.json: broken at line 1, column 1"},
        {"null", "F.json: broken at line 1, column 1"},
        {"[]", "F.json: F: must be an object"},
        {R"({"nmae": "A"})", "F.json: F: nmae is unknown"},
        {R"({"active": 1})", "F.json: F: active must be true or false"},
        {R"({"children": {}})", "F.json: F: children must be a list"},
        {R"({"children": [3]})", "F.json: : must be an object"},
        {R"({"children": [{"name": "A", "components": [{"type": "Imagf"}]}]})",
         "F.json: A.Imagf: the component is unknown"},
        {R"({"components": [{"type": "FilePopup", "starCuont": 3}]})", "F.json: F.FilePopup: starCuont is unknown"},
        {R"({"components": [{"type": "FilePopup", "starCount": 3.5}]})",
         "F.json: F.FilePopup: starCount must be a whole number"},
        {R"({"components": [{"type": "FilePopup", "starCount": 5000000000}]})",
         "F.json: F.FilePopup: starCount is too large"},
        {R"({"components": [{"type": "FilePopup", "mood": "Mild"}]})", "F.json: F.FilePopup: mood has no choice Mild"},
        {R"({"components": [{"type": "FilePopup", "offset": [1]}]})",
         "F.json: F.FilePopup: offset must be a list of 2 numbers"},
        {R"({"components": [{"type": "FilePopup", "panel": "Gone"}]})",
         "F.json: F.FilePopup: panel refers to nothing: \"Gone\""},
        {R"({"components": [{"type": "FilePopup", "close": ""}]})",
         "F.json: F.FilePopup: close refers to an object without the component"},
        {R"({"components": [{"type": "TestFrame", "inside": "A"}], "children": [{"name": "A", "components": [
             {"type": "TestPicture"}]}]})",
         "F.json: F.TestFrame: TestPicture is missing"},
        {R"({"components": [{"type": "TestFrame"}, {"type": "TestPicture"}]})",
         "F.json: F.TestFrame: inside is missing"},
        {R"({"components": [{"type": "FilePopup", "rewards": [{}, {"cuont": 1}]}]})",
         "F.json: F.FilePopup: rewards/1/cuont is unknown"},
        {R"({"components": [{"type": "TestPicture", "color": "red"}]})",
         "F.json: F.TestPicture: color is no colour: red"},
        {R"({"components": [{"type": "TestPicture", "onClick": "OnClickClos"}]})",
         "F.json: F.TestPicture: onClick calls an unknown operation: OnClickClos"},
    };
    for (const Case& test : cases) {
        CAPTURE(test.text);
        Problems problems;
        // Even a broken text gives a node, so callers get a result next to the problem.
        CHECK(ReadScreen(test.text, "F.json", problems) != nullptr);
        // Compares the whole list: one slip must not draw further complaints after it.
        CHECK(problems == Problems{test.problem});
    }
}

TEST_CASE_FIXTURE(Files, "a template gives short names to what its copies set, also to copies of copies")
{
    // A parameter leads along child nodes to a component's field, to a rect or to the list of
    // children; "text" sets the sprite of Label's picture.
    Write("templates/TextButton.json", R"({ "template": "Button", "parameters": { "text": "Label/TestPicture.sprite",
        "onClick": "TestPicture.onClick", "label": "Label/rect", "content": "children" } })");
    // Uses "text" of the template below it and adds "look", so Dialog can set both in its copies.
    Write("templates/GreenButton.json", R"({ "template": "TextButton", "parameters": { "look": "TestPicture.sprite" },
        "text": "Green" })");
    Write("templates/Dialog.json", R"({ "components": [ { "type": "FilePopup", "panel": "Ok/More" } ], "children": [
        { "template": "GreenButton", "name": "Ok", "text": "OK", "onClick": "OnClickClose", "look": "green",
          "label": { "size": [7, 8] }, "content": [ { "name": "More" } ] },
        { "template": "GreenButton", "name": "Other" } ] })");
    Node& dialog = Resources::Instantiate("Dialog", Node::Root());
    CHECK(dialog.FindNode("Ok")->Find<TestPicture>()->onClick.name == "OnClickClose");
    CHECK(dialog.FindNode("Ok")->Find<TestPicture>()->sprite == "green");
    CHECK(dialog.FindNode("Ok/Label")->Find<TestPicture>()->sprite == "OK");
    CHECK(dialog.FindNode("Ok/Label")->Rect()->SizeDelta() == Vector2{7, 8});
    // This copy sets no text and keeps the one from GreenButton, while Ok replaced it.
    CHECK(dialog.FindNode("Other/Label")->Find<TestPicture>()->sprite == "Green");
    // More came in through "content", so references are resolved after the parameters have been
    // filled in.
    CHECK(dialog.Find<FilePopup>()->panel->name == "More");
    CHECK(log.lines.empty());
}

TEST_CASE_FIXTURE(Files, "missing and circular templates leave a gap and a log line")
{
    Write("templates/Snake.json", R"({"children": [{"template": "Snake"}]})");
    // The one child is the gap: the inner Snake is left empty instead of being copied without end.
    CHECK(Resources::Instantiate("Snake", Node::Root()).Children().size() == 1);
    CHECK(Resources::Instantiate("Nowhere", Node::Root()).name == "Nowhere");
    CHECK(log.lines ==
          Problems{"The template contains itself: Snake", "The template is missing: templates/Nowhere.json"});
}

TEST_CASE_FIXTURE(Files, "a screen that relies on a damaged part is left out as a whole")
{
    Write("templates/Button.json", "{");
    Node& left = Resources::Instantiate("Popup", Node::Root());
    CHECK(left.name == "Popup");
    // Popup.json itself is sound, but its close button lost the picture. Rather than a popup that
    // cannot be closed, an empty node comes back.
    CHECK(left.Components().empty());
    CHECK(log.lines ==
          Problems{"templates/Button.json: broken at line 1, column 2",
                   "templates/Popup.json: Popup.FilePopup: close refers to an object without the component"});
}

TEST_CASE_FIXTURE(Files, "names find files inside the folder only")
{
    Write("templates/Apple.txt", "red");
    CHECK(Resources::Read("templates/Apple.txt") == "red");
    // The order counts too: sorted by name, with the folder in front.
    CHECK(Resources::List("templates") ==
          std::vector<std::string>{"templates/Apple.txt", "templates/Button.json", "templates/Popup.json"});
    CHECK(Resources::List("nowhere").empty());
    CHECK_FALSE(Resources::Has("templates"));
    // Leaves the folder and comes back to a file that exists, so the answer is due to the way
    // there and not to a missing file.
    CHECK_FALSE(Resources::Has("templates/../../" + folder.filename().string() + "/templates/Apple.txt"));
    CHECK_FALSE(Resources::Has((folder / "templates/Apple.txt").string()));
    CHECK(log.lines.empty());
}

TEST_CASE("every template of the game is free of faults")
{
    const HeardLog log;
    const auto names = Resources::List("templates");
    // An empty list would let the loop below pass without having read anything.
    CHECK_FALSE(names.empty());
    for (const std::string& name : names) {
        // GetTemplate wants the name as screens write it: "templates/Popup.json" becomes "Popup".
        const std::filesystem::path path = std::filesystem::path(name).lexically_relative("templates");
        Resources::GetTemplate(std::filesystem::path(path).replace_extension().string());
    }
    // Makes every line a failure of its own, so that one run shows all faults.
    for (const std::string& problem : log.lines) FAIL_CHECK(problem);
}
