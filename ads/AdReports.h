#pragma once
#include "ads/AdNetwork.h"

namespace quillow {

// What analytics and attribution learn of the advertisements.
class AdReports {
public:
    // A step in the life of an ad: "chance" when it is asked for, "delay" when it opens, "success" or "fail" at its
    // end.
    static void Impression(const std::string& step, const std::string& zone, const std::string& network, AdType type);
    static void Clicked(const std::string& type, const std::string& network, const std::string& zone);

    // What it has earned is also added up for life.
    static void OnPaid(const AdEvent& paid, AdType type, const AdNetwork::Item& item);
};

}  // namespace quillow
