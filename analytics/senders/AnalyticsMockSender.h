#pragma once
#include <map>
#include <string>

#include "analytics/AnalyticsHelper.h"
#include "engine/data/Log.h"

namespace quillow {

// Gets every event, whoever it is meant for, and writes it to the log. For whoever registers it.
class AnalyticsMockSender : public IAnalyticsSender {
public:
    ANALYTICS_TYPE AnalyticsType() const override { return NONE; }
    std::string GetUserProperty(const std::string& key) const override
    {
        return userProperty.contains(key) ? userProperty.at(key) : "";
    }
    void SetUserProperty(const std::string& key, const std::string& value) override { userProperty[key] = value; }
    void SendLog(const std::string& eventName, const EventParameters& parameters) override
    {
        EventParameters all = parameters;
        all.AddUserProperties(userProperty);
        LogInfo("AnalyticsMockSender.SendLog::eventName:" + eventName + ", data:" + all.ToJson());
    }

private:
    std::map<std::string, std::string> userProperty;
};

}  // namespace quillow
