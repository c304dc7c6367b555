#include "ui/ScreenHandler.h"

namespace quillow {

void RunSafely(const std::function<void()>& action)
{
    try {
        action();
    } catch (...) {
        Routines::onError(std::current_exception());
    }
}

}  // namespace quillow
