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
    std::string answers;
    const auto ask = [&](const char* no) {
        device.Ask({"Leave?", "Your moves are lost.", "Yes", no, [&](bool isYes) { answers += isYes ? "Y" : "N"; }});
    };
    const auto tap = [&](const std::string& button) {
        Node& box = PopupManager::CurrentPopup()->GetNode();
        Tap(box.FindNode("Body/Content/Buttons/" + button)->Position().XY());
        GameLoop::Steps(30);
    };
    ScreenLock::Lock("Please wait");
    ask("No"), ask("");
    GameLoop::Steps(30);
    PopupManager::Clear();
    GameLoop::Steps(30);
    CHECK(answers == "");
    tap("No");
    CHECK(answers == "N");
    CHECK_FALSE(PopupManager::CurrentPopup()->GetNode().FindNode("Body/Content/Buttons/No")->IsActive());
    tap("Yes");
    CHECK(answers == "NY");
    CHECK_FALSE(PopupManager::CurrentPopup());
    ask("No");
    GameLoop::Steps(30);
    EscapeButtonHandler::Lock();  // As pages do that change below it.
    Input::Press(Key::Back);
    Input::Release(Key::Back);
    GameLoop::Steps(30);
    EscapeButtonHandler::Unlock();
    CHECK(answers == "NYN");
    ScreenLock::Unlock();
}

TEST_CASE_FIXTURE(TouchFixture, "a long question has room above its buttons")
{
    Device::Use<RecordingDevice>().Ask({"Faults", "1\n2\n3\n4\n5\n6\n7\n8", "Close", "", [](bool) {}});
    QuestionBox::Initialize();
    GameLoop::Steps(30);
    Node& content = *PopupManager::CurrentPopup()->GetNode().FindNode("Body/Content");
    const Node &text = *content.FindNode("Text"), &yes = *content.FindNode("Buttons/Yes");
    CHECK(text.Find<Label>()->Fits());
    CHECK(text.ToWorld(text.Rect()->Rect().min).y > yes.ToWorld(yes.Rect()->Rect().max).y);
}

TEST_CASE_FIXTURE(AssetFolder, "the screen can be locked without its template, too")
{
    ScreenLock::Lock("Please wait");
    ScreenMultiLock::Lock();
    CHECK(ScreenLock::IsLock());
    ScreenMultiLock::Unlock();
    ScreenLock::Unlock();
}
