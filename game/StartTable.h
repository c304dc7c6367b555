// All that the program starts once, in one list: see game/StartTable.cpp.
#pragma once

namespace quillow {

// In this order; the first scene opens before the last.
enum class LoadPhase {
    SubsystemRegistration,
    AfterAssembliesLoaded,
    BeforeSplashScreen,
    BeforeSceneLoad,
    AfterSceneLoad
};

void RunLoadPhase(LoadPhase phase);

}  // namespace quillow
