#include "ui/widgets/TouchBlockers.h"

#include <algorithm>

#include "engine/device/Screen.h"
#include "engine/scene/Node.h"
#include "engine/scene/Routine.h"
#include "engine/ui/Button.h"
#include "foundation/ScreenLock.h"

namespace quillow {

static const Registered<CanvasTouchBlocker> canvasTouchBlocker("CanvasTouchBlocker");
static const Registered<UIBlocker> uiBlocker("UIBlocker");
static const Registered<HastyTapBlocker> hastyTapBlocker("HastyTapBlocker");

constexpr double secondsToSee = 0.8, secondsToNotice = 0.4;  // What a popup brings; what changes in it.
constexpr double secondsBetweenHastyTaps = 0.5;              // At most.
constexpr float samePlace = 0.05f;                           // Of the screen's height.

void HastyTapBlocker::Enabled()
{
    calmAt = realTime.Now();
    isExpected = Button::lastClick.time >= calmAt;
    Wait(secondsToNotice);
}

void HastyTapBlocker::Update()
{
    if (ScreenMultiLock::IsLock()) return BeginWait();  // Popups still move.
    calmAt = realTime.Now();
    Wait(0);
}

void HastyTapBlocker::BeginWait()
{
    isExpected = Button::lastClick.time >= calmAt;
    Wait(secondsToSee);
}

void HastyTapBlocker::OnPress(PointerEvent& event)
{
    if (realTime.Now() >= readyAt) return;
    const float way = Length(event.position - Button::lastClick.position);
    isExpected = isExpected && way > Screen::size.y * samePlace;
    Wait(isExpected ? 0 : secondsBetweenHastyTaps);  // A popup may have come to rest in this frame.
}

void HastyTapBlocker::Wait(double seconds)
{
    readyAt = std::max(readyAt, realTime.Now() + seconds);
    const bool isSeen = realTime.Now() >= readyAt || (isExpected && !ScreenMultiLock::IsLock());
    GetNode().Find<Button>()->isInteractable = isSeen;
}

}  // namespace quillow
