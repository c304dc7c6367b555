/*
 * Decides whether to make the offer again, by the last answer and the time since then. SetResult
 * stores both, and IsDontGiveUp reads them.
 */
#include "meta/offers/DontGiveUp.h"

#include "foundation/CommonFunc.h"
#include "foundation/Item.h"
#include "foundation/Prefs.h"
#include "meta/PlannerBuild.h"
#include "meta/Wallet.h"

namespace quillow {
namespace {

const IntPref lastAnswer("DONTGIVEUP_STEP"), checksCoin("DONTGIVEUP_CHECK_COIN");
const TimePref popupOpenTime("DONTGIVEUP_POPUP_OPEN_TIME");  // When the last one was answered.

constexpr int openLevel = 19;  // As players count.
constexpr int fewCoins = 900;
constexpr auto shortRest = std::chrono::minutes(15), longRest = std::chrono::minutes(180);

}  // namespace

bool DontGiveUp::IsDontGiveUp()
{
    if (PlannerBuild::CurrentLevelNumber() < openLevel) return false;
    if (!popupOpenTime.IsSet()) return true;
    const TimeSpan passed = -popupOpenTime.Left();
    // After a refusal, 15 minutes are enough.
    if (Step() == 0) return passed >= shortRest;
    if (checksCoin.Get(1) == 1) {  // Who has spent it all is asked earlier, once.
        if (passed < shortRest) return false;
        // The early check is used up here, even if it fails. Taken 20 minutes ago, the offer
        // returns with 500 coins; with 1000 it does not, and from then on the full 180 minutes
        // count.
        checksCoin.Set(0);
        if (!Wallet::Has(ITEMNAME::COIN, fewCoins)) return true;
    }
    return passed >= longRest;
}

int DontGiveUp::Step()
{
    return lastAnswer.Get(0);
}

void DontGiveUp::SetResult(bool isTaken)
{
    lastAnswer.Set(isTaken);
    checksCoin.Set(isTaken);
    popupOpenTime.Set();
}

}  // namespace quillow
