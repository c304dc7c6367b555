#include "devtools/cheatpad/CheatPadView.h"
#include "engine/data/Log.h"
#include "engine/scene/Node.h"
#include "engine/scene/Resources.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "foundation/Cheat.h"
#include "ui/PageManager.h"

namespace quillow {
namespace {

// A button for each cheat that the screen has.
class CheatView : public CheatPadView {
    void Describe(Fields& fields) override { fields("cheatParent", cheatParent); }

    void Enabled() override
    {
        Show();
        following = GameSceneEvent::onDidEnter.Subscribe([this] { Show(); });
    }
    void Disabled() override { following.reset(); }

    void Show()
    {
        clicks.clear();
        for (const auto& child : cheatParent->Children()) {
            child->SetActive(false);
            child->Destroy();  // One of them may be at work.
        }
        for (const Cheat& cheat : Cheat::FindAll()) {
            LogInfo("attribute: " + cheat.Label());
            Node& key = Resources::Instantiate("CheatPad/Key", *cheatParent);
            key.name = cheat.Label();
            key.FindInChildren<Label>()->text = cheat.Label();
            clicks.push_back(key.Find<Button>()->clicked.Subscribe([cheat] { cheat.Run(); }));
        }
    }

    Node* cheatParent = nullptr;
    std::vector<Subscription> clicks;
    Subscription following;
};

const Registered<CheatView> registered("CheatView");

}  // namespace
}  // namespace quillow
