/*
 * Keeps a list of screens on one shared component and, when the back key goes up, tells the last
 * of them. Popups are pushed to the end and pages inserted at the front, so a popup comes before
 * the page.
 */
#include "ui/EscapeButtonHandler.h"

#include "engine/input/Input.h"
#include "foundation/ScreenLock.h"
#include "foundation/Singleton.h"
#include "ui/ScreenHandler.h"

namespace quillow {
namespace {

class EscapeKey : public Component {
public:
    std::vector<Handle<ScreenHandler>> listeners;  // From the lowest on.
    int lockCount = 0;

private:
    void Update() override
    {
        if (ScreenMultiLock::IsLock() || !Input::StateOf(Key::Back).wentUp) return;
        // Destroyed screens go first, or the last entry might have nothing behind it.
        std::erase_if(listeners, [](const auto& screen) { return !screen; });
        if (listeners.empty()) return;
        ScreenHandler& front = *listeners.back().Get();
        // If the front screen may not answer, the key is dropped; it does not pass to a lower one.
        if ((lockCount <= 0 && !ScreenLock::IsLock()) || front.IsAboveLock()) front.OnEscape();
    }
};

EscapeKey& Escape()
{
    return OnlyOne<EscapeKey>();
}

}  // namespace

void EscapeButtonHandler::PushListener(ScreenHandler& screen)
{
    Escape().listeners.emplace_back(screen);
}

void EscapeButtonHandler::InsertListener(ScreenHandler& screen)
{
    Escape().listeners.emplace(Escape().listeners.begin(), screen);
}

void EscapeButtonHandler::RemoveListener(const Handle<ScreenHandler>& screen)
{
    std::erase(Escape().listeners, screen);
}

void EscapeButtonHandler::ClearListeners()
{
    Escape().listeners.clear();
}

void EscapeButtonHandler::Lock()
{
    ++Escape().lockCount;
}

void EscapeButtonHandler::Unlock()
{
    --Escape().lockCount;
}

}  // namespace quillow
