/*
 * Compares the present orientation with the last one on each update, turns the main camera's
 * minimum view at once when they differ, and raises the event when the screen has followed. The
 * player's rotation lock counts as upright, whatever shape the screen has.
 */
#include "legacy/OrientationObserver.h"

#include "engine/device/Device.h"
#include "engine/device/Screen.h"
#include "engine/draw/Camera.h"

namespace quillow::legacy {

OrientationObserver::Orientation OrientationObserver::Current()
{
    const bool isUpright = Screen::size.x <= Screen::size.y || Device::Get().IsRotationLocked();
    return isUpright ? Orientation::Portrait : Orientation::Landscape;
}

void OrientationObserver::OrientationLock(bool isLock)
{
    if (!Device::Get().IsRotationLocked()) Device::Get().SetTurning(isLock ? ScreenTurning::Stay : ScreenTurning::Free);
}

void OrientationObserver::Created()
{
    TurnTo(Current());
    FollowRotationLock();
}

// The player may change it while the game is not seen.
void OrientationObserver::FollowRotationLock()
{
    const bool isLocked = Device::Get().IsRotationLocked();
    // The turning is set only when the lock has changed, so coming back to the game doesn't undo
    // what OrientationLock has set.
    if (std::exchange(wasLocked, isLocked) != isLocked)
        Device::Get().SetTurning(isLocked ? ScreenTurning::Upright : ScreenTurning::Free);
}

void OrientationObserver::Update()
{
    if (last != Current()) {
        TurnTo(Current());
        isTurning = true;
    }
    const bool isUpright = Screen::size.x <= Screen::size.y;
    // If the lock is switched on while the screen is 2000 by 1000, the orientation is Portrait at
    // once, but the event waits until the width is no more than the height.
    if (!isTurning || isUpright != (last == Orientation::Portrait)) return;
    isTurning = false;
    onChange.Raise(last);
}

void OrientationObserver::TurnTo(Orientation orientation)
{
    last = orientation;
    Camera* camera = Camera::Main();
    if (!camera) return;
    Vector2& view = camera->minimumView;
    // Swapping only on a mismatch makes repeated calls harmless: 16 by 9 becomes 9 by 16 for
    // Portrait and then stays.
    if ((view.x > view.y) != (last == Orientation::Landscape)) std::swap(view.x, view.y);
}

}  // namespace quillow::legacy
