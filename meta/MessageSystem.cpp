/*
 * Shows one short text at a time. The static calls make the text and pass it to the component
 * created last, which `shown` keeps; without one the text is dropped. Each new text restarts the
 * motion from its beginning.
 */
#include "meta/MessageSystem.h"

#include "engine/data/EnumName.h"
#include "engine/draw/CanvasGroup.h"
#include "engine/motion/Sequence.h"
#include "engine/ui/Label.h"
#include "ui/localization/LocalizationHelper.h"
#include "ui/widgets/InputFieldChecker.h"

namespace quillow {

static const Registered<MessageSystem> registered("MessageSystem");

void MessageSystem::Describe(Fields& fields)
{
    fields("messageText", messageText);
    fields("message", message);
}

void MessageSystem::Created()
{
    shown = *this;
    InputFieldChecker::showMessage = [](const std::string& text) { ShowMessage(text); };
}

void MessageSystem::ShowMessage(MessageType type, const std::string& subMessage)
{
    std::vector<std::string> arguments;
    if (!subMessage.empty()) arguments.push_back(subMessage);
    ShowMessage(LocalizationHelper::GetString("MessageSystem." + EnumName(type), arguments));
}

void MessageSystem::ShowMessage(const std::string& text)
{
    if (shown) shown->Show(text);
}

void MessageSystem::Show(const std::string& text)
{
    Node& ground = message->GetNode();
    // The old motion has to stop first, or its fade and its end would hide the new text too early.
    Tweens::Kill(*this);
    messageText->text = text;
    message->alpha = 1;
    ground.SetLocalScale({0, 0, 1});
    ground.Rect()->SetAnchoredPosition({0, -50});
    ground.SetActive(true);
    // Grows for 0.1 seconds, rises for 2, rests for 0.3 and fades for 0.5: 2.9 seconds in all.
    Sequence()
        .Append(ScaleTo(ground, Vector2{1, 1}, 0.1).SetEase(Ease::OutSine))
        .Append(AnchoredMoveTo(ground, Axes::Y, 0, 2).SetEase(Ease::OutCubic))
        .AppendInterval(0.3)
        .Append(FadeTo(*message, 0, 0.5).SetEase(Ease::OutSine))
        .SetTarget(*this)
        .OnComplete([&ground] { ground.SetActive(false); });
}

}  // namespace quillow
