/*
 * Opens the offer until a purchase is recorded, and remembers apart from that whether its popup
 * has been shown.
 */
#include "meta/offers/BeginnersBundle.h"

#include "foundation/Prefs.h"
#include "meta/PlannerBuild.h"
#include "meta/offers/LuckyBundle.h"

namespace quillow {
namespace {

const StringPref isPurchased("buyBeginner");
const IntPref isShown("BEGINNER.IS_SHOWED");

constexpr int popupLevel = 20;  // As players count.

}  // namespace

bool BeginnersBundle::IsBeginnersBundle()
{
    // A missing value and "false" both leave the offer open. Asking for the lucky bundle is more
    // than a look: it can start or end that offer.
    return isPurchased.Get("") != "true" && !LuckyBundle::IsLuckyBundle();
}

bool BeginnersBundle::IsShowPopup()
{
    return IsBeginnersBundle() && PlannerBuild::CurrentLevelNumber() >= popupLevel && isShown.Get(0) != 1;
}

void BeginnersBundle::ShowPopup()
{
    isShown.Set(1);
}

void BeginnersBundle::SetResult(bool isTaken)
{
    isPurchased.Set(isTaken ? "true" : "false");
}

}  // namespace quillow
