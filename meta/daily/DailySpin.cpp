/*
 * Holds the rules of the prize wheel: how many spins of the day are used, which board and price
 * belong to a spin, and which slot is drawn. The used spins are a single step, where 0 is the free
 * spin and 1 to 5 are those for coins. IsDailySpin also renews the step when the day is over, so
 * it has to be asked before Step() or anything derived from it.
 */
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
// Free and coin spins share this memory although their boards differ: after slot 3 on the free
// board, 3 is also passed as the previous slot to the first coin draw.
int prevRewardIndex = none;
const AtReset atReset([] { prevRewardIndex = none; });

using Board = std::array<DailySpin::Slot, DailySpin::ItemCount>;
const Board freeBoard = {{{{ITEMNAME::INFINITY_HEART, 30}},
                          {{ITEMNAME::COLROW, 1}},
                          {{ITEMNAME::PAINT, 1}},
                          {{ITEMNAME::BOMB, 1}},
                          {{ITEMNAME::DRILL, 1}},
                          {{ITEMNAME::POP, 1}},
                          {{ITEMNAME::TOOLBOX, 1}},
                          {{ITEMNAME::COIN, 300}}}};
const Board coinBoard = {{{{ITEMNAME::INFINITY_HEART, 60}},
                          {{ITEMNAME::COLROW, 2}},
                          {{ITEMNAME::PAINT, 2}},
                          {{ITEMNAME::BOMB, 2}},
                          {{ITEMNAME::POP, 2}},
                          {{ITEMNAME::ROLLER, 2}},
                          {{ITEMNAME::COIN, 600}},
                          {{ITEMNAME::COIN, 300}, {ITEMNAME::DRILL, 2}, {ITEMNAME::TOOLBOX, 2}}}};

// In percent.
using Chances = std::vector<float>;
// Place i belongs to slot i of the board, so boards and chances must be reordered together; each
// list adds up to 100. The 300 coins in the last free slot have 3 here and 5 in the rich list.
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
                                                          // Marked as known whatever the answer was, so
                                                          // declining does not bring the popup back. A missing
                                                          // answer counts as no.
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
    // Step 1 costs 300, step 2 costs 400 and steps 3 to 5 cost 500. The clamp keeps the index
    // valid for step 0, which gives 300, and for step 6, which gives 500.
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
    // The flag is tested first, so once the wheel is known this question no longer renews the day.
    return !isSpinUnlock.Get(0) && IsDailySpin();
}

void DailySpin::ShowUnlockPopup()
{
    isSpinUnlock.Set(1);
}

}  // namespace quillow
