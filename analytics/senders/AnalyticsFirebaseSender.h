#pragma once
#include "analytics/AnalyticsHelper.h"
#include "platform/ApplicationEventHelper.h"

namespace quillow {

// To the app services, as soon as they have started; never when they cannot be used.
class AnalyticsFirebaseSender : public IAnalyticsSender, public IApplicationEventListener {
public:
    AnalyticsFirebaseSender();

    ANALYTICS_TYPE AnalyticsType() const override { return FIREBASE; }
    std::string GetUserProperty(const std::string& key) const override;  // Always empty: they don't tell.
    void SetUserProperty(const std::string& key, const std::string& value) override;
    void SendLog(const std::string& eventName, const EventParameters& parameters) override;

    int CallbackOrder() const override { return 32; }  // After all who still have something to tell.
    void OnAppQuit() override;
};

}  // namespace quillow
