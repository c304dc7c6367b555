/*
 * Keeps one flag on a shared component; switching it off also starts a routine that sets it again
 * after the pause.
 */
#include "ui/CurtainManager.h"

#include "engine/scene/Routine.h"
#include "foundation/Singleton.h"

namespace quillow {
namespace {

constexpr double pause = 0.1;  // Seconds.

class Curtain : public Component {
public:
    bool isEnabledFade = true;

    Task<> CoEnable()
    {
        co_await Seconds(pause);
        isEnabledFade = true;
    }
};

}  // namespace

bool CurtainManager::IsEnabledFade()
{
    // True until the first switching off, as the component begins that way.
    return OnlyOne<Curtain>().isEnabledFade;
}

void CurtainManager::SetEnabledFade(bool on)
{
    Curtain& curtain = OnlyOne<Curtain>();
    curtain.isEnabledFade = on;
    if (!on) curtain.StartRoutine(curtain.CoEnable());
}

}  // namespace quillow
