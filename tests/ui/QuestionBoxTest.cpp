/*
 * Checks the box that shows a device's questions as popups, from the asking to the tap or back key
 * that answers, and how it lays out long texts. Each of these tests puts a recording device in
 * use, initializes the box, asks through the device and lets thirty steps pass before it looks or
 * taps, so that motions are over. The last test is about the screen locks alone, in a folder
 * without templates.
 */
#include <doctest/doctest.h>

#include "engine/device/RecordingDevice.h"
#include "engine/input/Input.h"
#include "engine/scene/Node.h"
#include "engine/ui/Label.h"
#include "foundation/ScreenLock.h"
#include "tests/AssetFolder.h"
#include "tests/engine/TouchFixture.h"
#include "ui/EscapeButtonHandler.h"
#include "ui/PopupManager.h"
#include "ui/QuestionBox.h"

using namespace quillow;

TEST_CASE_FIXTURE(TouchFixture, "a question lies above all, and comes back until it is answered")
{
    auto& device = Device::Use<RecordingDevice>();
    QuestionBox::Initialize();
    // One letter for each answer, so a lost, doubled or misplaced one shows in the text.
    std::string answers;
    const auto ask = [&](const char* no) {
        device.Ask({"Leave?", "Your moves are lost.", "Yes", no, [&](bool isYes) { answers += isYes ? "Y" : "N"; }});
    };
    const auto tap = [&](const std::string& button) {
        // The button's node name also serves as the expected label, which works because the
        // questions use the texts Yes and No.
        const Node& tapped = *PopupManager::CurrentPopup()->GetNode().FindNode("Body/Content/Buttons/" + button);
        CHECK(tapped.FindInChildren<Label>()->text == button);
        Tap(tapped.Position().XY());
        GameLoop::Steps(30);
    };
    // Held until the end of the test, so all the taps must reach the question through a locked
    // screen.
    ScreenLock::Lock("Please wait");
    ask("No"), ask("");
    GameLoop::Steps(30);
    // A clear takes the popup away but must not count as an answer: the same question is back
    // thirty steps later.
    PopupManager::Clear();
    GameLoop::Steps(30);
    CHECK(answers == "");
    tap("No");
    CHECK(answers == "N");
    // The second question has an empty text for No, so that button is hidden and only Yes can
    // answer.
    CHECK_FALSE(PopupManager::CurrentPopup()->GetNode().FindNode("Body/Content/Buttons/No")->IsActive());
    tap("Yes");
    CHECK(answers == "NY");
    CHECK_FALSE(PopupManager::CurrentPopup());
    ask("No");
    GameLoop::Steps(30);
    const auto pressBack = [] {
        Input::Press(Key::Back);
        Input::Release(Key::Back);
        GameLoop::Steps(30);
    };
    ScreenMultiLock::Lock();  // As other popups do that move.
    pressBack();
    ScreenMultiLock::Unlock();
    CHECK(answers == "NY");
    EscapeButtonHandler::Lock();  // As pages do that change below it.
    pressBack();
    EscapeButtonHandler::Unlock();
    // The back key answers No. It is held up by the lock of moving popups, but not by the escape
    // lock.
    CHECK(answers == "NYN");
    ScreenLock::Unlock();
}

TEST_CASE_FIXTURE(TouchFixture, "a long question has room above its buttons, and ends with dots where the screen does")
{
    auto& device = Device::Use<RecordingDevice>();
    QuestionBox::Initialize();
    // The side is a pointer to a member, min or max, which picks the lower or the upper edge in
    // world height.
    const auto edge = [](const Node& node, auto side) { return node.ToWorld(node.Rect()->Rect().*side).y; };
    for (const auto& [length, isWhole] : {std::pair(300, true), {700, true}, {200'000, false}}) {
        // Filled in whole sentences of 24 characters, so 300 becomes 13 * 24 = 312. The text ends
        // in a space, so three dots at the end can only come from cutting.
        std::string message;
        while (int(message.size()) < length) message += "Our ovens rest tonight. ";
        device.Ask({"News", message, "Close", "", [](bool) {}});
        GameLoop::Steps(30);
        Node& popup = PopupManager::CurrentPopup()->GetNode();
        const Node &text = *popup.FindNode("Body/Content/Text"), &yes = *popup.FindNode("Body/Content/Buttons/Yes");
        CHECK(text.Find<Label>()->Fits());
        CHECK((text.Find<Label>()->text == message) == isWhole);
        CHECK(text.Find<Label>()->text.ends_with("...") != isWhole);
        CHECK(edge(text, &Rectangle::min) > edge(yes, &Rectangle::max));
        CHECK(edge(*popup.FindNode("Body/Sign"), &Rectangle::max) < edge(popup, &Rectangle::max));
        CHECK(edge(*popup.FindNode("Body"), &Rectangle::min) > edge(popup, &Rectangle::min));
        // Answers the question, so that the next round finds its own popup on top.
        Tap(yes.Position().XY());
        GameLoop::Steps(30);
    }
}

TEST_CASE_FIXTURE(TouchFixture, "a question fits the screen again when a phone is turned")
{
    auto& device = Device::Use<RecordingDevice>();
    QuestionBox::Initialize();
    Screen::SetSize({1080, 2400});
    std::string message;
    while (message.size() < 1000) message += "Our ovens rest tonight. ";
    device.Ask({"News", message, "Close", "", [](bool) {}});
    GameLoop::Steps(30);
    // Looks the popup up anew on each call, and returns how far the button's lower edge lies above
    // the popup's.
    const auto lowerEdge = [] {
        Node& popup = PopupManager::CurrentPopup()->GetNode();
        const Node& button = *popup.FindNode("Body/Content/Buttons/Yes");
        return button.ToWorld(button.Rect()->Rect().min).y - popup.ToWorld(popup.Rect()->Rect().min).y;
    };
    CHECK(lowerEdge() > 0);
    // Turned while the question is open, so the layout made for the tall screen has to be done
    // again.
    Screen::SetSize({2400, 1080});
    GameLoop::Steps(30);
    CHECK(lowerEdge() > 0);
}

TEST_CASE_FIXTURE(AssetFolder, "the screen can be locked without its template, too")
{
    // The folder holds no templates here, so the lock must count even though it has nothing to
    // show.
    ScreenLock::Lock("Please wait");
    ScreenMultiLock::Lock();
    CHECK(ScreenLock::IsLock());
    ScreenMultiLock::Unlock();
    ScreenLock::Unlock();
}
