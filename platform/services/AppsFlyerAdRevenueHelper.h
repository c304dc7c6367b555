#pragma once
#include <optional>
#include <string>

#include "engine/scene/Routine.h"

namespace quillow {

class AppsFlyerAdRevenueHelper {
public:
    // What a thousand ads of that type may earn at most in this country, in dollars. None when the server does not tell
    // within some seconds.
    static Task<std::optional<double>> GetECPMCap(std::string adType);

    // What to report for one ad that is said to have earned so much.
    static double CapRevenue(double revenue, std::optional<double> ecpmCap);
};

}  // namespace quillow
