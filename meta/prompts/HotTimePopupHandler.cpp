/*
 * Lets the notice be left by its close button, with a click sound, or by escape, silently; both
 * close through `PopupManager`.
 */
#include "meta/prompts/HotTimePopupHandler.h"

#include "ui/PopupManager.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {

static const Registered<HotTimePopupHandler> registered("HotTimePopupHandler");

void HotTimePopupHandler::Describe(Fields& fields)
{
    fields.Action("OnClickClose", [] {
        SoundHelper::Play("button_click");
        PopupManager::Close();
    });
}

void HotTimePopupHandler::OnEscape()
{
    PopupManager::Close();
}

}  // namespace quillow
