// The game, in a window of its own. With --events it prints what analytics is told; --edit [N] opens the level editor.
// With arguments such as Levels=1-20 the solver plays it: see EnvironmentArgumentHelper. --no-window lets it play as
// fast as the machine can.
#include <SDL.h>

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <stdexcept>
#include <string>

#include "analytics/AnalyticsHelper.h"
#include "devtools/solver/EnvironmentArgumentHelper.h"
#include "devtools/solver/SolverManager.h"
#include "engine/data/Preferences.h"
#include "engine/device/DesktopDevice.h"
#include "engine/device/Screen.h"
#include "engine/scene/GameLoop.h"
#include "engine/sound/Sound.h"
#include "engine/window/Window.h"
#include "foundation/Define.h"
#include "game/Game.h"
#include "platform/DeepLinkReceiver.h"
#include "platform/Platform.h"
#include "programs/SolverTable.h"
#include "shell/Director.h"
#include "ui/PageManager.h"

using namespace quillow;

// A word such as "game-gamelink://open?UserLv=1024": the link that opened the game.
static std::string TakeLink(std::vector<std::string>& arguments)
{
    const auto isLink = [start = DeepLinkReceiver::CurrentAppUrl()](auto& word) { return word.starts_with(start); };
    const auto found = std::ranges::find_if(arguments, isLink);
    const std::string link = found != arguments.end() ? *found : "";
    std::erase_if(arguments, isLink);
    return link;
}

static void Play(const std::string& link)
{
    if (!Preferences::Open(Preferences::DefaultFolder())) throw std::runtime_error("it is running already");
    std::future<void> reading = ReadFirstScreen();
    Window window("Quillow");
    Sound::OpenDevice();
    Device::Use<DesktopDevice>();
    Device::Get().facts.launchLink = link;
    reading.get();
    StartGame();
    window.Run();
    Sound::CloseDevice();
}

static volatile std::sig_atomic_t isStopped = false;

// Asked once, the run ends and tells what it has; asked again, it ends at once.
static void StopRun(int signal)
{
    isStopped = true;
    std::signal(signal, SIG_DFL);
}

// Beside the player's own game: nothing is read from what he has saved, and nothing is written there.
static void Solve(bool hasWindow)
{
    const SolverTable table;
    Platform::SetConsentAgree(Platform::CONSENT::TOS_Agreed, true);
    if (hasWindow) {
        Window window("Quillow", {90, 160});
        StartGame();
        window.Run();
    } else {
        Screen::isWatched = false;
        for (const int signal : {SIGINT, SIGTERM}) std::signal(signal, StopRun);
        StartGame();
        while (!GameLoop::IsQuitRequested() && !isStopped) GameLoop::Step();
        GameLoop::RaiseQuit();
    }
    table.Print();
}

int main(int count, char** words)
{
    // A terminal that closes ends the game like a closed window: all is saved. Whoever asks to outlive it does.
    if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
    std::vector<std::string> arguments(words + 1, words + count);
    const std::string link = TakeLink(arguments);
    const auto isAsked = [&](const char* option) { return std::ranges::count(arguments, option) > 0; };
    Subscription printing;
    if (isAsked("--edit") && Define::IsDeploy()) {
        std::fprintf(stderr, "A release has no level editor: ./play --edit opens it.\n");
        return 1;
    }
    if (isAsked("--edit")) {
        const int level = count > 2 ? std::atoi(words[2]) : 1;
        Director::openFirstPage = [level] { PageManager::Change("EditPage", level); };
        Window::isWide = true;
    }
    if (isAsked("--events"))
        printing = AnalyticsHelper::onTold.Subscribe([](const std::string& line) {
            std::puts(line.c_str());
            std::fflush(stdout);
        });
    EnvironmentArgumentHelper::ParseArguments(arguments);
    const bool isSolving = EnvironmentArgumentHelper::HasArgument();
    try {
        if (isSolving && !EnvironmentArgumentHelper::ReadSetting())
            throw std::runtime_error("PlayCount and MoveMultiplier are numbers");
        isSolving ? Solve(!isAsked("--no-window")) : Play(link);
    } catch (const std::exception& error) {
        const std::string text = std::string("The game cannot run: ") + error.what();
        std::fprintf(stderr, "%s\n", text.c_str());
        if (!isSolving) SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, "Quillow", text.c_str(), nullptr);
        return 1;
    }
}
