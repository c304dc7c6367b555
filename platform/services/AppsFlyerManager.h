#pragma once
#include <string>

#include "engine/data/Event.h"
#include "engine/scene/Component.h"
#include "platform/ConfigurationTable.h"
#include "platform/Module.h"
#include "platform/services/Attribution.h"

namespace quillow {

// The module that starts attribution, as far as the player has agreed, and ends it when they no longer do.
class AppsFlyerManager : public IModuleContext {
public:
    AppsFlyerManager();
    ~AppsFlyerManager() override;

    static AppsFlyerManager* Instance();  // None until attribution runs.
    static bool IsInitialized() { return Instance() != nullptr; }

    void Initialize() override;  // In the next frame.

    // Once it was turned off, the service stays off.
    void TrackingONOFF(bool turnOff);

    static std::string GetAppId(const ConfigurationTable& table);

    static inline Event<> onAfterInitialize;  // The service is ready, but has not started yet.

    // Kept for those who report campaigns and purchases.
    static inline std::string campaignName = "none", purchaseID, purchaseItem;

private:
    void Start();

    Subscription loggingRetention, followingConsent, passingToken, startingAdRevenue;
};

// Logs what attribution finds out.
class CustomAppsFlyerObjectScript : public Component {
public:
    virtual void OnNews(Attribution::News news, const Attribution::Values& values);
};

// Also keeps where the player came from. Stands on the template "AppsFlyerObject" and lives as long as the game.
class AppsFlyerObjectScript : public CustomAppsFlyerObjectScript {
public:
    std::string devKey, appID;
    bool isDebug = false;

    void Describe(Fields& fields) override;
    void OnNews(Attribution::News news, const Attribution::Values& values) override;

private:
    void Started() override;
};

}  // namespace quillow
