#pragma once
#include <string>
#include <vector>

#include "ads/Ad.h"

namespace quillow {

// What analytics and attribution learn of the advertisements.
class AdReports {
public:
    // A step in the life of an ad: "chance" when it is asked for, "delay" when it opens, "success" or "fail" at its
    // end.
    static void Impression(const std::string& step, const std::string& zone, const std::string& network, AdType type,
                           const std::vector<std::string>& more = {});
    static void Clicked(const std::string& type, const std::string& network, const std::string& zone);
    static void CountWatched(AdType type);
    static void AlertAnswered(bool isOk, AdType type, const std::string& zone, const std::string& network);
};

}  // namespace quillow
