/*
 * Decides when a free booster is offered for a video, and runs the popup that offers it. A failed
 * level opens the way; refusals are counted in the preferences, and enough of them close it for a
 * while. A watched video leaves a random start booster in `waitingBooster`, which holds back
 * further offers until it is -1 again.
 */
#include "meta/prompts/FreeBoosterPopup.h"

#include "analytics/logs/ChanceInfoLogger.h"
#include "engine/data/Random.h"
#include "foundation/CommonFunc.h"
#include "meta/ItemLog.h"
#include "meta/RewardAd.h"
#include "puzzle/PuzzleCtrl.h"
#include "ui/BasePopup.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

constexpr const char* offerPopup = "FreeBoosterPopup";
const IntPref hasFailed("FREE_BOOSTER.FIRST_FAIL_ON_TODAY"), refusals("FREE_BOOSTER.CANCEL_COUNT");
const TimePref nextShowTime("FREE_BOOSTER.NEXT_SHOW_TIME", std::chrono::days(1));

constexpr int patience = 2;

class FreeBoosterPopupHandler : public NonParamPopup {
    void Describe(Fields& fields) override
    {
        fields.Action("OnClickVideo", [this] { OnClickVideo(); });
    }
    void OnWillEnter(const ScreenValue&) override
    {
        chance = std::make_shared<ChanceInfoLogger>(WHERE::FREEBOOSTER, How::EVENT_EXPOSURE);
    }
    void OnDidLeave() override
    {
        if (chance) chance->EndProcessWith("");
        chance = nullptr;
    }
    void OnClickVideo()
    {
        SoundHelper::Play("button_click");
        FreeBoosterPopup::Accept();
        // The video may end after the popup is gone. The booster is saved in either case; only the
        // closing needs the popup. An unwatched video leaves it open.
        const Handle<FreeBoosterPopupHandler> popup = *this;
        RewardAd::ShowVideoAds(offerPopup, chance, WHERE::FREEBOOSTER, [popup](bool isWatched) {
            if (!isWatched) return;
            // Saves an index into `StartBoosters::ids`, not the item's id.
            FreeBoosterPopup::waitingBooster.Save(gameRandom.Below(int(StartBoosters::ids.size())));
            if (popup) popup->Close(true);
        });
    }
    void OnClickClose() override
    {
        FreeBoosterPopup::Refuse();
        CloseByClick(false);
    }
    void OnEscape() override
    {
        FreeBoosterPopup::Refuse();
        Close(false);
    }
    void OnClickCurtain() override {}  // A slip of the finger is no refusal.

    std::shared_ptr<ChanceInfoLogger> chance;
};
const Registered<FreeBoosterPopupHandler> registered(offerPopup);

}  // namespace

bool FreeBoosterPopup::IsShowTime()
{
    return FirstFailOnToday() && nextShowTime.Left() <= TimeSpan::zero() && waitingBooster.Get(-1) == -1 &&
           RewardAd::IsAdInterstitialReward(offerPopup);
}

bool FreeBoosterPopup::FirstFailOnToday()
{
    return hasFailed.Get(0) == 1;
}

void FreeBoosterPopup::SetFirstFailOnToday(bool isFailed)
{
    hasFailed.Set(isFailed);
}

void FreeBoosterPopup::Refuse()
{
    // The first refusal only counts. The second reaches `patience`: the wait starts, the failure
    // is forgotten and the count returns to 0. After the wait, a new failed level is needed as
    // well.
    refusals.Set(refusals.Get(0) + 1);
    if (refusals.Get(0) < patience) return;
    nextShowTime.Set();
    SetFirstFailOnToday(false);
    refusals.Save(0);
}

void FreeBoosterPopup::Accept()
{
    // Runs at the tap, before the video's outcome is known, so the tap alone breaks a row of
    // refusals.
    refusals.Set(0);
}

}  // namespace quillow
