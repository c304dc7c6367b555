#include "game/StartTable.h"

#include "foundation/Debugger.h"
#include "foundation/TaskManager.h"
#include "ui/QuestionBox.h"

namespace quillow {
namespace {

struct StartStep {
    LoadPhase phase;
    void (*run)();
};

// Within a phase from top to bottom. Nothing else starts by itself.
constexpr StartStep startTable[] = {
    {LoadPhase::SubsystemRegistration, Debugger::Initialize},
    {LoadPhase::SubsystemRegistration, TaskManager::Initialize},
    {LoadPhase::BeforeSceneLoad, QuestionBox::Initialize},
};

}  // namespace

void RunLoadPhase(LoadPhase phase)
{
    for (const StartStep& step : startTable)
        if (step.phase == phase) step.run();
}

}  // namespace quillow
