/*
 * Shows a message box with one or two buttons and reports the answer through a callback. ShowAlert
 * makes the box or refills the open one, and both buttons and the escape key end in Answer, which
 * closes it.
 */
#include "editor/inspector/MobileConfirmPopup.h"

#include "engine/scene/Node.h"
#include "engine/scene/Resources.h"
#include "engine/ui/Label.h"
#include "ui/EscapeButtonHandler.h"

namespace quillow {
namespace {

const Registered<MobileConfirmPopup> registered("MobileConfirmPopup");

Handle<MobileConfirmPopup> alert;

}  // namespace

void MobileConfirmPopup::ShowAlert(const std::string& title, const std::string& message, const std::string& positive,
                                   const std::string& negative, Callback callback)
{
    // An open box is reused, so it is registered for the escape key only once.
    if (!alert) {
        alert = Resources::Instantiate("RoriduRodedezuz/ConfirmPopup", Node::Root()).Find<MobileConfirmPopup>();
        EscapeButtonHandler::PushListener(*alert.Get());
    }
    alert->lblTitle->text = title;
    alert->lblContent->text = message;
    alert->lblConfirm->text = positive;
    alert->lblCancel->text = negative;
    // Without a negative text there is no second button, yet the escape key still answers false.
    alert->btnCancel->SetActive(!negative.empty());
    // The callback of a message that is replaced is dropped without being called.
    alert->storedCallback = std::move(callback);
}

void MobileConfirmPopup::ShowAlert(const std::string& title, const std::string& message, const std::string& positive,
                                   Callback callback)
{
    ShowAlert(title, message, positive, "", std::move(callback));
}

bool MobileConfirmPopup::IsShowing()
{
    return alert.Get();
}

void MobileConfirmPopup::Describe(Fields& fields)
{
    fields("lblTitle", lblTitle);
    fields("lblContent", lblContent);
    fields("lblConfirm", lblConfirm);
    fields("lblCancel", lblCancel);
    fields("btnCancel", btnCancel);
    fields.Action("OnClickConfirm", [this] { Answer(true); });
    fields.Action("OnClickCancel", [this] { Answer(false); });
}

// The callback may show the next message.
void MobileConfirmPopup::Answer(bool isConfirmed)
{
    // The callback is moved out and the handle emptied first. A ShowAlert from within the callback
    // then makes a new box and does not write into the one being destroyed.
    const Callback callback = std::exchange(storedCallback, {});
    alert = {};
    GetNode().Destroy();
    if (callback) callback(isConfirmed);
}

}  // namespace quillow
