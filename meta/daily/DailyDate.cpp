#include "meta/daily/DailyDate.h"

#include "foundation/CommonFunc.h"
#include "foundation/Root.h"

namespace quillow {

static constexpr std::chrono::days oneDay(1);

static int ZoneAt(DateTime moment)
{
    return int(std::chrono::floor<std::chrono::minutes>(ToLocalTime(moment) - moment).count());
}

DateTime DailyDate::LastDay() const
{
    const DateTime last = CommonFunc::GetTime(key, oneDay, CommonFunc::Missing::IsSmallestDate) - oneDay;
    const int here = ZoneAt(last);
    return DayOf(last + std::chrono::minutes(std::max(here, zone.Get(here))));
}

bool DailyDate::IsOver() const
{
    return DayOf(ToLocalTime(CommonFunc::getServerTime())) > LastDay();
}

void DailyDate::SetToday() const
{
    CommonFunc::SetTime(key, CommonFunc::getServerTime() + oneDay);
    zone.Set(ZoneAt(CommonFunc::getServerTime()));
}

void DailyDate::Begin(std::vector<IntPref> numbers) const
{
    numbers.push_back(zone);
    CommonFunc::MendTime(key, CommonFunc::getServerTime() + oneDay, numbers);
    zone.Set(ZoneAt(CommonFunc::getServerTime()));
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
