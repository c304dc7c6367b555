// What pages, popups and overlays share.
#pragma once
#include "engine/data/Event.h"
#include "engine/scene/Component.h"
#include "ui/ScreenValue.h"

namespace quillow {

// Before and after the motion with which a screen comes and goes. A hook that throws costs a log line, not the change.
class ScreenHandler : public Component {
public:
    virtual void OnWillEnter(const ScreenValue& /*param*/) {}
    virtual void OnDidEnter(const ScreenValue& /*param*/) {}
    virtual void OnWillLeave() {}
    virtual void OnDidLeave() {}
    virtual void OnEscape() {}                          // The back key, while no other screen lies above.
    virtual bool IsAboveLock() const { return false; }  // The player can use it while `ScreenLock` keeps him out.

    // For the managers.
    virtual void Show();
    virtual void Hide();
};

// Tells others of the same steps of all screens of a kind, each after the screen's own hook.
template <class Kind>
struct ScreenEvents {
    static inline Event<> onWillEnter, onDidEnter, onWillLeave, onDidLeave;
};

template <class Hook, class... Param>
void TellScreen(const Handle<ScreenHandler>& screen, Hook hook, const Event<>& event, const Param&... param)
{
    RunSafely([&] {
        if (screen) (screen.Get()->*hook)(param...);
    });
    RunSafely([&] { event.Raise(); });
}

}  // namespace quillow
