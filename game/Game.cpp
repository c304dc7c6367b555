/*
 * Brings the game up in two steps: resources for the first screen are read early, then the load
 * phases run in order, with the first scene opened between the last two.
 */
#include "game/Game.h"

#include "engine/device/Memory.h"
#include "engine/draw/PictureReader.h"
#include "engine/scene/Resources.h"
#include "engine/text/FontSet.h"
#include "game/StartTable.h"
#include "ui/EngineSceneManager.h"

namespace quillow {

static constexpr const char* firstScene = "Loading";

std::future<void> ReadFirstScreen()
{
    Memory::WarmUp();
    PictureReader::Start();
    Resources::GetTemplate(firstScene);
    FontSet& fonts = FontSet::Shared();  // While SDL opens the window, numbers are read by the player's own locale.
    // With no launch policy given, the font work may run on another thread or wait until `get` is
    // called.
    return std::async([&fonts] { fonts.FontFor('0'); });
}

void StartGame()
{
    RunLoadPhase(LoadPhase::SubsystemRegistration);
    RunLoadPhase(LoadPhase::AfterAssembliesLoaded);
    RunLoadPhase(LoadPhase::BeforeSplashScreen);
    RunLoadPhase(LoadPhase::BeforeSceneLoad);
    EngineSceneManager::Open(firstScene);
    PictureReader::Finish();
    RunLoadPhase(LoadPhase::AfterSceneLoad);
}

}  // namespace quillow
