/*
 * Plays a user's hand on text fields and drop-downs: taps, key strokes, typed and composed text
 * are queued through Input, frames are run, and then text, focus, caret and events are compared.
 * The fixtures build widgets from the named resources onto a shared canvas, so each case starts at
 * the centre of the view with a field or list at {0, 0}. Text and keys take effect when the game
 * loop steps, which is why the helpers step it themselves. Cases run as one long session, so each
 * check depends on the focus, selection and text left by the lines before it.
 */
#include "engine/device/RecordingDevice.h"
#include "engine/scene/Resources.h"
#include "engine/text/FontSet.h"
#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "tests/engine/TouchFixture.h"

using namespace quillow;

namespace {

struct FieldFixture : TouchFixture {
    FieldFixture() : field(*Resources::Instantiate("InputField", *canvas).Find<InputField>()) {}

    static void Type(const char* text)
    {
        Input::Type(text);
        GameLoop::Step();
    }
    // Press and release fall into the same frame, with the modifier held around both. Key::Enter
    // as the second argument stands for no modifier, so Enter can't be used as one here.
    static void Strike(Key key, Key with = Key::Enter)
    {
        if (with != Key::Enter) Input::Press(with);
        Input::Press(key);
        Input::Release(key);
        if (with != Key::Enter) Input::Release(with);
        GameLoop::Step();
    }

    InputField& field;
};

}  // namespace

TEST_CASE_FIXTURE(FieldFixture, "the player writes, selects, copies and goes")
{
    Device::Use<RecordingDevice>();
    int ends = 0;
    const auto ended = field.ended.Subscribe([&](const std::string&) { ++ends; });
    // Nothing has been tapped yet, so the field has no focus and the text must not arrive.
    Type("lost");
    CHECK(field.Text().empty());
    Tap({0, 0});
    Type("Grün <b>");
    CHECK(field.Text() == "Grün <b>");
    Strike(Key::Backspace);
    // Backspace has left "Grün <b" with the caret at its end. Four steps left pass b, <, the space
    // and n, so Delete takes the n.
    for (int i = 0; i < 4; ++i) Strike(Key::Left);
    Strike(Key::Delete);
    CHECK(field.Text() == "Grü <b");
    // The caret stands behind "Grü", so Shift and Home select just these three letters, which the
    // cut takes out and the two pastes bring back at the end.
    Strike(Key::Home, Key::LeftShift);
    Strike(Key::X, Key::LeftControl);
    CHECK(field.Text() == " <b");
    Strike(Key::End);
    Strike(Key::V, Key::LeftControl);
    Strike(Key::V, Key::LeftControl);
    CHECK(field.Text() == " <bGrüGrü");
    Strike(Key::A, Key::LeftControl);
    Type("가");
    CHECK(field.Text() == "가");
    // Text under composition shows in the label but is not yet part of Text(). The typed "너" then
    // takes the place of the composed "나" instead of following it.
    Input::Compose("나");
    GameLoop::Step();
    CHECK(field.Text() == "가");
    CHECK(field.label->text == "가나");
    Type("너");
    CHECK(field.label->text == "가너");
    CHECK(ends == 0);
    Tap({0, 500});
    CHECK(ends == 1);
    Type("lost");
    CHECK(field.Text() == "가너");
    Tap({0, 0});
    // Both keys go down within one frame: Enter ends the writing, yet the A of that same frame
    // must still count as used up by the field.
    Input::Press(Key::A);
    Input::Press(Key::Enter);
    GameLoop::Step();
    CHECK_FALSE(Input::StateOf(Key::A).wentDown);  // It was written, and is for nobody else.
    CHECK(ends == 2);
    Tap({0, 0});
    // Switching the node off while it has the focus has to report the end as well, or a listener
    // would wait for it forever.
    field.GetNode().SetActive(false);
    CHECK(ends == 3);
}

