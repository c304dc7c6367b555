// The game, in a window of its own. With --events it prints what analytics is told; --edit [N] opens the level editor.
#include <SDL.h>

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <stdexcept>
#include <string>
#include <string_view>

#include "analytics/AnalyticsHelper.h"
#include "engine/data/Preferences.h"
#include "engine/device/DesktopDevice.h"
#include "engine/device/Window.h"
#include "engine/sound/Sound.h"
#include "game/Game.h"
#include "shell/Director.h"

int main(int count, char** words)
{
    using namespace quillow;
    // A terminal that closes ends the game like a closed window: all is saved. Whoever asks to outlive it does.
    if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
    Subscription printing;
    const std::string_view mode = count > 1 ? words[1] : "";
    if (mode == "--edit") {
        Director::firstPage = {"EditPage", count > 2 ? std::atoi(words[2]) : 1};
        Window::isWide = true;
    }
    if (mode == "--events")
        printing = AnalyticsHelper::onTold.Subscribe([](const std::string& line) {
            std::puts(line.c_str());
            std::fflush(stdout);
        });
    try {
        if (!Preferences::Open(Preferences::DefaultFolder())) throw std::runtime_error("it is running already");
        ReadFirstScreen();
        Window window("Quillow");
        Sound::OpenDevice();
        Device::Use<DesktopDevice>();
        StartGame();
        window.Run();
        Sound::CloseDevice();
    } catch (const std::exception& error) {
        const std::string text = std::string("The game cannot run: ") + error.what();
        std::fprintf(stderr, "%s\n", text.c_str());
        SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, "Quillow", text.c_str(), nullptr);
        return 1;
    }
}
