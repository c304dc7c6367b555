#include "ui/QuestionBox.h"

#include <algorithm>

#include "engine/data/Utf8.h"
#include "engine/device/Device.h"
#include "engine/device/Screen.h"
#include "engine/input/Input.h"
#include "engine/scene/Node.h"
#include "engine/ui/Label.h"
#include "foundation/Singleton.h"
#include "ui/PopupManager.h"

namespace quillow {
namespace {

const Registered<QuestionBox> questionBox("QuestionBox");

// What is more than its room holds ends with dots.
void FitText(Label& label, const std::string& text)
{
    constexpr size_t mostLetters = 3000;  // More than any screen has room for.
    const float room = label.GetNode().Rect()->Size().y;
    std::u32string letters = DecodeUtf8(text);
    const auto cut = [&](size_t count) {
        letters.resize(count);
        label.text = EncodeUtf8(letters) + "...";
    };
    label.text = text;
    if (letters.size() > mostLetters) cut(mostLetters);
    while (label.GetLayout().lines.size() > 1 && label.GetLayout().size.y > room)
        cut(size_t(float(letters.size()) * room / label.GetLayout().size.y));
}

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
    Input::StopTyping();  // What is behind it can't be seen.
    screen = Screen::size;
    if (!Device::Get().PendingQuestion()) return;  // Opened only to be looked at.
    const Question& question = *Device::Get().PendingQuestion();
    title->GetNode().Rect()->SetSizeDelta({660, 118});  // The room when its sign has grown with it.
    FitText(*title, question.title);
    yes->text = question.yes;
    no->text = question.no;
    noButton->SetActive(!question.no.empty());
    ShowText(question.text);
}

void QuestionBox::Update()
{
    if (screen != Screen::size) Close();  // It comes back as high as there is room.
}

// A long text makes the box higher, as far as the screen goes.
void QuestionBox::ShowText(const std::string& message)
{
    constexpr float around = 300;  // The sign above the box, its frame, and some air.
    RectTransform &room = *text->GetNode().Rect(), &buttons = *noButton->Parent()->Rect(), &box = *body->Rect();
    const float screen = GetNode().Rect()->Size().y * Screen::safeArea.Size().y / Screen::size.y;
    const Vector2 least = room.SizeDelta(), most{0, std::max(screen - around - box.Size().y, 0.0f)};
    room.SetSizeDelta(least + most);
    FitText(*text, message);
    const float more = std::clamp(text->Wish(Axis::Vertical).preferred - room.Size().y + most.y, 0.0f, most.y);
    room.SetSizeDelta(least + Vector2{0, more});
    box.SetSizeDelta(box.SizeDelta() + Vector2{0, more});
    buttons.SetAnchoredPosition(buttons.AnchoredPosition() - Vector2{0, more / 2});
}

}  // namespace quillow
