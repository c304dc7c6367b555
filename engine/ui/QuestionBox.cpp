/*
 * Copies the device's pending question into the labels on Update and hides the panel when there is
 * none. The two buttons send their answer straight to the device.
 */
#include "engine/ui/QuestionBox.h"

#include "engine/device/Device.h"
#include "engine/scene/Node.h"
#include "engine/ui/Label.h"

namespace quillow {

static const Registered<QuestionBox> questionBox("QuestionBox");

void QuestionBox::Describe(Fields& fields)
{
    fields("panel", panel);
    fields("title", title);
    fields("text", text);
    fields("yes", yes);
    fields("no", no);
    fields("noButton", noButton);
    fields.Action("OnClickYes", [] { Device::Get().Answer(true); });
    fields.Action("OnClickNo", [] { Device::Get().Answer(false); });
}

void QuestionBox::Update()
{
    const Question* question = Device::Get().PendingQuestion();
    panel->SetActive(question);
    if (!question) return;
    title->text = question->title;
    text->text = question->text;
    yes->text = question->yes;
    no->text = question->no;
    // A question with an empty "no" text shows the yes button alone.
    noButton->SetActive(!question->no.empty());
}

}  // namespace quillow
