#include "engine/scene/Node.h"
#include "engine/ui/Label.h"
#include "play_page/LevelLoss.h"
#include "ui/BasePopup.h"
#include "ui/localization/LocalizationText.h"

namespace quillow {
namespace {

constexpr float questionSize = 58;  // When there is nothing but the question.

// Asks before a level is given up, and shows what would be lost. Answers false to give up.
class QuitPopup : public NonParamPopup {
    void Describe(Fields& fields) override
    {
        fields("loss", loss);
        fields("textMessage", textMessage);
        fields.Action("OnClickQuit", [this] { CloseByClick(false); });
    }
    void OnWillEnter(const ScreenValue&) override
    {
        loss->Show();
        if (LevelLoss::IsAny()) return;
        textMessage->SetText("QuitPopup.ReallyQuit");
        textMessage->GetLabel().size = questionSize;
        textMessage->GetNode().Rect()->SetAnchoredPosition({0, 50});
    }
    void OnClickClose() override { CloseByClick(true); }

    LevelLoss* loss = nullptr;
    LocalizationText* textMessage = nullptr;
};

const Registered<QuitPopup> registered("QuitPopup");

}  // namespace
}  // namespace quillow