TEST_CASE_FIXTURE(FieldFixture, "the caret goes where the finger is and stays in sight")
{
    field.SetText("iiiiiMMMMM");
    field.Focus();
    const float area = 540;
    // The text begins at the field's left edge, x = -270, half of the 540 wide area. Adding the
    // label's preferred width gives the point right behind the last letter.
    Tap({-270 + field.label->Wish(Axis::Horizontal).preferred, 0});
    Type("!");
    CHECK(field.Text() == "iiiiiMMMMM!");
    Tap({-270, 0});
    Type("?");
    CHECK(field.Text() == "?iiiiiMMMMM!");
    // Sixty wide letters don't fit into the area, so the text must scroll: the caret at its end
    // stands on the right edge, and Home brings it back to 0.
    field.SetText(std::string(60, 'M'));
    CHECK(field.caret->Rect()->AnchoredPosition().x == doctest::Approx(area));
    Strike(Key::Home);
    CHECK(field.caret->Rect()->AnchoredPosition().x == doctest::Approx(0));

    // A finger that is drawn across the text selects, and does not merely move the caret.
    Press({-270, 0});
    Move({200, 0});
    Release({200, 0});
    CHECK(field.selection->IsActive());
    Strike(Key::Back);
    CHECK_FALSE(field.IsFocused());
    CHECK_FALSE(Input::StateOf(Key::Back).wentDown);  // It only ended the writing.
}

TEST_CASE_FIXTURE(FieldFixture, "the back key takes back what was written")
{
    field.SetText("18");
    Tap({0, 0});
    Type("25");
    Strike(Key::Back);
    CHECK(field.Text() == "18");
    Tap({0, 0});
    Type("25");
    // Setting the text from code while the field is being written in also replaces what Back
    // returns to. Otherwise "18" would come back here.
    field.SetText("another level");  // It is no longer about the old one.
    Type("lost");
    Strike(Key::Back);
    CHECK(field.Text() == "another level");
}

TEST_CASE_FIXTURE(FieldFixture, "a syllable that is still composed stays in its field, and comes into no other")
{
    auto& next = *Resources::Instantiate("InputField", *canvas).Find<InputField>();
    const auto compose = [](const char* text) {
        Input::Compose(text);
        GameLoop::Step();
    };
    field.Focus();
    Type("안");
    compose("녕");
    // The focus moves in the middle of a composition. The old field must take the open syllable
    // over at once, since this is checked before another frame runs.
    next.Focus();
    CHECK(field.Text() == "안녕");
    compose("");
    Type("녕");  // Input methods hand it over as late as that.
    CHECK(next.Text().empty());
    // The same syllable, composed anew in this field, has to be accepted. Just the late one of the
    // former field is dropped, not each "녕" that follows.
    compose("녕");
    compose("");
    Type("녕");
    CHECK(next.Text() == "녕");
    // Back during a composition gives up both the open syllable and the "녕" before it, as the
    // field was empty when it got the focus. The "하" that arrives afterwards must not slip into
    // the field focused next.
    compose("하");
    Strike(Key::Back);
    CHECK(next.Text().empty());
    field.Focus();
    Type("하");
    CHECK(field.Text() == "안녕");
}

TEST_CASE_FIXTURE(FieldFixture, "Tab leads to the next field in which the player may write")
{
    auto& locked = *Resources::Instantiate("InputField", *canvas).Find<InputField>();
    auto& last = *Resources::Instantiate("InputField", *canvas).Find<InputField>();
    // Tab has to pass over this one, going from the first field to the third, and from there round
    // to the first again.
    locked.isInteractable = false;
    field.Focus();
    Strike(Key::Tab);
    CHECK(last.IsFocused());
    Strike(Key::Tab);
    CHECK(field.IsFocused());
}

