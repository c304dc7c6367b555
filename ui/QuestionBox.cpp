#include "ui/QuestionBox.h"

#include <algorithm>

#include "engine/device/Device.h"
#include "engine/scene/Node.h"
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
    fields("body", body);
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
    MakeRoom();
}

// A long text makes the box higher.
void QuestionBox::MakeRoom()
{
    constexpr float most = 420;
    RectTransform &room = *text->GetNode().Rect(), &buttons = *noButton->Parent()->Rect(), &box = *body->Rect();
    const float more = std::clamp(text->Wish(Axis::Vertical).preferred - room.Size().y, 0.0f, most);
    room.SetSizeDelta(room.SizeDelta() + Vector2{0, more});
    box.SetSizeDelta(box.SizeDelta() + Vector2{0, more});
    buttons.SetAnchoredPosition(buttons.AnchoredPosition() - Vector2{0, more / 2});
}

}  // namespace quillow
