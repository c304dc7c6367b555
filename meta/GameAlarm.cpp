/*
 * Sets the phone's notifications anew from the present state: fixed calls on coming days, one for
 * the daily reward, and one for the moment lives are full. The first kinds are set for an hour of
 * the phone's day, the last as a delay measured by the trusted clock.
 */
#include "meta/GameAlarm.h"

#include "engine/data/Random.h"
#include "foundation/Alarm.h"
#include "foundation/DateTime.h"
#include "foundation/Root.h"
#include "meta/HeartSystem.h"
#include "meta/daily/DailyReward.h"
#include "platform/net/ServerTime.h"

namespace quillow {
namespace {

constexpr auto morning = std::chrono::hours(11), evening = std::chrono::hours(18);  // Of the phone's day.

struct Call {
    int days;  // From today.
    const char* text;
};
constexpr Call daily[] = {
    {1, "Time to play the Quillow!⭐"},
    {2, "Are you ready for travel to Quillow?⭐"},
    {3, "Come on! It’s time to play Quillow!⏰"},
    {5, "⏰ It’s time to train your brain with us! ⏰"},
    {7, "Need more fun? PLAY NOW⭐"},
};
constexpr Call dormancy[] = {
    {3, "Come back! Don’t miss the special gift!✨"},
    {7, "Tiles are  missing you! Come back and get special gift!✨"},
};
constexpr const char* reward[] = {
    "Don’t forget to claim daily reward!✨",
    "Your daily reward is ready! Come and get!✨",
    "Play Quillow, and get daily reward!✨",
    "Don’t miss out on your daily reward!✨",
};
constexpr const char* livesAreFull = "Your lives are full!❤❤❤❤❤\nCome and play now!";

void Register(const std::string& key, const char* text, DateTime time)
{
    Alarm::Register(key, "Quillow", text, time);
}

}  // namespace

void GameAlarm::RegisterAlarm()
{
    // Comes before the check of the options, so turning notices off also removes what was set
    // earlier.
    AllUnRegister();
    DataRoot* data = Root::Data();
    if (!data || !data->options.Record().notice) return;
    const DateTime today = DayOf(DeviceClock::LocalNow());
    // The entry for 1 day rings tomorrow at 11:00, the one for 7 days a week from today at 11:00.
    for (const auto& [days, text] : daily)
        Register("DailyAlarm" + std::to_string(days), text, today + std::chrono::days(days) + morning);
    if (DailyReward::IsDailyRewardChance())
        Register("RewardAlarm", reward[looksRandom.Below(std::size(reward))], today + std::chrono::days(1) + evening);
    for (const auto& [days, text] : dormancy)
        Register("DormancyAlarm" + std::to_string(days), text, today + std::chrono::days(days) + evening);
    // Must stay last, because it leaves the method.
    if (HeartSystem::IsAlarmMax() || HeartSystem::IsInfinityHeart()) return;
    // Both times come from the trusted clock, so their difference holds on a phone that is set
    // wrong. As fractional hours, 40 minutes become about 0.67.
    const std::chrono::duration<double, std::ratio<3600>> untilFull =  // The phone's clock may differ.
        HeartSystem::GetHeartFullTime() - ServerTime::GetServerTime();
    Alarm::Register("HeartAlarm", "Quillow", livesAreFull, untilFull.count());
}

void GameAlarm::AllUnRegister()
{
    Alarm::AllUnregister();
}

}  // namespace quillow
