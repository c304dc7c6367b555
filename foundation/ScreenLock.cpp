#include "foundation/ScreenLock.h"

#include "engine/data/AtReset.h"
#include "foundation/Debugger.h"
#include "foundation/IndicatorWithMessage.h"

namespace quillow {

const AtReset ScreenLock::reset([] { isLocked = false; });
const AtReset ScreenMultiLock::reset([] { lockCount = 0; });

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

std::string ScreenLock::Text()
{
    return IndicatorWithMessage::Shared().Text();
}

void ScreenLock::SetText(const std::string& message)
{
    if (isLocked) IndicatorWithMessage::Shared().SetText(message);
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

std::string ScreenMultiLock::Text()
{
    return cover ? cover->Text() : "";
}

void ScreenMultiLock::SetText(const std::string& message)
{
    if (cover) cover->SetText(message);
}

IndicatorWithMessage& ScreenMultiLock::Cover()
{
    if (!cover) cover = IndicatorWithMessage::Make();
    return *cover.Get();
}

}  // namespace quillow
