#include "game/Game.h"

#include <future>

#include "engine/device/Memory.h"
#include "engine/draw/PictureReader.h"
#include "engine/scene/Resources.h"
#include "engine/text/FontSet.h"
#include "game/StartTable.h"
#include "ui/EngineSceneManager.h"

namespace quillow {

static constexpr const char* firstScene = "Loading";
static std::future<void> fonts;  // Their reading.

void ReadFirstScreen()
{
    Memory::WarmUp();
    PictureReader::Start();
    Resources::GetTemplate(firstScene);
    fonts = std::async(std::launch::async, [] { FontSet::Shared().FontFor('0'); });
}

void StartGame()
{
    if (fonts.valid()) fonts.get();
    RunLoadPhase(LoadPhase::SubsystemRegistration);
    RunLoadPhase(LoadPhase::AfterAssembliesLoaded);
    RunLoadPhase(LoadPhase::BeforeSplashScreen);
    RunLoadPhase(LoadPhase::BeforeSceneLoad);
    EngineSceneManager::Open(firstScene);
    PictureReader::Finish();
    RunLoadPhase(LoadPhase::AfterSceneLoad);
}

}  // namespace quillow
