/*
 * Shows a lost level with what was left of its missions, and lets the player choose boosters for
 * another try. The booster handler makes the result that the popup answers, both for playing and
 * for closing. After a failed try a video may be offered in place of the play button; once it is
 * watched, its booster goes to the handler and the play button returns. The offer's random booster
 * is kept in `offered`, so picture and gift agree.
 */
#include "analytics/logs/ChanceInfoLogger.h"
#include "board_view/BlockSpriteName.h"
#include "engine/data/Random.h"
#include "engine/ui/Image.h"
#include "meta/ItemLog.h"
#include "meta/RewardAd.h"
#include "meta/counters/PlayPopupOverlay.h"
#include "meta/prompts/FreeBoosterPopup.h"
#include "play_page/BoosterRootPartsHandler.h"
#include "play_page/MissionRootPartsHandler.h"
#include "ui/BasePopup.h"
#include "ui/localization/LocalizationText.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

// Written and flushed as soon as the popup enters, so the stage is kept even if the app ends while
// it is open.
const IntPref lastLost("TryThisLevelAgain");  // The stage.

// After a lost level: what was left of it, and boosters for another try. Answers a ReadyResult.
class FailPopup : public BasePopup<FailParams> {
    void Describe(Fields& fields) override
    {
        fields("goFail", goFail);
        fields("goHeartIcon", goHeartIcon);
        fields("btnVideoAds", btnVideoAds);
        fields("btnPlay", btnPlay);
        fields("freeItem", freeItem);
        fields("levelNumber", levelNumber);
        fields("boosterRootHandler", boosterRootHandler);
        fields("missionRootHandler", missionRootHandler);
        fields.Action("OnClickPlay", [this] { OnClickPlay(); });
        fields.Action("OnClickVideoAds", [this] { OnClickVideoAds(); });
    }

    void OnWillEnter(const ScreenValue& given) override
    {
        BasePopup::OnWillEnter(given);
        OverlayManager::Show("PlayPopupOverlay", PlayPopupOverlay::Param());
        lastLost.Set(param.level->stage);
        Preferences::Flush();
        goHeartIcon->SetActive(param.hasCostLife);
        // Without the heart beside it, the fail sign moves to the middle; its height stays.
        if (!param.hasCostLife) goFail->Rect()->SetAnchoredPosition({0, goFail->Rect()->AnchoredPosition().y});
        boosterRootHandler->Open(param);
        missionRootHandler->SetMissionBy(*param.level, param.missionsLeft);
        levelNumber->SetText("Common.Level", {std::to_string(param.level->stage + 1)});
        // Sound and mark belong to a try that was just lost. `ClearPopup` takes the mark back when
        // it leaves.
        if (param.isTryAgain) {
            SoundHelper::Play("fail");
            FreeBoosterPopup::SetFirstFailOnToday(true);
        }
        // Offered just after a failed try, with boosters unlocked, no reward booster left and a
        // video at hand. The ad is asked last, so it is not bothered when one of the others
        // already says no.
        OfferVideo(param.isTryAgain && BoosterRootPartsHandler::IsUnlocked() &&
                   !BoosterRootPartsHandler::IsRewardBoosterLeft() && RewardAd::IsAdInterstitialReward("FailPopup"));
    }

    // In place of the play button, until it was watched.
    void OfferVideo(bool isOffered)
    {
        btnVideoAds->SetActive(isOffered);
        btnPlay->SetActive(!isOffered);
        if (!isOffered) return;
        chance = std::make_shared<ChanceInfoLogger>(WHERE::FAIL, How::EVENT_EXPOSURE);
        // Drawn once for each offer. The index must stay as it is until the video ends, as
        // `OnClickVideoAds` hands it on.
        offered = gameRandom.Below(int(StartBoosters::ids.size()));
        freeItem->SetSprite(BlockSpriteName::GetItemName(StartBoosters::ids[size_t(offered)]));
    }
    void OnClickVideoAds()
    {
        SoundHelper::Play("button_click");
        RewardAd::ShowVideoAds("ReadyPopup", chance, WHERE::FAIL, [popup = Handle(*this)](bool isWatched) {
            // Without the popup there is no handler to take the booster, so nothing is given. A
            // video that was broken off leaves the offer standing.
            if (!popup || !isWatched) return;
            popup->boosterRootHandler->EarnVideoBoosterItem(popup->offered, WHERE::FAIL);
            popup->OfferVideo(false);
        });
    }

    void OnWillLeave() override
    {
        if (chance) chance->EndProcessWith("");
        chance = nullptr;
    }

    void OnClickPlay()
    {
        // A second tap while the first is still being worked on must not start the level twice.
        if (!starting.IsRunning()) starting = StartRoutine(CoPlay());
    }
    Task<> CoPlay()
    {
        // An empty result leaves the popup open. As the routine has then ended, the play button
        // works again.
        if (const auto result = co_await boosterRootHandler->CoPlay(WHERE::FAIL)) Close(*result);
    }
    // Closing also answers with the handler's result, asked for with `false`, so the caller gets
    // the same kind of answer both ways.
    void OnClickClose() override { CloseByClick(boosterRootHandler->GetResult(false)); }
    void OnClickCurtain() override {}

    Node *goFail = nullptr, *goHeartIcon = nullptr, *btnVideoAds = nullptr, *btnPlay = nullptr;
    Image* freeItem = nullptr;
    LocalizationText* levelNumber = nullptr;
    BoosterRootPartsHandler* boosterRootHandler = nullptr;
    MissionRootPartsHandler* missionRootHandler = nullptr;
    Routine starting;
    int offered = 0;  // The booster that the video brings.
    std::shared_ptr<ChanceInfoLogger> chance;
};
const Registered<FailPopup> registered("FailPopup");

}  // namespace
}  // namespace quillow
