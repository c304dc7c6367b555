// The game, in a window of its own. With arguments such as Levels=1-20 the solver plays it: see
// EnvironmentArgumentHelper.
#include <SDL.h>

#include <csignal>
#include <cstdio>
#include <random>
#include <stdexcept>
#include <string>

#include "analytics/AnalyticsHelper.h"
#include "devtools/solver/EnvironmentArgumentHelper.h"
#include "devtools/solver/SolverManager.h"
#include "engine/data/AtReset.h"
#include "engine/data/Log.h"
#include "engine/data/Preferences.h"
#include "engine/data/Random.h"
#include "engine/device/DesktopDevice.h"
#include "engine/device/Screen.h"
#include "engine/scene/GameLoop.h"
#include "engine/sound/Sound.h"
#include "engine/window/Window.h"
#include "foundation/Define.h"
#include "foundation/MobileStorage.h"
#include "foundation/Root.h"
#include "game/Game.h"
#include "platform/DeepLinkReceiver.h"
#include "platform/Platform.h"
#include "programs/CommandLine.h"
#include "programs/SolverTable.h"
#include "shell/DataSetLoader.h"
#include "shell/Director.h"
#include "shell/LoadingInitializer.h"
#include "ui/PageManager.h"

using namespace quillow;

static constexpr const char* help =
    R"(quillow [--events] [--edit [LEVEL]] | quillow [--no-window] Levels=1-20 [PlayCount=5] [MoveMultiplier=3]
Opens the game. With settings the solver plays the levels, and prints how hard each is.

  --events           prints what analytics is told, and who gets it
  --edit [LEVEL]     opens the level editor; a release has none
  --no-window        lets the solver play as fast as the machine can

  Levels=1,5,10-20   which it plays; an open range, such as 50-, ends before the last level
  PlayCount=5        how often each
  MoveMultiplier=1   how many moves it has, in terms of the level's own; 3 by itself
  RunGroup=FOLDER    where it writes its log; "RunGroup" by itself
)";

static void Play(const std::string& link)
{
    if (!Preferences::Open(Preferences::DefaultFolder())) throw std::runtime_error("it is running already");
    std::future<void> reading = ReadFirstScreen();
    Window window("Quillow");
    Sound::OpenDevice();
    Device::Use<DesktopDevice>();
    Device::Get().facts.launchLink = link;
    reading.get();
    std::random_device chance;  // Else every start would bring the same boards and prizes.
    gameRandom.Seed(chance());
    looksRandom.Seed(chance());
    LoadingInitializer::isForPlayers = Define::IsDeploy();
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
    Device::Use<DesktopDevice>();
    Platform::SetConsentAgree(Platform::CONSENT::TOS_Agreed, true);
    if (hasWindow) {
        Window::playsUnseen = true;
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
    if (!table.Print()) throw std::runtime_error("no level was finished");
}

static void RefuseWhatCannotBePlayed(const CommandLine& line, const std::vector<std::string>& settings)
{
    EngineLog::SetLeastKind(LogKind::Warning);  // Nothing has begun yet.
    Root::SetPostfix(DataSetLoader::MASTER_NAME);
    const DataRoot* data = Root::Data();
    const int levelCount = data ? int(data->levelData.size()) : 0;
    const std::string fault = EnvironmentArgumentHelper::FindFault(settings, levelCount);
    if (!fault.empty()) line.Refuse(fault);
    EngineLog::SetLeastKind(LogKind::Info);
}

int main(int count, char** words)
{
    // A terminal that closes ends the game like a closed window: all is saved. Whoever asks to outlive it does.
    if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
    CommandLine line(count, words, help);
    // Such as "game-gamelink://open?UserLv=1024", when a link opened the game.
    const auto links = line.TakeAll(
        [start = DeepLinkReceiver::CurrentAppUrl()](const std::string& word) { return word.starts_with(start); });
    const auto settings = line.TakeAll([](const std::string& word) { return std::ranges::count(word, '=') == 1; });
    const bool isSolving = !settings.empty();
    const bool hasWindow = !isSolving || !line.Take("--no-window");
    if (!isSolving && line.Take("--edit")) {
        if (Define::IsDeploy()) {
            std::fprintf(stderr, "A release has no level editor: ./play --edit opens it.\n");
            return 1;
        }
        if (MobileStorage::GetProjectRootPath().empty())
            std::fprintf(stderr, "There are no levels here, so these are edited: %s\n",
                         MobileStorage::GetBasePath().c_str());
        const int level = line.TakeNumber(1);
        Director::openFirstPage = [level] { PageManager::Change("EditPage", level); };
        Window::isWide = true;
    }
    Subscription printing;
    if (line.Take("--events"))
        printing = AnalyticsHelper::onTold.Subscribe([](const std::string& event) {
            std::puts(event.c_str());
            std::fflush(stdout);
        });
    line.End();
    if (isSolving) RefuseWhatCannotBePlayed(line, settings);
    if (!EnvironmentArgumentHelper::ParseArguments(settings))
        line.Refuse("the solver's log can't be written: RunGroup=FOLDER names another folder");
    int result = 0;
    try {
        isSolving ? Solve(hasWindow) : Play(links.empty() ? "" : links.front());
    } catch (const std::exception& error) {
        const std::string text =
            (isSolving ? "The solver stopped: " : "The game cannot run: ") + std::string(error.what());
        std::fprintf(stderr, "%s\n", text.c_str());
        Preferences::Close();  // The message may stand for long, and bars no other start.
        if (!isSolving) SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, "Quillow", text.c_str(), nullptr);
        result = 1;
    }
    ResetAll();  // A phone keeps the process, and calls this again when the player comes back.
    return result;
}
