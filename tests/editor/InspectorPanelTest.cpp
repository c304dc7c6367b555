/*
 * Tests the toolkit from which the panels are built, through a small panel whose content each test
 * supplies as a closure. The closure runs anew in each pass: it hands the current values in and
 * gets the edited ones back, so rows have to keep their typing, focus and clicks while the code
 * that describes them runs again and again. The tests type and click as a user does, step some
 * frames and look at the test's own variables. The later ones turn to what surrounds the rows:
 * showing a panel, data set names, the log, the older scenes and the message popup.
 */
#include "editor/inspector/LogConsole.h"
#include "editor/inspector/MobileGUILayout.h"
#include "editor/inspector/RoriduRodedezuzBridge.h"
#include "editor/inspector/RoriduRodedezuzConfig.h"
#include "editor/inspector/RoriduRodedezuzImpl.h"
#include "editor/level/DudeDadovRoriduRodedezuz.h"
#include "engine/data/EnumName.h"
#include "engine/data/Preferences.h"
#include "engine/device/RecordingDevice.h"
#include "engine/input/BoxCollider.h"
#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "foundation/Debugger.h"
#include "legacy/Scene.h"
#include "tests/QuietLog.h"
#include "tests/editor/PanelScene.h"

using namespace quillow;
using Gui = MobileGUILayout;

namespace {

// The values differ from the positions in the list, so a mix-up of the two shows: position 1 is
// Sour, which is 7.
enum class Taste { Sweet = 3, Sour = 7 };
// The argument serves only to pick the overload for this type.
std::span<const ChoiceName> NamesOf(Taste)
{
    return ChoicesOf<Taste>();
}

struct Cake {
    struct Rate {
        void Describe(Fields& fields) { fields("red", red); }
        int red = 10;
    };
    // The names given here become the labels of the rows, by which the tests find them. There is
    // one field of each kind, with a nested group and a list.
    void Describe(Fields& fields)
    {
        fields("moves", moves);
        fields("author", author);
        fields("isHard", isHard);
        fields("exact", exact);
        fields("taste", taste);
        fields("rate", rate);
        fields("columns", columns);
    }
    int moves = 30;
    std::string author = "Ann";
    bool isHard = false;
    double exact = 0.1;
    Taste taste = Taste::Sweet;
    Rate rate;
    std::vector<int> columns{4};
};

class TestPanel : public RoriduRodedezuzImpl<TestPanel, Cake> {
public:
    const char* Title() const override { return "Test"; }
    // Without a closure the rows come from Cake::Describe().
    void OnInspectorGUI() override { draw ? draw() : DrawDefaultInspector(); }
    void OnChangedPostfix() override { ++changesOfSet; }
    std::function<void()> draw;
    int changesOfSet = 0;
};

struct OldScene : Component, legacy::IGameScene {
    void OnEnterScene(const ScreenValue&) override {}
    void OnLeaveScene() override {}
};

struct PanelFixture : PanelScene {
    // The cake is declared first and so exists when it is handed over. The comma makes sure that
    // the panel is activated before its instance is asked for.
    PanelFixture() : panel((TestPanel::Activate(cake), TestPanel::Instance())) {}

    // The closures refer to local variables of the test, so frames may be stepped only while those
    // are alive.
    void Open(std::function<void()> draw = {})
    {
        panel.draw = std::move(draw);
        panel.Open();
        GameLoop::Steps(20);
    }

    Cake cake;
    TestPanel& panel;
};

}  // namespace

TEST_CASE_FIXTURE(PanelFixture, "every described field has a row in which it is changed")
{
    Open();
    Write("moves", "42");
    Write("author", "Bo");
    Click(In<Toggle>("isHard").GetNode());
    // Groups start folded, so the row for red is there only after this click.
    Click(Row("Expand rate"));
    Write("red", "5");
    Click(Row("Expand columns"));
    // The list grows from one entry to two when Enter ends the line. Only then is there a row
    // called 1, the second entry, which takes the 8.
    Write("count", "2");
    Strike(Key::Enter);
    Write("1", "8");
    In<Dropdown>("taste").SetValue(1);
    GameLoop::Step();
    CHECK(cake.moves == 42);
    CHECK(cake.author == "Bo");
    CHECK(cake.isHard);
    CHECK(cake.rate.red == 5);
    CHECK(cake.columns == std::vector{4, 8});
    CHECK(cake.taste == Taste::Sour);
    CHECK(cake.exact == 0.1);  // The row is less exact, and changes nothing by itself.
}

