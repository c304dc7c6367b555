/*
 * Runs the load phases in order around the first screen: the set's postfix is there before the
 * first phase, the object pools before the screen that is instantiated after them, and the phase
 * for a loaded scene comes last.
 */
#include "shell/Game.h"

#include "engine/Node.h"
#include "engine/Resources.h"
#include "engine/Sprites.h"
#include "foundation/Root.h"
#include "shell/StartTable.h"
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
