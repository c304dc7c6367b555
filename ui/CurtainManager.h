#pragma once

namespace quillow {

// Whether the background of a popup may fade in. It may not just after another one was taken away: popups that follow
// each other stand before one dark background.
class CurtainManager {
public:
    static bool IsEnabledFade();
    static void SetEnabledFade(bool on);  // Switched off, it comes back after a tenth of a second of game time.
};

}  // namespace quillow
