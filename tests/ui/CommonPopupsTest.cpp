/*
 * Checks how the common popups answer, what they show when opened, and what becomes of their nodes
 * after closing. The first test goes through a table of popups and ways to close them, with TextOf
 * turning each answer into a word to compare. The last one builds a scene with a popup of its own,
 * then changes the memory policy to compare it with a pooled one.
 */
#include <doctest/doctest.h>

#include "engine/draw/UiCanvas.h"
#include "engine/ui/Label.h"
#include "tests/engine/TouchFixture.h"
#include "tests/ui/PopupFixture.h"
#include "ui/CanvasPopupHandler.h"
#include "ui/CommonTwoButtonPopup.h"
#include "ui/NoticePopup.h"
#include "ui/pools/ItemRecycler.h"

using namespace quillow;

namespace {

// An answer that is neither bool nor int becomes "none", so closing without a choice can be told
// from a plain "false".
std::string TextOf(const ScreenValue& answer)
{
    if (const bool* value = answer.As<bool>()) return *value ? "true" : "false";
    if (const int* value = answer.As<int>()) return std::to_string(*value);
    return "none";
}

// It adds nothing to its base; it is a type that the last test can put on a node by hand.
class StandingPopup : public CanvasPopupHandler {};

}  // namespace

TEST_CASE_FIXTURE(TouchFixture, "the common popups answer by their buttons, the back key and a tap beside them")
{
    const struct {
        const char *popup, *button, *answer;  // Without a button: the back key.
    } cases[] = {
        {"ExitPopup", "Body/Content/Ok", "true"},
        {"ExitPopup", "Body/Close", "false"},
        {"ExitPopup", "", "false"},
        {"ExitPopup", "Curtain", "none"},
        {"NotConnectionPopup", "Body/Content/Ok", "none"},
        {"NotConnectionPopup", "", "none"},
        {"CommonTwoButtonPopup", "Body/Content/Yes", "1"},
        {"CommonTwoButtonPopup", "Body/Content/No", "2"},
        {"CommonTwoButtonPopup", "Body/Close", "0"},
        {"CommonTwoButtonPopup", "", "0"},
        {"NoticePopup", "Body/Content/Ok", "none"},
        {"NoticePopup", "", "none"},
    };
    for (const auto& [name, button, expected] : cases) {
        CAPTURE(name);
        CAPTURE(button);
        // No row expects this text, so a popup that never answers fails the check.
        std::string answer = "still open";
        PopupManager::Show(name, {}, [&](const ScreenValue& given) { answer = TextOf(given); });
        // The popup gets 20 frames to open before it is touched.
        GameLoop::Steps(20);
        REQUIRE(PopupManager::CurrentPopup());
        // One side has to be a std::string: two plain character pointers would be compared by
        // address.
        if (button == std::string("Curtain")) {
            // The curtain is not looked up like the buttons; the tap goes to a fixed point beside
            // the popup's body.
            Tap({0, -900});
        } else if (*button) {
            Tap(PopupManager::CurrentPopup()->GetNode().FindNode(button)->Position().XY());
        } else {
            Input::Press(Key::Back);
            Input::Release(Key::Back);
        }
        GameLoop::Steps(2);
        CHECK(answer == expected);
    }
}

TEST_CASE_FIXTURE(TouchFixture, "popups show what they are opened with")
{
    PopupManager::Show("CommonTwoButtonPopup", CommonTwoButtonParameters{{"Title", "Question"}});
    Node& question = PopupManager::CurrentPopup()->GetNode();
    // No frame has run since Show, so the texts must be in place when it returns.
    CHECK(question.FindNode("Body/Sign/Text")->Find<Label>()->text == "Title");
    CHECK(question.FindNode("Body/Content/Text")->Find<Label>()->text == "Question");
    GameLoop::Steps(20);
    // The notice opens above the question, so the current popup is now another node than the one
    // held above.
    PopupManager::Show("NoticePopup", RewardChestType::LEVEL_REWARD);
    CHECK(PopupManager::CurrentPopup()->GetNode().FindNode("Body/Content/Star")->IsActive());
}

TEST_CASE_FIXTURE(PopupScene, "popups of a scene are kept, those of the pool are given back")
{
    Node& scene = Node::Root().AddChild("Scene");
    Node& node = scene.AddChild("Standing");
    node.Add<UiCanvas>();
    node.Add<StandingPopup>();
    // From here on Show finds the popup by the name of its node, "Standing".
    scene.Add(ComponentClasses().at("PopupParent")());
    const StandingPopup& popup = *node.Find<StandingPopup>();
    // The second pass shows that closing has not used the popup up.
    for (int i = 0; i < 2; ++i) {
        CHECK_FALSE(popup.IsActivePopup());
        PopupManager::Show("Standing");
        CHECK(popup.IsActivePopup());
        PopupManager::Close();
        GameLoop::Step();
        // Closing ends the popup's active state but leaves its node active, as it belongs to the
        // scene.
        CHECK(node.IsActive());
    }
    scene.DestroyNow();
    // With its scene gone, the manager must no longer know the name.
    CHECK_FALSE(PopupManager::Contains("Standing"));

    Write("templates/Pooled.json", R"({ "components": [ { "type": "TestPopup" }, { "type": "ItemRecycler" } ] })");
    PopupManager::SetMemoryPolicy(std::make_shared<PopupPoolPolicy>());
    PopupManager::Show("Pooled");
    // The address is kept to compare it with the second opening. The same node means that it went
    // back to the pool and was taken from there again.
    const Node* first = &PopupManager::CurrentPopup()->GetNode();
    PopupManager::Close();
    // Closing needs these frames to finish before the node can be used again.
    GameLoop::Steps(2);
    PopupManager::Show("Pooled");
    REQUIRE(PopupManager::CurrentPopup());
    CHECK(&PopupManager::CurrentPopup()->GetNode() == first);
    PopupManager::Close();
    // With no policy set, a name that no scene has added opens nothing.
    PopupManager::SetMemoryPolicy(nullptr);  // Only what is added counts.
    PopupManager::Show("A");
    CHECK_FALSE(PopupManager::CurrentPopup());
}
