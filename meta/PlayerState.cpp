/*
 * Turns facts that must be looked up into events. Routines compare them once a second and raise
 * `onChange` with the part that differs, and `Follow` passes on just the part asked for.
 */
#include "meta/PlayerState.h"

#include "engine/device/Device.h"
#include "foundation/CommonFunc.h"
#include "foundation/TaskManager.h"
#include "meta/RewardAd.h"

namespace quillow {

template <class Look>
static Task<> CoWatch(PlayerState::Part part, Look look)
{
    // The first look is only the base and raises nothing.
    for (auto last = look();; co_await Seconds(1, realTime))
        if (const auto now = look(); std::exchange(last, now) != now) PlayerState::onChange.Raise(part);
}

Subscription PlayerState::Follow(Part part, std::function<void()> show)
{
    return onChange.Subscribe([part, show = std::move(show)](Part changed) {
        if (changed == part) show();
    });
}

void PlayerState::Start()
{
    // Differs when the player's local day changes or the network comes or goes.
    TaskManager::StartRoutine(CoWatch(Part::Daily, [] {
        return std::pair(DayOf(ToLocalTime(CommonFunc::getServerTime())), Device::Get().facts.hasNetwork);
    }));
    TaskManager::StartRoutine(CoWatch(Part::Films, RewardAd::HasVideo));
}

}  // namespace quillow
