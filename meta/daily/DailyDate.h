#pragma once
#include <string>
#include <vector>

#include "foundation/DateTime.h"
#include "foundation/Prefs.h"

namespace quillow {

// The day on which a daily feature last had its turn: a date of the player's calendar, by the clock that players cannot
// set. Offline that may be the device's own, which they can: what gives much asks for the network, too. Stored is the
// moment one day after it, and how far the player's clock was from universal time: whoever flies west, or says so,
// doesn't get the same day twice.
class DailyDate {
public:
    explicit DailyDate(const std::string& key) : key(key), zone(key + "_ZONE") {}

    // A new day has begun since. Also true when there was none yet.
    bool IsOver() const;
    void SetToday() const;
    // The same where a day begins by itself. Should the trusted clock not know of that day yet, the last one comes back
    // with its numbers.
    void Begin(std::vector<IntPref> numbers) const;
    TimeSpan TimeLeft() const;  // Until the midnight that ends it.

private:
    DateTime LastDay() const;

    std::string key;
    IntPref zone;  // Minutes.
};

// From the first one on, without a gap.
bool AreLevelsCleared(int count);

}  // namespace quillow
