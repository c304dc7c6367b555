/*
 * Hides a popup by disabling the canvases gathered once in Created, inactive ones included, while
 * its node stays as it is.
 */
#include "ui/CanvasPopupHandler.h"

#include "engine/draw/UiCanvas.h"
#include "engine/scene/Node.h"

namespace quillow {

void CanvasPopupHandler::Created()
{
    canvases = GetNode().FindAllInChildren<UiCanvas>(Inactive::Include);
}

void CanvasPopupHandler::Show()
{
    GetNode().SetActive(true);
    for (UiCanvas* canvas : canvases) canvas->SetEnabled(true);
}

void CanvasPopupHandler::Hide()
{
    for (UiCanvas* canvas : canvases) canvas->SetEnabled(false);
}

bool CanvasPopupHandler::IsActivePopup() const
{
    // The first canvas speaks for all; without any, the popup never counts as active.
    return PopupHandler::IsActivePopup() && !canvases.empty() && canvases[0]->IsEnabled();
}

}  // namespace quillow
