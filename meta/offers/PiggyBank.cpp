/*
 * Keeps the state of the piggy bank in preferences. `OnPiggyBank` adds the coins of a clear to a
 * waiting sum, and `Collect` later moves that sum into the pig, whose count stays between 0 and
 * `piggyFull`.
 */
#include "meta/offers/PiggyBank.h"

#include <algorithm>

#include "engine/data/Preferences.h"
#include "foundation/Prefs.h"
#include "meta/PlannerBuild.h"

namespace quillow {
namespace {

const IntPref unlocked("PIGGYBANK.IS_UNLOCK");
const IntPref coins("PIGGYBANK.COUNT");
const IntPref collect("PIGGYBANK.COLLECT_COUNT");
const IntPref shownMin("PIGGYBANK.IS_SHOW_CAN_PURCHASED");
const IntPref shownFull("PIGGYBANK.IS_SHOW_FULL");

constexpr int unlockLevel = 13;  // As players count.

}  // namespace

PiggyBank::STATE PiggyBank::State()
{
    if (unlocked.IsSet()) return STATE::UNLOCK;
    return PlannerBuild::CurrentLevelNumber() >= unlockLevel ? STATE::OPENED : STATE::LOCK;
}

void PiggyBank::SetUnLock()
{
    unlocked.Set(1);
}

int PiggyBank::PiggyBankCount()
{
    return std::clamp(coins.Get(), 0, piggyFull);
}

void PiggyBank::SetPiggyBankCount(int count)
{
    coins.Set(std::clamp(count, 0, piggyFull));
}

void PiggyBank::OnPiggyBank(int movesLeft)
{
    // Clears add up until they are collected. One with 10 moves left brings 200 + 3 * 10 = 230.
    collect.Set(CollectCount() + coinsOfClear + coinsOfMove * movesLeft);
}

int PiggyBank::CollectCount()
{
    return collect.Get();
}

int PiggyBank::Collect()
{
    const int collected = CollectCount();
    // Both values change in one save, so no coins are lost or counted twice. With 3900 inside, 230
    // more stop at 4000, yet 230 is returned.
    Preferences::SaveTogether([&] {
        SetPiggyBankCount(PiggyBankCount() + collected);
        collect.Set(0);
    });
    return collected;
}

bool PiggyBank::IsShowCanPurchasedPopup()
{
    return CanPurchased() && !shownMin.IsSet();
}

void PiggyBank::ShowCanPurchasedPopup()
{
    shownMin.Set(1);
}

bool PiggyBank::IsShowFullPopup()
{
    return IsFull() && !shownFull.IsSet();
}

void PiggyBank::ShowFullPopup()
{
    shownFull.Set(1);
}

void PiggyBank::Init()
{
    // The marks of the popups already shown stay.
    coins.Set(0);
    Reset();
}

void PiggyBank::Reset()
{
    collect.Set(0);
}

}  // namespace quillow
