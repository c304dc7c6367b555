#pragma once
#include <string>

namespace quillow {

// The music of the screen that is shown, and what the player's options say about music and effects.
class GameSound {
public:
    enum class Fade { No, Yes };

    static void ChangeBgmAsMainTheme();
    static void ChangeBgmAsPlayTheme();
    static void BGMStop();

    // To be called when an option was changed. Music that plays already goes on.
    static void BGMSetting(Fade fade = Fade::No);
    static void SFXSetting();

private:
    static void ChangeBgm(const char* name);
    static inline std::string bgmName = "bgm_main";
};

}  // namespace quillow
