/*
 * Compares the server's time with the stored day, both as dates of the local calendar.
 */
#include "meta/daily/DailyDate.h"

namespace quillow {

bool DailyDate::IsOver() const
{
    return DayOf(ToLocalTime(CommonFunc::getServerTime())) > LastDay();
}

TimeSpan DailyDate::TimeLeft() const
{
    return ToUniversalTime(LastDay() + oneDay) - CommonFunc::getServerTime();
}

}  // namespace quillow
