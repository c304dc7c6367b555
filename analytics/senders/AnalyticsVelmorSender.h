#pragma once
#include <vector>

#include "analytics/AnalyticsHelper.h"
#include "engine/scene/Routine.h"
#include "platform/ApplicationEventHelper.h"

namespace quillow {

// To the maker's own collector: one question for each event, with who, where and what. Nobody tries again.
class AnalyticsVelmorSender : public IAnalyticsSender, public IApplicationEventListener {
public:
    AnalyticsVelmorSender();

    ANALYTICS_TYPE AnalyticsType() const override { return VELMOR; }
    std::string GetUserProperty(const std::string& key) const override;  // The collector knows none.
    void SetUserProperty(const std::string& key, const std::string& value) override;
    void SendLog(const std::string& eventName, const EventParameters& parameters) override;

    int CallbackOrder() const override;
    void OnAppQuit() override;  // Calls off what is under way.

private:
    std::vector<Routine> requests;
};

}  // namespace quillow