TEST_CASE_FIXTURE(PanelFixture, "what is half typed stays, and only what is a value is taken over")
{
    float speed = 1;
    int moves = 30;
    std::string author = "Ann";
    Open([&] {
        speed = Gui::FloatField("Speed", speed);
        moves = Gui::IntField("Moves", moves);
        author = Gui::TextField("Author", author);
    });
    InputField& field = In<InputField>("Speed");
    // A minus sign alone is no number yet, so the old value stays while the text is kept.
    Write("Speed", "-");
    CHECK(speed == 1);
    Type("2.");
    // The row is drawn again ten times with the number. If its text were made from the number each
    // time, the point just typed would be gone and the 5 would end up elsewhere.
    GameLoop::Steps(10);
    CHECK(field.Text() == "-2.");
    Type("5");
    CHECK(speed == -2.5f);
    // A value changed from outside wins over the text in the field.
    speed = 7;  // Another level was loaded.
    GameLoop::Steps(2);
    CHECK(field.Text() == "7.0");

    // One is no number and the other does not fit into an int. Neither is taken over, and leaving
    // the line brings the 30 back into the field.
    for (const char* wrong : {"-", "99999999999999999999"}) {
        CAPTURE(wrong);
        Write("Moves", wrong);
        CHECK(moves == 30);
        Strike(Key::Enter);
        GameLoop::Steps(2);
        CHECK(In<InputField>("Moves").Text() == "30");
    }

    Click(In<InputField>("Author").GetNode());
    // The click selected the whole name, so this empties the field; the result is later Bo and not
    // AnnBo. An empty text is not taken over.
    Strike(Key::Backspace);
    CHECK(author == "Ann");
    Type("Bo");
    CHECK(author == "Bo");
    // The first stroke leaves B, which is taken over; the second leaves nothing, which is not. So
    // B returns when the line is left.
    Strike(Key::Backspace);
    Strike(Key::Backspace);
    Strike(Key::Enter);
    GameLoop::Steps(2);
    CHECK(author == "B");
    CHECK(In<InputField>("Author").Text() == "B");
}

TEST_CASE_FIXTURE(PanelFixture, "a list gets its new length once the line is left")
{
    std::vector<int> list{1, 2, 3};
    Open([&] { Gui::ListLength("Length", list, {0, 50}); });
    // If the 1 counted at once, the entries 2 and 3 would be lost before the 2 makes it 12.
    Write("Length", "1");
    Type("2");
    CHECK(list.size() == 3);
    Strike(Key::Enter);
    CHECK(list == std::vector{1, 2, 3, 0, 0, 0, 0, 0, 0, 0, 0, 0});
    // Lengths outside the given range go to its nearer end.
    for (const auto& [written, length] : {std::pair("100", 50), {"-3", 0}}) {
        Write("Length", written);
        Strike(Key::Enter);
        CHECK(int(list.size()) == length);
    }
}

TEST_CASE_FIXTURE(PanelFixture, "rows that come and go leave the others alone")
{
    bool hasMore = false;
    int first = 1, last = 9, clicks = 0;
    Open([&] {
        if (hasMore) first = Gui::IntField("First", first);
        if (hasMore) Gui::Button("Delete all");
        last = Gui::IntField("Last", last);
        clicks += Gui::Button("Save");
    });
    Write("Last", "4");
    // No frame passes between the typing, the press and the change of rows, so all three meet in
    // the next pass. The 2 must still reach Last, making 42, although First now stands where Last
    // was.
    Input::Type("2");
    Input::Press(Camera::WorldToPixel({0, 0}));  // Ends the writing, too.
    hasMore = true;
    GameLoop::Steps(3);
    CHECK(first == 1);
    CHECK(last == 42);
    Click(Row("Save"));
    CHECK(clicks == 1);

    // A click comes too late for its button, and its row then stands for another.
    panel.draw = [] {};
    Row("Save").Find<Button>()->clicked.Raise();
    GameLoop::Step();
    // If the waiting click were known only by its place, this button would take it and the count
    // would be 2: a level deleted by a click on Save.
    panel.draw = [&] { clicks += Gui::Button("Delete level"); };
    GameLoop::Steps(2);
    CHECK(clicks == 1);
}

