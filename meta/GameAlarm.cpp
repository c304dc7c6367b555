#include "meta/GameAlarm.h"

#include <algorithm>

#include "engine/data/Random.h"
#include "foundation/Alarm.h"
#include "foundation/DateTime.h"
#include "foundation/Root.h"
#include "meta/HeartSystem.h"
#include "meta/daily/DailyReward.h"
#include "meta/gifts/WelcomeBack.h"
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
constexpr const char* giftIsDue = "Come back! Don’t miss the special gift!✨";
constexpr Call giftWaits = {7, "Tiles are  missing you! Come back and get special gift!✨"};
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

// What the phone's own clock shows at that moment of the trusted one.
DateTime ByPhone(DateTime time)
{
    return ToLocalTime(DeviceClock::UniversalNow() + (time - ServerTime::GetServerTime()));
}

DateTime EveningFrom(DateTime time)
{
    const DateTime sameDay = DayOf(time) + evening;
    return sameDay >= time ? sameDay : sameDay + std::chrono::days(1);
}

}  // namespace

void GameAlarm::RegisterAlarm()
{
    AllUnRegister();
    DataRoot* data = Root::Data();
    if (!data || !data->options.Record().notice) return;
    const DateTime now = DeviceClock::LocalNow(), today = DayOf(now);
    for (const auto& [days, text] : daily)
        Register("DailyAlarm" + std::to_string(days), text, today + std::chrono::days(days) + morning);
    if (DailyReward::IsDailyRewardChance())
        Register("RewardAlarm", reward[looksRandom.Below(std::size(reward))], today + std::chrono::days(1) + evening);
    Register("DormancyAlarm3", giftIsDue, EveningFrom(std::max(now, ByPhone(WelcomeBack::DueTime()))));
    Register("DormancyAlarm7", giftWaits.text, today + std::chrono::days(giftWaits.days) + evening);
    // Not by the phone's clock, which shows an hour twice when it is set back.
    const std::chrono::duration<double, std::ratio<3600>> untilFull =
        HeartSystem::GetHeartFullTime() - ServerTime::GetServerTime();
    if (!HeartSystem::IsAlarmMax() && !HeartSystem::IsInfinityHeart() && untilFull.count() > 0)
        Alarm::Register("HeartAlarm", "Quillow", livesAreFull, untilFull.count());
}

void GameAlarm::AllUnRegister()
{
    Alarm::AllUnregister();
}

}  // namespace quillow
