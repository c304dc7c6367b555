#pragma once
#include <string>

#include "engine/data/Event.h"
#include "engine/scene/Routine.h"
#include "foundation/DateTime.h"
#include "platform/ApplicationEventHelper.h"
#include "platform/Module.h"

namespace quillow {

// The platform's own module, the first to start: knows whether this is the first run, and hears when the player leaves
// and comes back.
class PlatformContext : public IModuleContext, public IApplicationEventListener {
public:
    ~PlatformContext() override;

    static PlatformContext* Instance();  // None until it has started.
    static std::string AppID();          // "game" of the bundle "com.maker.game".

    static bool IsFirstSession() { return Instance() && Instance()->isFirstRun; }
    bool isFirstRun = false;  // In the whole of this process, whatever is stored meanwhile.
    DateTime lastPlayed{}, installed{};
    std::string revision, sharedRevision;  // Of the build. No build tells them yet.
    std::string recoverPoint;              // What the game itself has opened: see Platform::SetRecoverPoint.

    void Initialize() override;
    void OnAppPause(bool isPaused) override;
    void OnAppQuit() override;

private:
    void LogBanner() const;
    void EchoInput();  // Touches are logged as long as the player's level says so.

    Routine echoing;
    Subscription settingRecoverPoint, followingUserLv;
};

}  // namespace quillow
