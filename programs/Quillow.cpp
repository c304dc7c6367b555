// The game, in a window of its own. With --events it prints what analytics is told.
#include <cstdio>
#include <exception>
#include <string_view>

#include "analytics/AnalyticsHelper.h"
#include "engine/data/Preferences.h"
#include "engine/device/DesktopDevice.h"
#include "engine/device/Window.h"
#include "engine/sound/Sound.h"
#include "game/Game.h"

int main(int count, char** words)
{
    using namespace quillow;
    Subscription printing;
    if (count > 1 && std::string_view(words[1]) == "--events")
        printing = AnalyticsHelper::onTold.Subscribe([](const std::string& line) {
            std::puts(line.c_str());
            std::fflush(stdout);
        });
    try {
        Preferences::Open(Preferences::DefaultFolder());
        ReadFirstScreen();
        Window window("Quillow");
        Sound::OpenDevice();
        Device::Use<DesktopDevice>();
        StartGame();
        window.Run();
        Sound::CloseDevice();
    } catch (const std::exception& error) {
        std::fprintf(stderr, "The game cannot run: %s\n", error.what());
        return 1;
    }
}
