#include "meta/daily/DailyDate.h"

#include "foundation/CommonFunc.h"
#include "foundation/Root.h"

namespace quillow {

static constexpr std::chrono::days oneDay(1);

DateTime DailyDate::Last() const
{
    return CommonFunc::GetTime(key, oneDay, CommonFunc::Missing::IsSmallestDate) - oneDay;
}

bool DailyDate::IsOver() const
{
    return DayOf(ToLocalTime(CommonFunc::getServerTime())) > DayOf(ToLocalTime(Last()));
}

void DailyDate::SetToday() const
{
    CommonFunc::SetTime(key, CommonFunc::getServerTime() + oneDay);
}

void DailyDate::Begin(const std::vector<IntPref>& numbers) const
{
    CommonFunc::MendTime(key, CommonFunc::getServerTime() + oneDay, numbers);
}

TimeSpan DailyDate::TimeLeft() const
{
    return ToUniversalTime(DayOf(ToLocalTime(Last())) + oneDay) - CommonFunc::getServerTime();
}

bool AreLevelsCleared(int count)
{
    DataRoot* data = Root::Data();
    return data && data->LastLevel() >= count;
}

}  // namespace quillow
