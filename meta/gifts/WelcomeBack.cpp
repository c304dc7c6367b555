#include "meta/gifts/WelcomeBack.h"

#include "engine/data/Event.h"
#include "engine/data/Preferences.h"
#include "engine/data/Random.h"
#include "foundation/CommonFunc.h"
#include "foundation/DeviceTimes.h"
#include "foundation/Prefs.h"
#include "meta/AutomaticPopups.h"
#include "meta/ContentManager.h"
#include "meta/PlannerBuild.h"
#include "meta/Tool.h"
#include "puzzle/PuzzleCtrl.h"

namespace quillow {
namespace {

constexpr const char* lastPlayTime = "WELCOME_BACK_LAST_PLAY_TIME";
const IntPref hasExtraMoves("WELCOME_BACK_MOVE");

constexpr auto away = std::chrono::days(3);
constexpr int minutesOfLives = 60;

}  // namespace

void WelcomeBack::Start()
{
    KeepUntilReset(ContentManager::onClearLevel.Subscribe(ClearLevel));
    AutomaticPopups::Add("WelcomeBackPopup", {.isDue = IsWelcomeBack});
}

// A gift that is due stays so until the player has got it. A device's clock that runs behind can't bring one forward.
void WelcomeBack::SetLastPlay()
{
    const DateTime now = CommonFunc::getServerTime();
    const bool isBehind = DeviceTimes::isCounting && now < CommonFunc::GetTime(lastPlayTime);
    if (!isBehind && !IsWelcomeBack()) CommonFunc::SetTime(lastPlayTime, now);
}

DateTime WelcomeBack::DueTime()
{
    return CommonFunc::GetTime(lastPlayTime) + away;
}

bool WelcomeBack::IsWelcomeBack()
{
    return CommonFunc::getServerTime() >= DueTime();
}

std::vector<Item> WelcomeBack::GetRewardItems()
{
    std::vector<Item> rewards{{"infinity_heart", minutesOfLives}};
    if (PlannerBuild::CurrentLevelNumber() < Tool::boosterLevel) return rewards;
    Random choice(uint64_t(CommonFunc::GetTime(lastPlayTime).time_since_epoch().count()));  // The same at each start.
    rewards.push_back({StartBoosters::ids[size_t(choice.Below(int(StartBoosters::ids.size())))], 1});
    return rewards;
}

void WelcomeBack::ShowPopup()
{
    Preferences::Delete(lastPlayTime);
    hasExtraMoves.Set(1);
}

int WelcomeBack::ExtraMoves()
{
    return hasExtraMoves.Get(0) == 1 ? extraMoves : 0;
}

void WelcomeBack::ClearLevel()
{
    hasExtraMoves.Set(0);
}

}  // namespace quillow
