// Tells of a newer version of the game and leads to the store.
#include "ads/update/StoreUpdateChecker.h"
#include "ads/update/VersionSources.h"
#include "engine/scene/Node.h"
#include "foundation/Share.h"
#include "ui/BasePopup.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

class StoreUpdatePopup : public NonParamPopup {
    void Describe(Fields& fields) override
    {
        fields.Action("OnClickUpdate", [] { OpenStore(); });
    }
    void OnWillEnter(const ScreenValue&) override
    {
        if (Node* close = GetNode().FindNode("Body/Close")) close->SetActive(!MustUpdate());
    }
    void OnEscape() override
    {
        if (!MustUpdate()) Close();
    }
    void OnClickClose() override
    {
        SoundHelper::Play("button_click");
        OnEscape();
    }
    void OnClickCurtain() override { OnEscape(); }

    static bool MustUpdate()
    {
        const auto& suggestion = StoreUpdateChecker::GetVersionSuggestion();
        return suggestion && suggestion->GetPriority() == UpdatePriority::MustImmediately &&
               !suggestion->TargetVersion().Equals(VersionSources::Local());
    }
    // The popup stays: the player may come back without the update.
    static void OpenStore()
    {
        SoundHelper::Play("button_click");
        Share::OpenStorePage();
    }
};
const Registered<StoreUpdatePopup> registered("StoreUpdatePopup");

}  // namespace
}  // namespace quillow
