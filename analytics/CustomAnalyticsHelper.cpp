/*
 * Tells a service of an event no more than once: both calls go through LogOnce, which leaves a
 * mark in the preferences and returns early when it finds one.
 */
#include "analytics/CustomAnalyticsHelper.h"

#include "analytics/AnalyticsHelper.h"
#include "foundation/Prefs.h"

namespace quillow {

static void LogOnce(const std::string& service, const std::string& eventName, CustomAnalyticsHelper::Prefix prefix,
                    int types)
{
    // The mark carries the prefix even for Prefix::No, so "fb_start" does not keep "af_start" from
    // being sent.
    const std::string key = service + eventName;
    if (IntPref(key).IsSet()) return;
    IntPref(key).Set(1);
    AnalyticsHelper::LogEvent(prefix == CustomAnalyticsHelper::Prefix::Yes ? key : eventName, types, {});
}

void CustomAnalyticsHelper::FirebaseLogEvent(const std::string& eventName, Prefix prefix)
{
    LogOnce("fb_", eventName, prefix, PlatformAnalytics::defaultTypes);
}

void CustomAnalyticsHelper::AppsFlyerLogEvent(const std::string& eventName, Prefix prefix)
{
    LogOnce("af_", eventName, prefix, APPSFLYER);
}

}  // namespace quillow
