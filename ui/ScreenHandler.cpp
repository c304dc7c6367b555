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

void RunSafely(const std::function<void()>& action)
{
    try {
        action();
    } catch (...) {
        Routines::onError(std::current_exception());
    }
}

}  // namespace quillow
