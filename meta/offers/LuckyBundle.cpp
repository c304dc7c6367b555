/*
 * Runs the cycle of an offer that is open for a day and then pauses for a week. No timer drives
 * it: IsLuckyBundle moves it on whenever it is asked, and the other questions about banner and
 * popup go through it first.
 */
#include "meta/offers/LuckyBundle.h"

#include "foundation/CommonFunc.h"
#include "foundation/Prefs.h"
#include "meta/PlannerBuild.h"

namespace quillow {
namespace {

constexpr auto pause = std::chrono::days(7), openFor = std::chrono::days(1);
const TimePref nextOpenTime("LUCKYBUNDLE_NEXT_OPEN_TIME_KEY", openFor + pause);
const TimePref activeTime("LUCKYBUNDLE_ACTIVE_TIME_KEY", openFor);  // Its end. There while it is open.
const IntPref isLuckyShown("LUCKYBUNDLE_SHOWN_POPUP_KEY");

constexpr int luckyLevel = 20, bannerLevel = 7;  // As players count.

}  // namespace

bool LuckyBundle::IsLuckyBundle()
{
    if (activeTime.IsSet()) {
        if (activeTime.Left() > TimeSpan::zero()) return true;
        activeTime.Delete();
        // The week counts from the call that notices the end, not from the end itself.
        nextOpenTime.Set(pause);
        return false;
    }
    // The very first call starts a pause, so the first opening comes seven days later.
    if (!nextOpenTime.IsSet()) nextOpenTime.Set(pause);
    if (nextOpenTime.Left() > TimeSpan::zero()) return false;
    activeTime.Set();
    // Eight days from now: the open day and the pause.
    nextOpenTime.Set();
    return true;
}

bool LuckyBundle::IsShowBanner()
{
    return IsLuckyBundle() && PlannerBuild::CurrentLevelNumber() >= bannerLevel;
}

TimeSpan LuckyBundle::GetLeftTime()
{
    return activeTime.Left();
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
    // With both times gone, the next question starts a new pause of seven days.
    nextOpenTime.Delete();
    activeTime.Delete();
}

}  // namespace quillow
