#include "meta/offers/PiggyBank.h"

#include <algorithm>

#include "engine/data/Preferences.h"
#include "meta/PlannerBuild.h"

namespace quillow {
namespace {

constexpr const char* unlockedKey = "PIGGYBANK.IS_UNLOCK";
constexpr const char* countKey = "PIGGYBANK.COUNT";
constexpr const char* collectKey = "PIGGYBANK.COLLECT_COUNT";
constexpr const char* shownMinKey = "PIGGYBANK.IS_SHOW_CAN_PURCHASED";
constexpr const char* shownFullKey = "PIGGYBANK.IS_SHOW_FULL";

constexpr int unlockLevel = 13;  // As players count.

}  // namespace

PiggyBank::STATE PiggyBank::State()
{
    if (Preferences::Has(unlockedKey)) return STATE::UNLOCK;
    return PlannerBuild::CurrentLevelNumber() >= unlockLevel ? STATE::OPENED : STATE::LOCK;
}

void PiggyBank::SetUnLock()
{
    Preferences::SetInt(unlockedKey, 1);
}

int PiggyBank::PiggyBankCount()
{
    return std::clamp(Preferences::GetInt(countKey), 0, piggyFull);
}

void PiggyBank::SetPiggyBankCount(int count)
{
    Preferences::SetInt(countKey, std::clamp(count, 0, piggyFull));
}

void PiggyBank::OnPiggyBank(int movesLeft)
{
    Preferences::SetInt(collectKey, CollectCount() + coinsOfClear + coinsOfMove * movesLeft);
}

int PiggyBank::CollectCount()
{
    return Preferences::GetInt(collectKey);
}

int PiggyBank::Collect()
{
    const int collected = CollectCount();
    Preferences::SaveTogether([&] {
        SetPiggyBankCount(PiggyBankCount() + collected);
        Preferences::SetInt(collectKey, 0);
    });
    return collected;
}

bool PiggyBank::IsShowCanPurchasedPopup()
{
    return CanPurchased() && !Preferences::Has(shownMinKey);
}

void PiggyBank::ShowCanPurchasedPopup()
{
    Preferences::SetInt(shownMinKey, 1);
}

bool PiggyBank::IsShowFullPopup()
{
    return IsFull() && !Preferences::Has(shownFullKey);
}

void PiggyBank::ShowFullPopup()
{
    Preferences::SetInt(shownFullKey, 1);
}

void PiggyBank::Init()
{
    Preferences::SetInt(countKey, 0);
    Preferences::SetInt(collectKey, 0);
}

}  // namespace quillow
