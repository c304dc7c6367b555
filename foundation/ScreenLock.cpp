#include "foundation/ScreenLock.h"

#include "foundation/Debugger.h"
#include "foundation/IndicatorWithMessage.h"

namespace quillow {

void ScreenLock::Lock(const std::optional<std::string>& message)
{
    IndicatorWithMessage::Shared().Show(message);
    isLocked = true;
}

void ScreenLock::Unlock()
{
    IndicatorWithMessage::Shared().Hide();
    isLocked = false;
}

void ScreenMultiLock::Lock(const std::optional<std::string>& message)
{
    Cover().Show(message);
    ++lockCount;
}

void ScreenMultiLock::Unlock()
{
    if (lockCount == 0) return Debugger::Verbose("Cannot Unlock: check your Lock,Unlock pair");
    if (--lockCount == 0 && cover) cover->Hide();
}

IndicatorWithMessage& ScreenMultiLock::Cover()
{
    if (!cover) cover = IndicatorWithMessage::Make();
    return *cover.Get();
}

}  // namespace quillow
