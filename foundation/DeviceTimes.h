#pragma once
#include <string>
#include <vector>

#include "foundation/DateTime.h"
#include "foundation/Prefs.h"

namespace quillow {

// Stored dates that the device's clock gave while it stood in for the trusted one. They are known beyond the session,
// and go with the clock when its first reading comes.
class DeviceTimes {
public:
    static inline bool isCounting = false;  // The device's clock stands in.

    static void OnSet(const std::string& key);
    // Before a date is replaced because it can't be right by the present clock. When the trusted clock had given it,
    // it comes back, and with it the numbers that are about to begin anew for so long.
    static void OnMend(const std::string& key, TimeSpan length, const std::vector<IntPref>& numbers);
    // Before more is added to a date. By the present clock, this much is left until then. Both may be wrong: added is
    // to what the trusted clock knows, too.
    static void OnExtend(const std::string& key, TimeSpan left, TimeSpan more);
    static void OnCopy(const std::string& from, const std::string& to);
    static void FollowDevice();  // Its clock may have been set since: what it has given moves along.
    static void Move(DateTime shown, DateTime now);  // From the device's clock to the trusted one.
};

}  // namespace quillow
