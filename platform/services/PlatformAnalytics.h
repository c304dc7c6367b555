// What the platform has to tell analytics, which listens here.
#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/data/Event.h"

namespace quillow {

// Who gets an event; they may be added up.
enum ANALYTICS_TYPE : int { NONE = 0, VELMOR = 1, FACEBOOK = 2, FIREBASE = 4, APPSFLYER = 8, ALL = 15 };

class PlatformAnalytics {
public:
    static constexpr int defaultTypes = FACEBOOK | FIREBASE;

    static inline Event<const std::string& /*name*/, int /*types*/, const std::vector<std::string>& /*values*/> onEvent;
    static inline Event<const std::string& /*name*/, int /*types*/, const std::map<std::string, std::string>&>
        onNamedEvent;
    static inline Event<const std::string& /*key*/, const std::string& /*value*/> onUserProperty;
};

}  // namespace quillow
