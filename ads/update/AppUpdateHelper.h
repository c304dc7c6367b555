#pragma once
#include <functional>
#include <optional>

#include "ads/update/VersionSuggestion.h"
#include "engine/scene/Routine.h"
#include "platform/services/OutsideService.h"

namespace quillow {

// The store's own service for updates. It answers on threads of its own; 0 is no error.
class AppUpdateService : public OutsideService<AppUpdateService> {
public:
    static std::unique_ptr<AppUpdateService> MakeRecording();  // Its store has the version that is installed.

    virtual void RequestInfo(std::function<void(int error, int availableVersionCode)> answer) = 0;

    enum class Flow {
        Immediate,  // The player waits for it.
        Flexible    // It is loaded while they play.
    };
    virtual void StartUpdate(Flow flow, std::function<void(int error)> answer) = 0;
};

class AppUpdateHelper {
public:
    // None when the store does not answer. Once it has, it is not asked again.
    static Task<std::optional<int>> GetAvailableVersionCode();

    // Lets the store ask the player for the update. Throws when one that must come at once does not begin.
    static Task<> StartUpdate(UpdatePriority priority);

    static void Forget();  // For tests.
};

}  // namespace quillow
