// Finds out, once after each start, whether the player should be asked to update the game.
#pragma once
#include <optional>

#include "ads/update/VersionSuggestion.h"
#include "engine/scene/Routine.h"

namespace quillow {

class StoreUpdateChecker {
public:
    static void Initialize();  // After the first scene was opened. Waits for a network as long as it takes.

    static bool IsNeedUpdate();      // False until the check has succeeded.
    static bool IsNeedUpdateOnce();  // From then on nobody is told of an update any more.
    static Task<bool> IsNeedUpdateAsync(float timeOutSeconds = 5);  // Waits for the check, but no longer than that.
    static Task<bool> IsStoreUpdated(std::function<void(bool isNeeded)> callback);  // The same, told both ways.
    static void DisableStoreUpdate();

    // The most urgent one that the store has already. None when the game is up to date.
    using Suggestion = std::optional<VersionSuggestion>;
    static const Suggestion& GetVersionSuggestion();
    // When the check has succeeded, which may be now.
    static void AddCallback(std::function<void(const Suggestion&)> callback);

    // ---- The store's own question, in place of ours ----
    static bool IsAvailableSystemUpdatePopup();
    static void ShowSystemUpdatePopup();  // As urgently as the suggestion says.
    static Task<> ShowManually(UpdatePriority priority);

private:
    static Task<> InitializeAsync();
    static Task<> Check(double timeout);
    static void SendLog(const TovVersion& local, const TovVersion& store);
};

}  // namespace quillow
