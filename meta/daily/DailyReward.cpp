/*
 * Decides whether a daily gift waits, which one it is, and records that it was given. Progress is
 * a count of gifts rather than a calendar position, so a skipped day neither loses a gift nor
 * starts the row again. GetDailyReward raises the count and stamps the day together;
 * IsDailyRewardChance reads both, which closes the chance until the next day.
 */
#include "meta/daily/DailyReward.h"

#include "engine/device/Device.h"
#include "foundation/Prefs.h"
#include "meta/AutomaticPopups.h"
#include "meta/PlannerBuild.h"
#include "meta/daily/DailyDate.h"

namespace quillow {
namespace {

const IntPref index("DAILY_REWARD_INDEX");
const DailyDate rewardDay("dailyRewardDate");

const std::vector<Item> gifts[DailyReward::dayCount] = {
    {{ITEMNAME::COIN, 30}, {ITEMNAME::COLROW, 1}},
    {{ITEMNAME::COIN, 60}, {ITEMNAME::PAINT, 1}, {ITEMNAME::INFINITY_HEART, 15}},
    {{ITEMNAME::COIN, 90}, {ITEMNAME::BOMB, 1}},
    {{ITEMNAME::COIN, 100}, {ITEMNAME::POP, 1}},
    {{ITEMNAME::COIN, 120}, {ITEMNAME::DRILL, 1}, {ITEMNAME::INFINITY_HEART, 30}},
    {{ITEMNAME::COIN, 150}, {ITEMNAME::ROLLER, 1}},
    {{ITEMNAME::COIN, 300}, {ITEMNAME::TOOLBOX, 1}, {ITEMNAME::INFINITY_HEART, 60}},
};

// Searches from the last day down to the highest mark, so gaps below it do not matter: marks on
// days 0 and 2 give 3, no marks give 0.
int CountOldMarks()
{
    int days = DailyReward::dayCount;
    while (days > 0 && !DailyReward::HasRewarded(days - 1)) --days;
    return days;
}

}  // namespace

void DailyReward::Start()
{
    AutomaticPopups::Add("DailyRewardPopup", {.isDue = IsDailyRewardChance, .endsPlay = IsDailyRewardChance});
}

int DailyReward::Index()
{
    const int given = index.Get(-1);
    return given < 0 ? CountOldMarks() : given;
}

bool DailyReward::HasRewarded(int dayIndex)
{
    return IntPref("Day7Reward" + std::to_string(dayIndex)).Get(0) == 1;
}

bool DailyReward::IsDailyRewardChance()
{
    return Device::Get().facts.hasNetwork && PlannerBuild::CurrentLevelNumber() > OpenLevel && Index() < dayCount &&
           rewardDay.IsOver();
}

std::vector<Item> DailyReward::GetCurrItem(int dayNumber)
{
    return dayNumber >= 1 && dayNumber <= dayCount ? gifts[dayNumber - 1] : std::vector<Item>();
}

void DailyReward::GetDailyReward()
{
    // Index() may still come from the old marks; this first write stores the count under the new
    // key, which is used from then on.
    index.Set(Index() + 1);
    rewardDay.SetToday();
}

}  // namespace quillow
