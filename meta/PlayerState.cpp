#include "meta/PlayerState.h"

#include "foundation/CommonFunc.h"
#include "foundation/TaskManager.h"

namespace quillow {

static Task<> CoWatchCalendar()
{
    const auto today = [] { return DayOf(ToLocalTime(CommonFunc::getServerTime())); };
    for (DateTime day = today();; co_await Seconds(1, realTime))
        if (const DateTime now = today(); std::exchange(day, now) != now)
            PlayerState::onChange.Raise(PlayerState::Part::Day);
}

void PlayerState::Start()
{
    TaskManager::StartRoutine(CoWatchCalendar());
}

}  // namespace quillow
