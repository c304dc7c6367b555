#include "shell/Game.h"

#include "engine/Node.h"
#include "engine/Resources.h"
#include "foundation/Root.h"
#include "shell/StartTable.h"

namespace quillow {

void StartGame()
{
    Root::SetPostfix("MASTER");
    RunLoadPhase(LoadPhase::SubsystemRegistration);
    RunLoadPhase(LoadPhase::AfterAssembliesLoaded);
    RunLoadPhase(LoadPhase::BeforeSplashScreen);
    RunLoadPhase(LoadPhase::BeforeSceneLoad);
    Resources::Instantiate("FirstPage", Node::Root());
    RunLoadPhase(LoadPhase::AfterSceneLoad);
}

}  // namespace quillow
