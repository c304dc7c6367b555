#include "game/Game.h"

#include "engine/draw/Sprites.h"
#include "engine/scene/Node.h"
#include "engine/scene/Resources.h"
#include "foundation/Root.h"
#include "game/StartTable.h"
#include "ui/ObjectPoolManager.h"

namespace quillow {

static constexpr const char* firstScreen = "PlayPage";

void ReadFirstScreen()
{
    Sprites::ReadAhead();
    Resources::GetTemplate(firstScreen);
}

void StartGame()
{
    Root::SetPostfix("MASTER");
    RunLoadPhase(LoadPhase::SubsystemRegistration);
    RunLoadPhase(LoadPhase::AfterAssembliesLoaded);
    RunLoadPhase(LoadPhase::BeforeSplashScreen);
    RunLoadPhase(LoadPhase::BeforeSceneLoad);
    Node::Root().AddChild("Pools").Add<ObjectPoolManager>();
    Resources::Instantiate(firstScreen, Node::Root());
    RunLoadPhase(LoadPhase::AfterSceneLoad);
}

}  // namespace quillow
