#include "shell/Game.h"

#include "engine/Node.h"
#include "engine/Resources.h"
#include "foundation/Root.h"
#include "shell/StartTable.h"
#include "ui/ObjectPoolManager.h"

namespace quillow {

void StartGame()
{
    Root::SetPostfix("MASTER");
    RunLoadPhase(LoadPhase::SubsystemRegistration);
    RunLoadPhase(LoadPhase::AfterAssembliesLoaded);
    RunLoadPhase(LoadPhase::BeforeSplashScreen);
    RunLoadPhase(LoadPhase::BeforeSceneLoad);
    Node::Root().AddChild("Pools").Add<ObjectPoolManager>();
    Resources::Instantiate("PlayPage", Node::Root());
    RunLoadPhase(LoadPhase::AfterSceneLoad);
}

}  // namespace quillow
