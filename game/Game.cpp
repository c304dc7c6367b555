#include "game/Game.h"

#include <future>

#include "engine/draw/Sprites.h"
#include "engine/scene/Node.h"
#include "engine/scene/Resources.h"
#include "engine/text/FontSet.h"
#include "foundation/Root.h"
#include "foundation/TaskManager.h"
#include "game/StartTable.h"
#include "meta/Wallet.h"
#include "play_page/LevelLog.h"
#include "ui/EngineSceneManager.h"
#include "ui/ObjectPoolManager.h"
#include "ui/PageManager.h"

namespace quillow {

static constexpr const char* firstScene = "Play";
static std::future<void> fonts;  // Their reading.

// Pages show what the player has.
static Task<> OpenFirstPage()
{
    while (!Wallet::IsValid()) co_await NextFrame();
    if (DataRoot* data = Root::Data()) LevelLog::SetFirstStage(*data);
    PageManager::ChangeImmediate("PlayPage");
}

void ReadFirstScreen()
{
    Sprites::ReadAhead();
    Resources::GetTemplate(firstScene);
    fonts = std::async(std::launch::async, [] { FontSet::Shared().FontFor('0'); });
}

void StartGame()
{
    if (fonts.valid()) fonts.get();
    Root::SetPostfix("MASTER");
    RunLoadPhase(LoadPhase::SubsystemRegistration);
    RunLoadPhase(LoadPhase::AfterAssembliesLoaded);
    RunLoadPhase(LoadPhase::BeforeSplashScreen);
    RunLoadPhase(LoadPhase::BeforeSceneLoad);
    Node::Root().AddChild("Pools").Add<ObjectPoolManager>();
    EngineSceneManager::Open(firstScene);
    RunLoadPhase(LoadPhase::AfterSceneLoad);
    TaskManager::StartRoutine(OpenFirstPage());
}

}  // namespace quillow
