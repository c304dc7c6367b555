#pragma once
#include "foundation/CommonFunc.h"

namespace quillow {

// The day on which a daily feature last had its turn: a date of the player's calendar, by the clock that players cannot
// set. Offline that may be the device's own, which they can: what gives much asks for the network, too. Stored is the
// moment one day after it.
class DailyDate {
public:
    explicit DailyDate(const std::string& key) : next(key, oneDay, CommonFunc::Missing::IsSmallestDate) {}

    // A new day has begun since. Also true when there was none yet.
    bool IsOver() const;
    void SetToday() const { next.Set(); }
    TimeSpan TimeLeft() const;  // Until the midnight that ends it.

private:
    DateTime LastDay() const { return DayOf(ToLocalTime(next.Get() - oneDay)); }

    static constexpr std::chrono::days oneDay{1};
    TimePref next;
};

}  // namespace quillow