TEST_CASE_FIXTURE(PanelFixture, "a double click counts as two")
{
    std::vector<int> list{1, 2, 3, 4};
    Open([&] {
        if (Gui::Button("Add")) list.push_back(0);
        // All these buttons share one label, so they are told apart by their order. The length is
        // read anew in each round, which keeps the index in range after an erase.
        for (size_t i = 0; i < list.size(); ++i)
            if (Gui::Button("Delete")) list.erase(list.begin() + ptrdiff_t(i));
    });
    // No frames are waited for in between, unlike in other tests. The first Delete is hit twice,
    // which leaves 3 and 4, and then two zeros are added.
    for (const char* name : {"Delete", "Delete", "Add", "Add"}) Click(Row(name));
    CHECK(list == std::vector{3, 4, 0, 0});
}

TEST_CASE_FIXTURE(PanelFixture, "lists and sliders keep to what there is")
{
    int kind = 41, level = 500;
    float part = -5;
    Open([&] {
        kind = Gui::Popup("Kind", kind, {"A", "B"});
        level = Gui::IntSlider("Level", level, 1, 100);
        part = Gui::Slider("Part", part, -10, 10);
    });
    // A choice that is not in the list is kept and shown as an extra option, while a number on a
    // slider is brought into its range: 500 becomes 100.
    CHECK(kind == 41);
    CHECK(level == 100);
    CHECK(part == -5);
    Dropdown& list = In<Dropdown>("Kind");
    CHECK(list.Options().back() == "41 (not in the list)");
    list.SetValue(0);
    GameLoop::Steps(2);
    CHECK(kind == 0);
    // The extra option goes as soon as a real one is chosen.
    CHECK(list.Options().size() == 2);
    Click(list.GetNode());
    GameLoop::Steps(2);  // It stays open from pass to pass, in front of the rows below.
    Click(*Row("B").FindNode("Text"));
    GameLoop::Steps(2);
    CHECK(kind == 1);
    In<Slider>("Level").SetValue(7);
    GameLoop::Steps(2);
    CHECK(level == 7);
    Write("Level", "300");
    // The value is limited in the same pass in which 300 is typed; the text follows one frame
    // later.
    CHECK(level == 100);
    GameLoop::Step();
    CHECK(In<InputField>("Level").Text() == "100");
}

TEST_CASE_FIXTURE(PanelFixture, "rows are as large as the settings say, or as their call wants them")
{
    auto& config = RoriduRodedezuzConfig::Instance();
    config.standaloneWidthConfig = {WidthConfig::MANUAL, 500};
    config.preferredElementHeight = 70;
    Open([] {
        Gui::BeginHorizontal();
        Gui::Button("Others");
        Gui::Button("Small", {.width = 100, .height = 40});
        Gui::EndHorizontal();
        Gui::IntField("Short", 1, {.width = 300});
    });
    // A button without a width takes what is left: 500 less the padding on both sides, the 100 of
    // its neighbour and the one gap between them. A size that a call leaves out comes from the
    // settings, as the height of 70 does for Short.
    CHECK(Row("Others").Rect()->Size() == Vector2(500 - 2 * config.padding - 100 - config.spacing, 70));
    CHECK(Row("Small").Rect()->Size() == Vector2(100, 40));
    CHECK(Row("Short").Rect()->Size() == Vector2(300, 70));
}

TEST_CASE_FIXTURE(PanelFixture, "groups of fields are folded at first, or none is")
{
    Open();
    // Looking the row up is the check itself; the same goes for the last line.
    Row("Expand rate");
    // Now red can be written without unfolding anything, yet the group can still be folded by
    // hand.
    RoriduRodedezuzConfig::Instance().showAllDefaultInspector = true;
    GameLoop::Step();
    Write("red", "5");
    CHECK(cake.rate.red == 5);
    Click(Row("Fold rate"));
    Row("Expand rate");
}

TEST_CASE_FIXTURE(PanelFixture, "Tab leads from field to field")
{
    Open();
    Click(In<InputField>("author").GetNode());
    Strike(Key::Tab);
    CHECK(In<InputField>("exact").IsFocused());
    // Only text fields take part, so the dropdown and the folded groups behind exact are passed
    // over and the round begins again at the field for the data set.
    Strike(Key::Tab);
    CHECK(panel.Bridge().postfixField->IsFocused());
    Input::Press(Key::LeftShift);
    Strike(Key::Tab);
    CHECK(In<InputField>("exact").IsFocused());
    Input::Release(Key::LeftShift);
    // With an empty list there is only the count at first. Tab has to end that line, let the list
    // grow and only then look for the next field, or it would miss the new row.
    cake.columns.clear();
    Click(Row("Expand columns"));
    Write("count", "1");
    Strike(Key::Tab);
    CHECK(In<InputField>("0").IsFocused());  // It is there since the number was left.
}

