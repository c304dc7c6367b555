#pragma once
#include <string>

namespace quillow {

// What is told once in the life of an installation. The prefix is the service's own: "fb_" or "af_".
class CustomAnalyticsHelper {
public:
    enum class Prefix { No, Yes };
    static void FirebaseLogEvent(const std::string& eventName, Prefix prefix);
    static void AppsFlyerLogEvent(const std::string& eventName, Prefix prefix);
};

}  // namespace quillow
