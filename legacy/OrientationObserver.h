#pragma once
#include "engine/data/Event.h"
#include "engine/scene/Component.h"

namespace quillow::legacy {

// Says when the screen has been turned, and lays the view of the main camera on its side with it.
class OrientationObserver : public Component {
public:
    enum class Orientation { Portrait, Landscape };

    static Orientation Current();
    static bool IsPortrate() { return Current() == Orientation::Portrait; }
    static void OrientationLock(bool isLock);  // The player's own lock can't be undone.
    static inline Event<Orientation> onChange;

private:
    void Created() override;
    void Update() override;
    void OnFocus(bool) override { FollowRotationLock(); }

    void FollowRotationLock();
    void TurnTo(Orientation orientation);

    Orientation last{};
    bool wasLocked = false;
    bool isTurning = false;  // The screen doesn't have its new shape yet.
};

}  // namespace quillow::legacy