TEST_CASE_FIXTURE(PanelFixture, "a click counts also when the line that it ends brings others above what is clicked")
{
    std::vector<int> rows;
    int clicks = 0;
    Open([&] {
        Gui::ListLength("Rows", rows, {0, 9});
        for (size_t i = 0; i < rows.size(); ++i) Gui::Button(std::to_string(i));
        if (Gui::Button("Go")) ++clicks;
        for (int i = 0; i < 50; ++i) Gui::Button("More " + std::to_string(i));
    });
    // The 3 is typed but not yet in force, since the line has not been left.
    Write("Rows", "3");
    const Node& go = Row("Go");
    const Vector2 place = go.ToWorld(go.Rect()->Rect().Center()).XY();
    // The press ends the line, so three rows appear above Go and push it away from the finger. The
    // release comes at the old place, where another row may be by then, and still has to count for
    // Go.
    Press(place);
    GameLoop::Steps(12);
    Release(place);
    GameLoop::Steps(2);
    CHECK(rows.size() == 3);
    CHECK(clicks == 1);
}

TEST_CASE_FIXTURE(PanelFixture, "it comes when the key is held for six frames, and never to players")
{
    Press({0, 0}, 0);
    Press({9, 0}, 1);
    // Two fingers are not enough, the third one is.
    CHECK(!panel.CheckAdditionalGestureCondition(false));
    Press({0, 9}, 2);
    CHECK(panel.CheckAdditionalGestureCondition(false));  // Three fingers, on a phone.
    // The fingers have to be gone before the key is tried, so that only the key can bring the
    // panel up.
    Input::LetGo();
    GameLoop::Steps(20);
    Input::Press(Key::LeftAlt);
    GameLoop::Steps(5);
    CHECK(!panel.IsShowing());
    GameLoop::Step();
    CHECK(panel.IsShowing());
    Input::Release(Key::LeftAlt);
    GameLoop::Step();
    panel.Close();
    // This setting belongs to the whole program, so it is set back at the end for the tests that
    // follow.
    Define::SetDeploy(true);
    panel.Open();
    CHECK(!panel.IsShowing());
    Define::SetDeploy(false);
}

TEST_CASE_FIXTURE(PanelFixture, "each panel has a button of its own")
{
    EditLevelConditions& level = Node::Root().AddChild("Level").Add<EditLevelConditions>();
    DudeDadovRoriduRodedezuz::Activate(level);
    // Two panels are active, each with its button on the screen. If the buttons lay over each
    // other, the click would open the wrong panel.
    Click(*panel.Bridge().btnShow);
    CHECK(panel.IsShowing());
    panel.Close();
    GameLoop::Steps(20);
    Click(*DudeDadovRoriduRodedezuz::Instance().Bridge().btnShow);
    CHECK_FALSE(panel.IsShowing());
    CHECK(DudeDadovRoriduRodedezuz::Instance().IsShowing());
}

TEST_CASE_FIXTURE(PanelFixture, "the name of a data set is that of a folder")
{
    Open();
    for (const char* wrong : {"../x", "/etc", "..", "EVENT #2"}) {
        CAPTURE(wrong);
        panel.SetPostfix(wrong);
        CHECK(panel.Postfix() == "MASTER");
        CHECK(MobileConfirmPopup::IsShowing());
        GameLoop::Steps(20);  // Else it is the second of a double tap.
        Click(Row("확인 OK"));
        CHECK(!MobileConfirmPopup::IsShowing());
    }
    panel.SetPostfix("TEST");
    // The blank at the end is dropped, so this is the same name again and no second change. The
    // refused names above did not count either.
    panel.SetPostfix("TEST ");
    CHECK(panel.Postfix() == "TEST");
    CHECK(panel.changesOfSet == 1);
    // A valid name, but no folder has it, so there is nothing to send.
    panel.SetPostfix("NOWHERE");
    panel.OnClickSendEmail();
    Row("Directory is empty");  // Whether or not there is an account.
}

