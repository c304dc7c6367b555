#include "meta/daily/DailySpin.h"

#include "foundation/CommonFunc.h"
#include "foundation/Prefs.h"
#include "meta/AutomaticPopups.h"
#include "meta/CoinwickScriptable.h"
#include "meta/PlannerBuild.h"
#include "meta/daily/DailyDate.h"
#include "ui/PopupManager.h"

namespace quillow {
namespace {

const IntPref spinStep("DAILY_SPIN_STEP"), isSpinUnlock("DAILY_SPIN_IS_UNLOCK");
const DailyDate spinDay("DAILY_SPIN_NEXT_TIME");

constexpr int none = -1;
int prevRewardIndex = none;
const AtReset atReset([] { prevRewardIndex = none; });

using Board = std::array<DailySpin::Slot, DailySpin::ItemCount>;
const Board freeBoard = {{{{"infinity_heart", 30}},
                          {{"booster_colrow", 1}},
                          {{"item_shuffle", 1}},
                          {{"booster_bomb", 1}},
                          {{"item_drill", 1}},
                          {{"booster_pop", 1}},
                          {{"item_col", 1}},
                          {{"coin", 300}}}};
const Board coinBoard = {{{{"infinity_heart", 60}},
                          {{"booster_colrow", 2}},
                          {{"item_shuffle", 2}},
                          {{"booster_bomb", 2}},
                          {{"booster_pop", 2}},
                          {{"item_row", 2}},
                          {{"coin", 600}},
                          {{"coin", 300}, {"item_drill", 2}, {"item_col", 2}}}};

// In percent.
using Chances = std::vector<float>;
const Chances poorChances = {26, 16, 16, 14, 10, 10, 5, 3};
const Chances richChances = {24, 16, 16, 12, 10, 10, 7, 5};
const Chances coinChances = {30, 15, 15, 13, 11, 10, 4, 2};

constexpr int prices[DailySpin::MaxStep] = {300, 400, 500, 500, 500};

}  // namespace

void DailySpin::Start()
{
    AutomaticPopups::Add("DailySpinUnlockPopup", {.isDue = IsShowUnlockPopup,
                                                  .onClose =
                                                      [](const ScreenValue& answer) {
                                                          ShowUnlockPopup();
                                                          if (answer.Or(false)) PopupManager::Queue("DailySpinPopup");
                                                      },
                                                  .endsPlay = IsShowUnlockPopup});
}

bool DailySpin::IsDailySpin()
{
    if (spinDay.IsOver()) {
        spinDay.SetToday();
        spinStep.Set(0);
        prevRewardIndex = none;
    }
    return PlannerBuild::CurrentLevelNumber() > OpenLevel && !IsEnd();
}

int DailySpin::Step()
{
    return spinStep.Get(0);
}

const Board& DailySpin::GetRewardItemsList(int step)
{
    return step == 0 ? freeBoard : coinBoard;
}

int DailySpin::GetCoinSpinPrice()
{
    return prices[std::clamp(Step(), 1, MaxStep) - 1];
}

int DailySpin::GetRewardIndex(int currCoin, int step)
{
    const bool isPoor = currCoin < MinCoin && !IsInfinite(currCoin);
    const Chances& chances = step > 0 ? coinChances : isPoor ? poorChances : richChances;
    return prevRewardIndex = CommonFunc::GetChanceIndex(chances, prevRewardIndex);
}

void DailySpin::UseDailySpin()
{
    spinStep.Set(Step() + 1);
}

TimeSpan DailySpin::GetLeftTime()
{
    return spinDay.TimeLeft();
}

bool DailySpin::IsShowUnlockPopup()
{
    return !isSpinUnlock.Get(0) && IsDailySpin();
}

void DailySpin::ShowUnlockPopup()
{
    isSpinUnlock.Set(1);
}

}  // namespace quillow
