#pragma once
#include <functional>
#include <optional>

#include "engine/scene/Routine.h"

namespace quillow {

// Asks players for what the law wants them to be asked, above everything else and before anything is sent. What they
// answer is kept by `Platform`.
class ConsentHelper {
public:
    // Once, when the program starts. Who has agreed to the terms is not asked again, and the callback runs at once.
    static void Begin(std::function<void()> callback);
    static Task<> BeginAsync();

    // From the settings: whether advertising may be chosen for the player.
    static void ShowOptOutAdsSetting(std::function<void()> callback = {});
    static Task<> ShowOptOutAdsSettingAsync();

    // The phone's own question about tracking, where it has one. Who updated the game first reads what it is about.
    static void BeginATT(std::function<void()> callback);
    static Task<> BeginATTAsync();

    static Task<> BeginAllAsync();  // The terms, then tracking.

    // Shows a window whatever was answered before. For developers. The one about tracking still leads to the phone's
    // question, but its answer is dropped.
    enum class WindowType { ConsentKR, ConsentEU, ConsentWorld, TargetingAds, ATT };
    static Task<> ShowWindow(WindowType type);
    static std::optional<WindowType> Shown();
    static void Replace(WindowType type);  // The one that is shown. Whoever waits for that then waits for this.
};

}  // namespace quillow
