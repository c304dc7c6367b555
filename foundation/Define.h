// What kind of build this is, and where it runs.
#pragma once
#include "engine/data/AtReset.h"

namespace quillow {

class Define {
public:
    static bool IsDeploy() { return isDeploy; }  // For players: no developer panels.
    static bool IsDevelop() { return !isDeploy; }
    static void SetDeploy(bool on) { isDeploy = on; }

    // Developer features for a single player; the profile decides.
    static bool IsEnableCheat() { return isEnableCheat; }
    static void SetEnableCheat(bool on) { isEnableCheat = on; }

#ifdef __ANDROID__
    static constexpr bool isAndroidDevice = true;
#else
    static constexpr bool isAndroidDevice = false;
#endif
    static constexpr bool isAndroid = isAndroidDevice;
    static constexpr bool isStandaloneDevice = !isAndroidDevice;  // A desktop program.
    static constexpr bool isStandalone = isStandaloneDevice;
    static constexpr bool isIOS = false, isIOSDevice = false;
    static constexpr bool isEditor = false;  // Our tools are parts of the game, not of an engine's editor.

private:
#ifdef NDEBUG
    static inline bool isDeploy = true;
#else
    static inline bool isDeploy = false;
#endif
    static inline bool isEnableCheat = false;
    static inline const AtReset reset{[] { isEnableCheat = false; }};
};

}  // namespace quillow