TEST_CASE_FIXTURE(FieldFixture, "a field for numbers takes nothing else")
{
    field.Focus();
    field.contentType = ContentType::Decimal;
    // The x is refused, as are the second point and the minus that is not at the start. "2." shows
    // that a point may come last while the number is still being written.
    for (const char* typed : {"-", "1", "x", "2.", "5", ".", "-"}) Type(typed);
    CHECK(field.Text() == "-12.5");
}

TEST_CASE_FIXTURE(TouchFixture, "a drop-down opens, is chosen from, and closes")
{
    auto& dropdown = *Resources::Instantiate("Dropdown", *canvas).Find<Dropdown>();
    std::string changes;
    // Subscribed before the options are set, so that the first "0" in the record comes from
    // SetOptions.
    const auto changed = dropdown.changed.Subscribe([&](int value) { changes += std::to_string(value); });
    dropdown.SetOptions({"One", "Two", "Three", "Four", "Five", "Six"});
    CHECK(dropdown.caption->text == "One");
    Tap({0, 0});
    GameLoop::Step();
    CHECK(dropdown.IsOpen());
    // This is 200 below the centre. The 88 passes one row and the 44 goes to the middle of the
    // next, which is the second option, index 1.
    Tap({0, -50 - 6 - 12 - 88 - 44});
    CHECK(dropdown.Value() == 1);
    CHECK(dropdown.caption->text == "Two");
    CHECK_FALSE(dropdown.IsOpen());
    Tap({0, 0});
    Tap({0, 500});  // Beside it.
    CHECK_FALSE(dropdown.IsOpen());

    // Where the screen ends too soon, its list is above.
    const float low = 200 - Screen::size.y / 2;
    dropdown.GetNode().Rect()->SetAnchoredPosition({0, low});
    Tap({0, low});
    GameLoop::Step();
    // Now counted from the top of a list that opens upwards: 50 + 6 + 420 - 12 goes up to its
    // first row, two rows of 88 and a half lead down to the third option, index 2. In all that is
    // 244 above the drop-down's centre.
    Tap({0, low + 50 + 6 + 420 - 12 - 2 * 88 - 44});
    CHECK(dropdown.Value() == 2);
    dropdown.GetNode().Rect()->SetAnchoredPosition({0, 0});
    Tap({0, 0});
    GameLoop::Step();
    Tap({0, -50 - 6 - 12 - 88 - 44});
    CHECK(dropdown.Value() == 1);

    // One option is left, so the value 1 no longer exists and falls back to 0, which is reported
    // too. The record reads 0 from the first options, 1, 2 and 1 from the taps, and 0 from here.
    dropdown.SetOptions({"One"});
    CHECK(changes == "01210");
}

TEST_CASE_FIXTURE(TouchFixture, "the tap that closes an open list does nothing else")
{
    auto& dropdown = *Resources::Instantiate("Dropdown", *canvas).Find<Dropdown>();
    dropdown.SetOptions({"One", "Two"});
    // The button stands on a canvas of its own, so the open list has to keep taps from other
    // canvases as well.
    Node& page = Node::Root().AddChild("Page");
    page.Add<UiCanvas>();
    int clicks = 0;
    const auto clicked = AddPanel(page, "Key", {0, 500}, {200, 100}).Add<Button>().clicked.Subscribe([&] { ++clicks; });
    // Twenty frames are enough for the next tap to count as a new one and not as the second of a
    // double tap.
    const auto wait = [] {
        for (int i = 0; i < 20; ++i) GameLoop::Step();
    };
    Tap({0, 0});
    Tap({0, 500});
    Tap({0, 500});  // Nor does the second of a double tap.
    CHECK_FALSE(dropdown.IsOpen());
    CHECK(clicks == 0);
    wait();
    Tap({0, 500});
    CHECK(clicks == 1);
    Tap({0, 0});
    wait();
    CHECK(dropdown.IsOpen());
    // A tap on the drop-down itself closes the list, and must not open it again in the same go.
    Tap({0, 0});
    CHECK_FALSE(dropdown.IsOpen());
}
