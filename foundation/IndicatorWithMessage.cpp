/*
 * Shows one shared sign that tells the player to wait, with or without a message. Show fills the
 * parts and then activates the node, Hide deactivates it, and the next Show reuses it. Curtain,
 * message and indicator may each be absent, so every use checks for them first.
 */
#include "foundation/IndicatorWithMessage.h"

#include "engine/draw/Attention.h"
#include "engine/scene/Node.h"
#include "engine/scene/Resources.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace quillow {

static const Registered<IndicatorWithMessage> indicatorWithMessage("IndicatorWithMessage");

IndicatorWithMessage& IndicatorWithMessage::Shared()
{
    static Handle<IndicatorWithMessage> shared;
    // Made at the first call, and again whenever the handle is found empty.
    if (!shared) shared = Make();
    return *shared.Get();
}

IndicatorWithMessage& IndicatorWithMessage::Make()
{
    Node& object = Resources::Instantiate("IndicatorWithMessage", Node::Root());
    auto* made = object.Find<IndicatorWithMessage>();
    return made ? *made : object.Add<IndicatorWithMessage>();  // Damaged files don't stop the game; it only shows less.
}

void IndicatorWithMessage::Show(const std::optional<std::string>& text)
{
    // Without a text the curtain is fully transparent and the indicator is off, yet the node
    // itself still becomes active.
    if (curtain) curtain->color = {0, 0, 0, text ? 0.8f : 0};
    if (indicator) indicator->SetActive(text.has_value());
    SetText(text.value_or(""));
    GetNode().SetActive(true);
}

void IndicatorWithMessage::Update()
{
    Attention::Attract();  // It moves as long as the player has to wait.
}

void IndicatorWithMessage::Hide()
{
    GetNode().SetActive(false);
}

std::string IndicatorWithMessage::Text() const
{
    // Empty, too, when there is no label.
    return message ? message->text : "";
}

void IndicatorWithMessage::SetText(const std::string& text)
{
    if (message) message->text = text;
}

void IndicatorWithMessage::Describe(Fields& fields)
{
    fields.Optional("curtain", curtain);
    fields.Optional("message", message);
    fields.Optional("indicator", indicator);
}

}  // namespace quillow
