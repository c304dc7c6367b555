#include "game/Game.h"

#include <future>

#include "engine/draw/Sprites.h"
#include "engine/scene/Node.h"
#include "engine/scene/Resources.h"
#include "engine/text/FontSet.h"
#include "foundation/Root.h"
#include "game/StartTable.h"
#include "ui/EngineSceneManager.h"
#include "ui/ObjectPoolManager.h"
#include "ui/PageManager.h"

namespace quillow {

static constexpr const char* firstScene = "Play";
static std::future<void> fonts;  // Their reading.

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
    PageManager::ChangeImmediate("PlayPage");
    RunLoadPhase(LoadPhase::AfterSceneLoad);
}

}  // namespace quillow
