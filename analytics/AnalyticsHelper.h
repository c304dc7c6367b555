// Tells the analytics services what players do. Where the law asks for it, nothing leaves before the player agreed.
#pragma once
#include <functional>
#include <limits>
#include <memory>
#include <stdexcept>
#include <string>

#include "analytics/EventParameters.h"
#include "engine/data/Event.h"
#include "platform/services/PlatformAnalytics.h"

namespace quillow {

// The way to one service. Called on the main thread only.
class IAnalyticsSender {
public:
    virtual ~IAnalyticsSender() = default;

    virtual ANALYTICS_TYPE AnalyticsType() const = 0;
    virtual std::string GetUserProperty(const std::string& key) const = 0;
    virtual void SetUserProperty(const std::string& key, const std::string& value) = 0;
    virtual void SendLog(const std::string& eventName, const EventParameters& parameters) = 0;  // All of them named.
};

// For whoever finds that a sender cannot work.
struct InvalidAnalyticsSenderException : std::runtime_error {
    using runtime_error::runtime_error;
};

class AnalyticsHelper {
public:
    // From any thread; an event of another thread is sent in the next frame. `types` adds up who gets it. False when it
    // was held back.
    static bool LogEvent(const std::string& eventName, int types, EventParameters parameters);
    static bool LogEvent(const std::string& eventName, EventParameters parameters)
    {
        return LogEvent(eventName, PlatformAnalytics::defaultTypes, std::move(parameters));
    }
    static void SetUserProperty(const std::string& key, const std::string& value, int types = ALL);
    static std::string GetUserProperty(const std::string& key, int types);

    // ---- Items: `total` is what the player has now, `unitPrice` is in dollars ----
    static bool LogItemUse(const std::string& item, int count, int total, const std::string& where, float unitPrice);
    static bool LogItemBuy(const std::string& item, int count, int total, const std::string& where, float unitPrice);
    static bool LogItemEarn(const std::string& item, int count, int total, const std::string& where, float unitPrice);

    // ---- Levels: one at a time ----
    static constexpr int noLevel = std::numeric_limits<int>::max();
    static bool StartStageEvent(const std::string& stage, int level = noLevel);
    static bool EndStageEvent(bool isCleared, int starCount, float narrowness, int level = noLevel);

    // ---- The start ----
    static void BindEvents();  // Once, before the first scene.
    // They get events in the order in which they came. The first one of a type stays.
    static bool AddSender(std::unique_ptr<IAnalyticsSender> sender);
    static bool RemoveSender(ANALYTICS_TYPE type);
    static int SenderCount();
    // Starts what the maker's own extension of Android does in the background; false when it cannot. Set by that build.
    static inline std::function<bool()> initAndroidExtension;

    // Everything that is told, and to whom, in one line each, for developers and tests:
    // "clearinfo(1, 42.5, 0007, 3, 0.8) > VELMOR FIREBASE"
    static inline Event<const std::string& /*line*/> onTold;

private:
    static bool IsOkToSendLogEvent(const std::string& eventName, int types, const EventParameters& parameters);
};

}  // namespace quillow
