/*
 * Decides from the time of the last play whether a gift is due, what is in it, and whether extra
 * moves apply. The stored time serves both as the clock and as the seed of the booster, so the
 * items have to be fetched before ShowPopup deletes it.
 */
#include "meta/gifts/WelcomeBack.h"

#include "engine/data/Event.h"
#include "engine/data/Random.h"
#include "foundation/CommonFunc.h"
#include "foundation/Prefs.h"
#include "meta/AutomaticPopups.h"
#include "meta/ContentManager.h"
#include "meta/PlannerBuild.h"
#include "meta/Tool.h"
#include "puzzle/PuzzleCtrl.h"

namespace quillow {
namespace {

const TimePref lastPlayTime("WELCOME_BACK_LAST_PLAY_TIME");
const IntPref hasExtraMoves("WELCOME_BACK_MOVE");

constexpr auto away = std::chrono::days(3);
constexpr int minutesOfLives = 60;

}  // namespace

void WelcomeBack::Start()
{
    KeepUntilReset(ContentManager::onClearLevel.Subscribe(ClearLevel));
    AutomaticPopups::Add("WelcomeBackPopup", {.isDue = IsWelcomeBack});
}

// A gift that is due stays so until the player has got it.
void WelcomeBack::SetLastPlay()
{
    if (!IsWelcomeBack()) lastPlayTime.Set();
}

bool WelcomeBack::IsWelcomeBack()
{
    // Left() falls below zero once the stored time has passed: three days after the last play it
    // is minus three days, and the gift is due.
    return lastPlayTime.Left() <= -away;
}

std::vector<Item> WelcomeBack::GetRewardItems()
{
    // The lives come first; the popup relies on that when it borrows their counter.
    std::vector<Item> rewards{{ITEMNAME::INFINITY_HEART, minutesOfLives}};
    if (PlannerBuild::CurrentLevelNumber() < Tool::boosterLevel) return rewards;
    Random choice(uint64_t(lastPlayTime.Get().time_since_epoch().count()));  // The same at each start.
    rewards.push_back({StartBoosters::ids[size_t(choice.Below(int(StartBoosters::ids.size())))], 1});
    return rewards;
}

void WelcomeBack::ShowPopup()
{
    lastPlayTime.Delete();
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
