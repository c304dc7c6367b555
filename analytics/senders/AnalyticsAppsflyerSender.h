#pragma once
#include <map>
#include <string>
#include <vector>

#include "analytics/AnalyticsHelper.h"

namespace quillow {

// To the attribution service, with all that is known of the player. What comes before the service runs goes out with
// the first event after that.
class AnalyticsAppsflyerSender : public IAnalyticsSender {
public:
    ANALYTICS_TYPE AnalyticsType() const override { return APPSFLYER; }
    std::string GetUserProperty(const std::string& key) const override;  // Empty when it was never set.
    void SetUserProperty(const std::string& key, const std::string& value) override { userProperty[key] = value; }
    void SendLog(const std::string& eventName, const EventParameters& parameters) override;

private:
    using Texts = std::map<std::string, std::string>;

    Texts userProperty;
    std::vector<std::pair<std::string, Texts>> waiting;  // Events, in their order.
};

}  // namespace quillow
