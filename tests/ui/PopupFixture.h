// Popups for tests of the popup manager: what they do is written into `journal`.
#pragma once
#include <fmt/format.h>
#include <fmt/ranges.h>

#include "engine/scene/GameLoop.h"
#include "tests/AssetFolder.h"
#include "ui/PopupAnimation.h"
#include "ui/PopupHandler.h"
#include "ui/PopupManager.h"

namespace quillow {

// One list for the popups and the callbacks of a test. The scene's constructor clears it and
// TakeJournal empties it, so a check sees only what happened since the last take.
inline std::vector<std::string> journal;

// Its hooks run `duringHooks`, which may throw.
class TestPopup : public PopupHandler, public IPopupAnimation {
public:
    // Runs inside the hook, right after its journal entry, so it can call the manager again in the
    // middle of a change.
    static inline std::function<void(TestPopup&, const std::string& hook)> duringHooks;
    // Kept from OnWillEnter, so that later hooks can still tell which request opened this popup.
    ScreenValue param;

    void Describe(Fields& fields) override { fields("seconds", seconds); }
    void OnWillEnter(const ScreenValue& given) override
    {
        param = given;
        // Without a text the entry ends in a space, as in "A enters ".
        Note("enters " + given.Or(std::string()));
    }
    void OnDidEnter(const ScreenValue&) override { Note("is there"); }
    void OnWillLeave() override { Note("leaves"); }
    void OnDidLeave() override { Note("is gone"); }
    void OnEscape() override
    {
        Note("escapes");
        Close("escaped");
    }
    Task<> AnimationIn() override { return Move("moves in"); }
    Task<> AnimationOut() override { return Move("moves out"); }

private:
    // The text is taken by value: the callers pass a temporary, and a reference to it would dangle
    // once the coroutine waits.
    Task<> Move(std::string hook)
    {
        Note(hook);
        // At 0 seconds there is no wait at all, so such a popup comes or goes within the manager's
        // call.
        if (seconds > 0) co_await Seconds(seconds);
    }
    void Note(const std::string& hook)
    {
        // Written before the hook runs, so the entry stays even if the hook throws.
        journal.push_back(GetNode().name + " " + hook);
        if (duringHooks) duringHooks(*this, hook);
    }

    double seconds = 0;
};

struct PopupScene : AssetFolder {
    // A, B, C and D are there at once; "SlowA" and so on take a tenth of a second to come and to go.
    PopupScene()
    {
        // Static, so the type is registered once, however many scenes are built.
        static const Registered<TestPopup> registered("TestPopup");
        journal.clear();
        for (const std::string name : {"A", "B", "C", "D"}) {
            WritePopup(name, 0);
            WritePopup("Slow" + name, 0.1);
        }
        Write("templates/IndicatorWithMessage.json",
              R"({ "components": [{ "type": "IndicatorWithMessage", "curtain": "Curtain",
                  "message": "Curtain", "indicator": "Curtain" }],
                  "children": [{ "name": "Curtain", "components": [{ "type": "Image" }, { "type": "Label" }] }] })");
    }
    ~PopupScene()
    {
        // The function may hold a pointer to the scene, as RandomPlayer's does, and must not
        // outlive it.
        TestPopup::duringHooks = nullptr;
        GameLoop::Reset();
    }

    void WritePopup(const std::string& name, double seconds) const
    {
        Write("templates/" + name + ".json",
              fmt::format(R"({{ "sortingOrder": 10, "components": [{{ "type": "TestPopup", "seconds": {} }}] }})",
                          seconds));
    }

    static PopupManager::CloseCallback Noted(std::string name)
    {
        // The name is copied into the callback, which runs long after Noted has returned.
        return [name](const ScreenValue& answer) {
            journal.push_back(name + " answered " + answer.Or(std::string("nothing")));
        };
    }
    static std::string TakeJournal() { return fmt::format("{}", fmt::join(std::exchange(journal, {}), ", ")); }
    static std::string Open()  // From the lowest on.
    {
        std::string names;
        for (const TestPopup* popup : Node::Root().FindAllInChildren<TestPopup>()) names += popup->GetNode().name;
        return names;
    }
};

}  // namespace quillow
