// The game, in a window of its own.
#include <cstdio>
#include <exception>

#include "engine/data/Preferences.h"
#include "engine/device/DesktopDevice.h"
#include "engine/device/Window.h"
#include "engine/sound/Sound.h"
#include "game/Game.h"

int main()
{
    using namespace quillow;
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