TEST_CASE_FIXTURE(PanelFixture, "the log is shown, copied and cleared")
{
    const QuietLog quiet;
    auto& device = Device::Use<RecordingDevice>();
    Debugger::Initialize();
    Open();
    LogWarning("The oven is hot");
    LogConsole::Open();
    GameLoop::Steps(2);
    Node& console = *Node::Root().FindNode("LogConsole");
    // A reference to the label's own text, so the checks further down read what is shown at that
    // time.
    const std::string& shown = console.FindNode("Safe/View/Lines")->Find<Label>()->text;
    CHECK(shown == "<color=#efd56d>The oven is hot</color>\n");
    Click(*console.FindNode("Safe/Keys/Copy"));
    // The colour tags are for the screen only and are left out of the copy.
    CHECK(device.clipboard == "The oven is hot\n");
    // Enough lines to fill more than the view, which has followed them down to the end.
    for (int i = 0; i < 60; ++i) LogWarning("Cake");
    GameLoop::Steps(2);
    const auto& view = *console.FindNode("Safe/View")->Find<ScrollView>();
    const float end = view.Passed(Axis::Vertical);
    CHECK(end > 0);
    // Scrolling back stays in force until something new is logged, which takes the view down
    // again.
    Input::Wheel(Camera::WorldToPixel({0, 0}), {0, 1});
    GameLoop::Steps(2);
    CHECK(view.Passed(Axis::Vertical) < end);
    LogWarning("Bread");
    GameLoop::Steps(2);
    CHECK(view.Passed(Axis::Vertical) == end);
    GameLoop::Steps(20);  // Else the next is the second of a double tap.
    Click(*console.FindNode("Safe/Keys/Clear"));
    CHECK(shown == "Nothing was logged since the panels are there.");
}

TEST_CASE_FIXTURE(PanelFixture, "the game's own levels are mailed only when the designer says so")
{
    Open();
    panel.Bridge().GetNode().Call("OnClickSendEmail");
    GameLoop::Steps(2);
    // The question comes first; after the NO no other message follows it.
    Click(Row("NO"));
    CHECK(!MobileConfirmPopup::IsShowing());
}

TEST_CASE_FIXTURE(PanelScene, "the level panel leads through the scenes of the older director")
{
    // The director looks for its scenes by name, so the tree is built with the names it expects.
    // Each scene gets a curtain of its own.
    Node& scenes = Node::Root().AddChild("GameScene");
    for (const char* name : {"PopupWnd", "UIOverlay"}) Node::Root().AddChild(name);
    for (const char* name : {"PlayScene", "EditScene", "MainScene"}) {
        Node& scene = scenes.AddChild(name);
        scene.Add<OldScene>();
        scene.AddChild("curtain").Add<BoxCollider>();
    }
    DudeDadovRoriduRodedezuz::Activate(Node::Root().AddChild("Level").Add<EditLevelConditions>());
    auto& panel = DudeDadovRoriduRodedezuz::Instance();
    panel.Open();
    legacy::Scene::ChangeTo("PlayScene");
    for (const char* way : {"Move To EditScene", "Move To MainScene"}) {
        // A change of scene takes its time, and the next one is asked for only when it is over.
        GameLoop::Steps(90);
        // Raised on the button itself, so nothing that lies in front of the row can catch it.
        Row(way).Find<Button>()->clicked.Raise();
    }
    GameLoop::Steps(90);
    CHECK(legacy::Scene::CurrentScene()->name == "MainScene");
    CHECK(!panel.IsShowing());
}

TEST_CASE_FIXTURE(TouchFixture, "a message waits for its answer, and a newer one takes its place")
{
    std::string answers;
    const auto ask = [&](const char* name) {
        // The name is captured by value, because the answer comes after this function has
        // returned.
        MobileConfirmPopup::ShowAlert("?", "?", "YES", "NO",
                                      [&, name](bool isYes) { answers += name + std::to_string(isYes); });
        GameLoop::Step();
    };
    ask("a");
    ask("b");
    PanelScene::Click(*Node::Root().FindNode("ConfirmPopup/Box/Keys/Cancel"));
    // The question a was replaced before it was answered, and its callback is not called at all,
    // not even with a no.
    CHECK(answers == "b0");
    CHECK(!MobileConfirmPopup::IsShowing());
    ask("c");
    // The back key answers as the NO button does.
    PanelScene::Strike(Key::Back);
    CHECK(answers == "b0c0");
    CHECK(!MobileConfirmPopup::IsShowing());
}
