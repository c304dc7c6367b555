/*
 * Fills a tab of the cheat pad with buttons when it is enabled and empties it when it is disabled.
 * The cheats are looked up anew each time, so the buttons fit what the screen offers at that
 * moment.
 */
#include "devtools/cheatpad/CheatPadView.h"
#include "engine/data/Log.h"
#include "engine/scene/Node.h"
#include "engine/scene/Resources.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "foundation/Cheat.h"

namespace quillow {
namespace {

// A button for each cheat that the screen has.
class CheatView : public CheatPadView {
    void Describe(Fields& fields) override { fields("cheatParent", cheatParent); }

    void Enabled() override
    {
        for (const Cheat& cheat : Cheat::FindAll()) {
            LogInfo("attribute: " + cheat.Label());
            Node& key = Resources::Instantiate("CheatPad/Key", *cheatParent);
            key.name = cheat.Label();
            key.FindInChildren<Label>()->text = cheat.Label();
            // The cheat is captured by value, since the loop variable is gone by the time of a
            // click. The subscription is kept for as long as the button is in use.
            clicks.push_back(key.Find<Button>()->clicked.Subscribe([cheat] { cheat.Run(); }));
        }
    }

    void Disabled() override
    {
        // Without this clearing, the next `Enabled` would add its buttons to the old ones.
        clicks.clear();
        for (const auto& key : cheatParent->Children()) key->Destroy();
    }

    Node* cheatParent = nullptr;
    std::vector<Subscription> clicks;
};

const Registered<CheatView> registered("CheatView");

}  // namespace
}  // namespace quillow
