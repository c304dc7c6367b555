#include "meta/PlayerState.h"

#include "ads/AdManager.h"
#include "engine/device/Device.h"
#include "foundation/CommonFunc.h"
#include "foundation/TaskManager.h"

namespace quillow {

static bool HasNetwork()
{
    return Device::Get().facts.hasNetwork;
}

template <class Look>
static Task<> CoWatch(PlayerState::Part part, Look look)
{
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
    TaskManager::StartRoutine(
        CoWatch(Part::Daily, [] { return std::pair(DayOf(ToLocalTime(CommonFunc::getServerTime())), HasNetwork()); }));
    TaskManager::StartRoutine(CoWatch(Part::Films, [] { return HasNetwork() && AdManager::IsPossibleToShowVideo(); }));
}

}  // namespace quillow
