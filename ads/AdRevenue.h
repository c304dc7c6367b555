#pragma once
#include "ads/AdNetwork.h"

namespace quillow {

// What an advertisement has earned: told to attribution and analytics, and added up for life.
class AdRevenue {
public:
    static void OnPaid(const AdEvent& paid, AdType type, const AdNetwork::Item& item);
};

}  // namespace quillow
