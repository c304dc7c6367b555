#pragma once
#include <functional>
#include <map>
#include <optional>
#include <string>

#include "platform/services/OutsideService.h"

namespace quillow {

// The outside service that tells which advertisement brought the player.
class Attribution : public OutsideService<Attribution> {
public:
    static std::unique_ptr<Attribution> MakeRecording();

    // What it found out of the installation, or of the link that opened the game. A value may be missing. May come on a
    // thread of its own.
    enum class News {
        didReceiveConversionData,
        didReceiveConversionDataWithError,
        onAppOpenAttribution,
        onAppOpenAttributionFailure
    };
    using Values = std::map<std::string, std::optional<std::string>>;
    using Listener = std::function<void(News news, const Values& values)>;

    virtual void Initialize(const std::string& devKey, const std::string& appID, bool isDebug, Listener listener) = 0;
    virtual void Start() = 0;
    virtual void Stop() = 0;  // For good: also beyond the next start, whatever is asked of it then.
    virtual std::string Id() = 0;
    virtual void UpdateUninstallToken(const std::string& token) = 0;
    virtual void SendEvent(const std::string& name, const std::map<std::string, std::string>& values) = 0;
    virtual void StartAdRevenue() = 0;
    virtual void SendAdRevenue(const std::string& network, double revenue, const std::string& currency,
                               const std::map<std::string, std::string>& values) = 0;
};

}  // namespace quillow
