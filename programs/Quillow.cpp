// The game, in a window of its own.
#include <cstdio>
#include <exception>

#include "engine/DesktopDevice.h"
#include "engine/Preferences.h"
#include "engine/Sound.h"
#include "engine/Window.h"
#include "shell/Game.h"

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
