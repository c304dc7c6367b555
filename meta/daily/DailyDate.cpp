#include "meta/daily/DailyDate.h"

#include "foundation/Root.h"

namespace quillow {

bool DailyDate::IsOver() const
{
    return DayOf(ToLocalTime(CommonFunc::getServerTime())) > LastDay();
}

TimeSpan DailyDate::TimeLeft() const
{
    return ToUniversalTime(LastDay() + oneDay) - CommonFunc::getServerTime();
}

bool AreLevelsCleared(int count)
{
    DataRoot* data = Root::Data();
    if (!data) return false;
    const int current = data->LastLevel();  // Also when it is cleared, as there is none behind it.
    return current >= count || (current + 1 == count && data->levelData[size_t(current)].Record().isClear);
}

}  // namespace quillow
