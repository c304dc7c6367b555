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
    {{"coin", 30}, {"booster_colrow", 1}},
    {{"coin", 60}, {"item_shuffle", 1}, {"infinity_heart", 15}},
    {{"coin", 90}, {"booster_bomb", 1}},
    {{"coin", 100}, {"booster_pop", 1}},
    {{"coin", 120}, {"item_drill", 1}, {"infinity_heart", 30}},
    {{"coin", 150}, {"item_row", 1}},
    {{"coin", 300}, {"item_col", 1}, {"infinity_heart", 60}},
};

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
    index.Set(Index() + 1);
    rewardDay.SetToday();
}

}  // namespace quillow
