#include "ads/AdReports.h"

#include "engine/data/EnumName.h"
#include "foundation/TextExtension.h"
#include "platform/services/PlatformAnalytics.h"

namespace quillow {

void AdReports::Impression(const std::string& step, const std::string& zone, const std::string& network, AdType type,
                           const std::vector<std::string>& more)
{
    std::vector<std::string> values{step, zone, network, EnumName(type)};
    values.insert(values.end(), more.begin(), more.end());
    PlatformAnalytics::onEvent.Raise("impression", FIREBASE, values);
}

void AdReports::Clicked(const std::string& type, const std::string& network, const std::string& zone)
{
    PlatformAnalytics::onNamedEvent.Raise("af_ad_clicked", APPSFLYER,
                                          {{"ad_type", type}, {"ad_network", network}, {"ad_zone", zone}});
}

void AdReports::CountWatched(AdType type)
{
    PlatformAnalytics::onEvent.Raise(type == AdType::VIDEO ? "AEO_RVADS" : "AEO_INADS", PlatformAnalytics::defaultTypes,
                                     {"1"});
}

void AdReports::AlertAnswered(bool isOk, AdType type, const std::string& zone, const std::string& network)
{
    PlatformAnalytics::onEvent.Raise("AdsChecker", FIREBASE, {BoolText(isOk), EnumName(type), zone, network});
}

}  // namespace quillow
