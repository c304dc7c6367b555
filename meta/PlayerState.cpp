#include "meta/PlayerState.h"

#include "engine/device/Device.h"
#include "foundation/CommonFunc.h"
#include "foundation/TaskManager.h"

namespace quillow {

static Task<> CoWatchDay()
{
    const auto look = [] {
        return std::pair(DayOf(ToLocalTime(CommonFunc::getServerTime())), Device::Get().facts.hasNetwork);
    };
    for (auto last = look();; co_await Seconds(1, realTime))
        if (const auto now = look(); std::exchange(last, now) != now)
            PlayerState::onChange.Raise(PlayerState::Part::Daily);
}

Subscription PlayerState::Follow(Part part, std::function<void()> show)
{
    return onChange.Subscribe([part, show = std::move(show)](Part changed) {
        if (changed == part) show();
    });
}

void PlayerState::Start()
{
    TaskManager::StartRoutine(CoWatchDay());
}

}  // namespace quillow
