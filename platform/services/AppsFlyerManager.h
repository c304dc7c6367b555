#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "platform/ConfigurationTable.h"
#include "platform/Module.h"

namespace quillow {

// The module that starts attribution, as far as the player has agreed, and ends it when they no longer do.
class AppsFlyerManager : public IModuleContext {
public:
    AppsFlyerManager();
    ~AppsFlyerManager() override;

    static AppsFlyerManager* Instance();  // None until attribution runs.
    static bool IsInitialized() { return Instance() != nullptr; }

    void Initialize() override;  // In the next frame.

    static std::string GetAppId(const ConfigurationTable& table);

    static inline Event<> onAfterInitialize;  // The service is ready, but has not started yet.

private:
    void Start();
    void TrackingONOFF(bool turnOff);

    Subscription loggingRetention, followingConsent, passingToken, startingAdRevenue;
};

// Stands on the template "AppsFlyerObject" and lives as long as the game.
class AppsFlyerObjectScript : public Component {
public:
    std::string devKey, appID;
    bool isDebug = false;

    void Describe(Fields& fields) override;

private:
    void Started() override;
};

}  // namespace quillow
