#include "ui/QuestionBox.h"

#include "engine/device/Device.h"
#include "engine/ui/Label.h"
#include "foundation/Singleton.h"
#include "ui/PopupManager.h"

namespace quillow {
namespace {

const Registered<QuestionBox> questionBox("QuestionBox");

class QuestionWatch : public Component {
    void Update() override
    {
        if (!Device::Get().PendingQuestion() || PopupManager::IsChanging() || PopupManager::Contains("QuestionBox"))
            return;
        PopupManager::Show("QuestionBox", {}, [](const ScreenValue& answer) {
            if (const bool* isYes = answer.As<bool>()) Device::Get().Answer(*isYes);
        });
    }
};

}  // namespace

void QuestionBox::Initialize()
{
    OnlyOne<QuestionWatch>();
}

void QuestionBox::Describe(Fields& fields)
{
    fields("title", title);
    fields("text", text);
    fields("yes", yes);
    fields("no", no);
    fields("noButton", noButton);
    fields.Action("OnClickYes", [this] { CloseByClick(true); });
    fields.Action("OnClickNo", [this] { CloseByClick(false); });
}

void QuestionBox::OnWillEnter(const ScreenValue&)
{
    const Question& question = *Device::Get().PendingQuestion();
    title->text = question.title;
    text->text = question.text;
    yes->text = question.yes;
    no->text = question.no;
    noButton->SetActive(!question.no.empty());
}

}  // namespace quillow
