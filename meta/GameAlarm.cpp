#include "meta/GameAlarm.h"

#include "foundation/Alarm.h"

namespace quillow {

// There is nothing yet to call anybody back for.
void GameAlarm::RegisterAlarm()
{
    AllUnRegister();
}

void GameAlarm::AllUnRegister()
{
    Alarm::AllUnregister();
}

}  // namespace quillow
