/*
 * Shows and hides a screen by switching its node on or off.
 */
#include "ui/ScreenHandler.h"

#include "engine/scene/Node.h"

namespace quillow {

void ScreenHandler::Show()
{
    GetNode().SetActive(true);
}

void ScreenHandler::Hide()
{
    GetNode().SetActive(false);
}

}  // namespace quillow
