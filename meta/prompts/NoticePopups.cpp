// Small popups that lead out of the game, or only tell something.
#include "foundation/Share.h"
#include "ui/BasePopup.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

// Asks for some stars in the store.
class RatePopup : public NonParamPopup {
    void Describe(Fields& fields) override
    {
        fields.Action("OnClickRate", [this] {
            CloseByClick();
            Share::OpenStorePage();
        });
    }
};
const Registered<RatePopup> rate("RatePopup");

// Asks what could be better. It stays: the player comes back from the letter.
class FeedbackPopup : public NonParamPopup {
    void Describe(Fields& fields) override
    {
        fields.Action("OnClickSend", [] {
            SoundHelper::Play("button_click");
            Share::WriteMail();
        });
    }
};
const Registered<FeedbackPopup> feedback("FeedbackPopup");

// Answers whether the player has agreed.
class ComingSoonPopup : public NonParamPopup {
    void Describe(Fields& fields) override
    {
        fields.Action("OnClickOk", [this] { CloseByClick(true); });
    }
    void OnClickClose() override { CloseByClick(false); }
    void OnEscape() override { Close(false); }
    void OnClickCurtain() override {}
};
const Registered<ComingSoonPopup> comingSoon("ComingSoonPopup");

class BugFixPopup : public NonParamPopup {
    void OnEscape() override { Close(); }
};
const Registered<BugFixPopup> bugFix("BugFixPopup");

}  // namespace
}  // namespace quillow
