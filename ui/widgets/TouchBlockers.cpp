/*
 * Holds back a button until a moment of calm. Each Update of HastyTapBlocker asks for a wait, and
 * the button answers once the latest end asked for has come.
 */
#include "ui/widgets/TouchBlockers.h"

#include <algorithm>

#include "engine/input/Input.h"
#include "engine/scene/Node.h"
#include "engine/scene/Routine.h"
#include "engine/ui/Button.h"
#include "foundation/ScreenLock.h"

namespace quillow {

static const Registered<CanvasTouchBlocker> canvasTouchBlocker("CanvasTouchBlocker");
static const Registered<UIBlocker> uiBlocker("UIBlocker");
static const Registered<HastyTapBlocker> hastyTapBlocker("HastyTapBlocker");

constexpr double secondsToSee = 0.8, secondsOfCalm = 0.5;

void HastyTapBlocker::Describe(Fields& fields)
{
    fields.Beside<Button>("Button", GetNode());
}

void HastyTapBlocker::Enabled()
{
    Wait(secondsOfCalm);
}

void HastyTapBlocker::Update()
{
    if (ScreenMultiLock::IsLock()) return Wait(secondsToSee);  // A popup moves.
    Wait(Input::WasLifted() ? secondsOfCalm : 0);
}

void HastyTapBlocker::Wait(double seconds)
{
    const double now = realTime.Now();
    // A shorter wait cannot cut a longer one: 0.5 asked for 0.1 seconds after 0.8 leaves 0.7 to
    // go. A wait of 0 just checks the time.
    readyAt = std::max(readyAt, now + seconds);
    GetNode().Find<Button>()->isInteractable = now >= readyAt;
}

}  // namespace quillow
