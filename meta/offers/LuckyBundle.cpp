#include "meta/offers/LuckyBundle.h"

#include "engine/data/Preferences.h"
#include "foundation/CommonFunc.h"
#include "foundation/Prefs.h"
#include "meta/PlannerBuild.h"

namespace quillow {
namespace {

constexpr const char* nextOpenTime = "LUCKYBUNDLE_NEXT_OPEN_TIME_KEY";
constexpr const char* activeTime = "LUCKYBUNDLE_ACTIVE_TIME_KEY";  // Its end. There while it is open.
const IntPref isLuckyShown("LUCKYBUNDLE_SHOWN_POPUP_KEY");

constexpr auto pause = std::chrono::days(7), openFor = std::chrono::days(1);
constexpr int luckyLevel = 20, bannerLevel = 7;  // As players count.

}  // namespace

bool LuckyBundle::IsLuckyBundle()
{
    const DateTime now = CommonFunc::getServerTime();
    if (Preferences::Has(activeTime)) {
        if (now < CommonFunc::GetTime(activeTime, openFor)) return true;
        Preferences::Delete(activeTime);
        CommonFunc::SetTime(nextOpenTime, now + pause);
        return false;
    }
    if (!Preferences::Has(nextOpenTime)) CommonFunc::SetTime(nextOpenTime, now + pause);
    if (now < CommonFunc::GetTime(nextOpenTime, openFor + pause)) return false;
    CommonFunc::SetTime(activeTime, now + openFor);
    CommonFunc::SetTime(nextOpenTime, now + openFor + pause);
    return true;
}

bool LuckyBundle::IsShowBanner()
{
    return IsLuckyBundle() && PlannerBuild::CurrentLevelNumber() >= bannerLevel;
}

TimeSpan LuckyBundle::GetLeftTime()
{
    return CommonFunc::GetTime(activeTime) - CommonFunc::getServerTime();
}

bool LuckyBundle::IsShowPopup()
{
    return IsLuckyBundle() && PlannerBuild::CurrentLevelNumber() >= luckyLevel && isLuckyShown.Get(0) != 1;
}

void LuckyBundle::ShowPopup()
{
    isLuckyShown.Set(1);
}

void LuckyBundle::SetResult(bool isTaken)
{
    if (!isTaken) return;
    Preferences::Delete(nextOpenTime);
    Preferences::Delete(activeTime);
}

}  // namespace quillow
