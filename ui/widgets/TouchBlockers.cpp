#include "ui/widgets/TouchBlockers.h"

#include <algorithm>

#include "engine/scene/Node.h"
#include "engine/scene/Routine.h"
#include "engine/ui/Button.h"
#include "foundation/ScreenLock.h"

namespace quillow {

static const Registered<CanvasTouchBlocker> canvasTouchBlocker("CanvasTouchBlocker");
static const Registered<UIBlocker> uiBlocker("UIBlocker");
static const Registered<HastyTapBlocker> hastyTapBlocker("HastyTapBlocker");

constexpr double secondsToSee = 0.8;
constexpr double secondsBetweenHastyTaps = 0.5;  // At most.

void HastyTapBlocker::Enabled()
{
    Wait(secondsToSee);
}

void HastyTapBlocker::Update()
{
    Wait(ScreenMultiLock::IsLock() ? secondsToSee : 0);  // Popups still move.
}

void HastyTapBlocker::OnTap(PointerEvent&)
{
    if (realTime.Now() < readyAt) Wait(secondsBetweenHastyTaps);
}

void HastyTapBlocker::Wait(double seconds)
{
    readyAt = std::max(readyAt, realTime.Now() + seconds);
    GetNode().Find<Button>()->isInteractable = realTime.Now() >= readyAt;
}

}  // namespace quillow
