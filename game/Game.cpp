#include "game/Game.h"

#include "engine/draw/Sprites.h"
#include "engine/scene/Node.h"
#include "engine/scene/Resources.h"
#include "foundation/Root.h"
#include "game/StartTable.h"
#include "ui/EngineSceneManager.h"
#include "ui/ObjectPoolManager.h"
#include "ui/PageManager.h"

namespace quillow {

static constexpr const char* firstScene = "Play";

void ReadFirstScreen()
{
    Sprites::ReadAhead();
    Resources::GetTemplate(firstScene);
}

void StartGame()
{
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
