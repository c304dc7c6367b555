/*
 * Runs the celebration after a cleared level as one long coroutine, started when the popup enters.
 * It plays the new stars, then the gains for the daily mission and the piggy bank, moves the
 * episode's progress bar, and opens the chest and bundle popups one after another, waiting for
 * each. Until that coroutine ends, `isAnimation` blocks both ways out; its end brings in the
 * buttons. The request for a rating starts last and is not waited for.
 */
#include "play_page/ClearPopup.h"

#include "engine/draw/CanvasGroup.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Sequence.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "engine/ui/ValueTweens.h"
#include "foundation/LevelData.h"
#include "meta/PlannerBuild.h"
#include "meta/banners/EventIcon.h"
#include "meta/daily/DailyMission.h"
#include "meta/offers/BeginnersBundle.h"
#include "meta/offers/LuckyBundle.h"
#include "meta/offers/OfferPopups.h"
#include "meta/offers/PiggyBank.h"
#include "meta/prompts/FreeBoosterPopup.h"
#include "meta/prompts/HavingFunPopup.h"
#include "meta/rewards/RewardChestPopup.h"
#include "play_page/MissionRootPartsHandler.h"
#include "ui/BasePopup.h"
#include "ui/PopupManager.h"
#include "ui/localization/LocalizationText.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

using From = BundlePopup::From;

constexpr double barSeconds = 0.4, buttonSeconds = 0.3, iconFadeSeconds = 0.2;

// At most one bundle is offered for a clear, and the lucky one goes first. A popup that closes
// without an answer counts as not bought.
Task<> CoOfferBundle()
{
    if (LuckyBundle::IsShowPopup())
        LuckyBundle::SetResult((co_await PopupManager::ShowWhenFree("LuckyBundlePopup", From::ByClear)).Or(false));
    else if (BeginnersBundle::IsShowPopup())
        BeginnersBundle::SetResult(
            (co_await PopupManager::ShowWhenFree("BeginnersBundlePopup", From::ByClear)).Or(false));
}

// The popup is marked as shown before it opens, so the mark does not depend on the player's
// answer. No answer is handled like `CLOSE`.
Task<> CoAskForRating()
{
    if (!HavingFunPopup::IsShowingCondition()) co_return;
    HavingFunPopup::SetHasOpenPopupShown();
    const ScreenValue answer = co_await PopupManager::ShowWhenFree("HavingFunPopup");
    co_await HavingFunPopup::ShowNextPopupAsType(answer.Or(HavingFunPopup::RateType::CLOSE));
}

class ClearPopupHandler : public BasePopup<ClearPopup::Param> {
    void Describe(Fields& fields) override
    {
        fields("levelNumber", levelNumber);
        fields("star", star);
        fields("missionRootHandler", missionRootHandler);
        fields("episode", episode);
        fields("sliderGauge", sliderGauge);
        fields("txtLevelProgress", txtLevelProgress);
        fields("goCloseButton", goCloseButton);
        fields("goNextButton", goNextButton);
        fields("piggyBankIcon", piggyBankIcon);
        fields("dailyMissionIcon", dailyMissionIcon);
        fields.Action("OnClickNext", [this] {
            if (!isAnimation) CloseByClick("next");
        });
        fields.Action("OnStarLands", [this] { OnStarLands(); });
    }

    void OnWillEnter(const ScreenValue& given) override
    {
        BasePopup::OnWillEnter(given);
        SoundHelper::Play("clear");
        const LevelData& level = *param.level;
        // Stages count from 0, so stage 0 is shown as level 1. The episode below is counted the
        // same way.
        levelNumber->SetText("Common.Level", {std::to_string(level.stage + 1)});
        episode->SetText("Common.Episode", {std::to_string(PlannerBuild::GetPackageIndex(level.stage) + 1)});
        // The animator's state is picked by name: two earlier stars give "ready2", none gives
        // plain "ready".
        star->Play(param.prevStarCount > 0 ? "ready" + std::to_string(param.prevStarCount) : "ready");
        missionRootHandler->SetMissionBy(level, std::vector<int>(level.missionInfo.size()));  // Nothing is left.
        // The buttons come back in `ShowButtons`, an icon in `CoGain` if it has something to show.
        for (Node* hidden : {goCloseButton, goNextButton, &piggyBankIcon->GetNode(), &dailyMissionIcon->GetNode()})
            hidden->SetActive(false);
        StartRoutine(CoClearAnimation());
    }

    // However it ends, the player can go on.
    Task<> CoClearAnimation()
    {
        // The destructor runs on a normal end, on an exception and when the coroutine is destroyed
        // early, so the buttons do not depend on the last line being reached. The handle is tested
        // because the popup itself may be gone by then.
        struct End {
            ~End()
            {
                if (popup) popup->ShowButtons();
            }
            Handle<ClearPopupHandler> popup;
        };
        const End end{*this};
        const int stage = param.level->stage, levelCount = PlannerBuild::GetLevelCount(stage);
        // The place within the episode, from 1. With 10 levels in it, stage 12 gives 12 % 10 + 1 =
        // 3.
        const int count = stage % levelCount + 1;
        // After a first clear the bar starts one level short, at "2 / 10" in that example, and
        // grows to "3 / 10" below. A replay starts at its final value, as it adds no progress.
        UpdateProgressText(param.isAlreadyClear ? count : count - 1, levelCount);
        co_await Seconds(0.5);
        if (param.addStarCount > 0) {
            // The state's name holds both numbers: one earlier star and two new ones play "12",
            // none before and three new ones play "3". A play that was no better skips this and
            // its wait.
            star->Play(std::to_string(param.prevStarCount * 10 + param.addStarCount));
            co_await Seconds(1);
        }
        co_await CoShowGains();
        if (!param.isAlreadyClear) {
            // The text jumps to the new count at once, while the bar takes its time to follow.
            txtLevelProgress->text = ProgressText(count, levelCount);
            co_await SlideTo(*sliderGauge, float(count) / float(levelCount), barSeconds).SetEase(Ease::OutCubic);
        }
        UpdateProgressText(count, levelCount);
        if (PlannerBuild::OpenPackageReward(stage)) {
            co_await NextFrame();
            co_await PopupManager::ShowWhenFree("RewardChestPopup", RewardChestPopup::Param{stage});
        }
        co_await CoOfferBundle();
        // Started, not awaited: the buttons need not wait until the player has answered.
        StartRoutine(CoAskForRating());
    }

    // What the play has brought for the daily mission and the piggy bank.
    Task<> CoShowGains()
    {
        if (DailyMission::IsShowUnlockPopup()) co_await PopupManager::ShowWhenFree("DailyMissionPopup");
        const bool hasNewStars = param.addStarCount > 0;
        // Both questions are settled before the first wait, so the piggy bank's popup that may
        // open in between cannot change which icons play.
        const bool hasMission = dailyMissionIcon->NeedToAnimation(hasNewStars);
        const bool hasCoins = piggyBankIcon->NeedToAnimation(hasNewStars);
        if (hasMission) co_await CoGain(dailyMissionIcon);
        if (PiggyBank::State() == PiggyBank::STATE::OPENED)
            co_await PopupManager::ShowWhenFree("PiggyBankPopup", PiggyBankPopup::Param{From::ByClear, true});
        if (hasCoins) co_await CoGain(piggyBankIcon);
        // Without a gain there is no icon to look at, and the piggy bank's offer below is skipped
        // too.
        if (!hasMission && !hasCoins) co_return;
        co_await Seconds(param.isAlreadyClear ? 1.5 : 1);
        // A bank that can be bought goes before a full one. The matching call is made before the
        // popup opens, so it does not hang on the answer.
        const bool canTake = PiggyBank::IsShowCanPurchasedPopup();
        if (canTake || PiggyBank::IsShowFullPopup()) {
            canTake ? PiggyBank::ShowCanPurchasedPopup() : PiggyBank::ShowFullPopup();
            co_await PopupManager::ShowWhenFree("PiggyBankPopup", PiggyBankPopup::Param{From::ByClear, false});
        }
        // Nobody waits for the fades, so the progress bar can start while the icons vanish.
        for (const EventIcon* icon : {dailyMissionIcon, piggyBankIcon}) Fade(*icon, 0);
    }
    // The icon must have a `CanvasGroup`, as the result of the search is used untested.
    static void Fade(const EventIcon& icon, float alpha)
    {
        FadeTo(*icon.GetNode().Find<CanvasGroup>(), alpha, iconFadeSeconds);
    }
    // The fade and the gain run together; the second of waiting is what holds back the next step.
    static Task<> CoGain(EventIcon* icon)
    {
        icon->GetNode().SetActive(true);
        Fade(*icon, 1);
        icon->GainAnimation();
        co_await Seconds(1);
    }

    // It is heavy.
    void OnStarLands()
    {
        SoundHelper::Play("play_star_arrive");
        Node& card = *star->GetNode().Parent();
        // Another star may land while the card still moves. The old bounce is brought to its end
        // first, so two of them do not pull at the scale together; `SetTarget` below ties the new
        // one to the card for that purpose.
        Tweens::Complete(card);
        Sequence()
            .Append(ScaleTo(card, 0.985f, 0.05).SetEase(Ease::OutQuad))
            .Append(ScaleTo(card, 1, 0.15).SetEase(Ease::OutBack))
            .SetTarget(card);
    }

    static std::string ProgressText(int count, int max) { return std::to_string(count) + " / " + std::to_string(max); }
    // Sets bar and text at once, without a tween. `max` must not be 0, and the casts keep 3 / 10
    // from becoming 0.
    void UpdateProgressText(int count, int max)
    {
        sliderGauge->SetValue(float(count) / float(max));
        txtLevelProgress->text = ProgressText(count, max);
    }

    void ShowButtons()
    {
        isAnimation = false;
        for (Node* button : {goNextButton, goCloseButton}) {
            button->SetActive(true);
            // The scale starts from nothing so that the buttons pop up; z stays 1.
            button->SetLocalScale({0, 0, 1});
            ScaleTo(*button, 1, buttonSeconds).SetEase(Ease::OutBack);
        }
    }

    // Closes without an answer, which the caller takes as going home.
    void OnClickClose() override
    {
        if (!isAnimation) Close();
    }
    void OnClickCurtain() override {}
    // `FailPopup` sets this mark after a lost try; a clear takes it back, whichever way the player
    // leaves.
    void OnWillLeave() override { FreeBoosterPopup::SetFirstFailOnToday(false); }

    LocalizationText *levelNumber = nullptr, *episode = nullptr;
    Animator* star = nullptr;
    MissionRootPartsHandler* missionRootHandler = nullptr;
    Slider* sliderGauge = nullptr;
    Label* txtLevelProgress = nullptr;
    Node *goCloseButton = nullptr, *goNextButton = nullptr;
    EventIcon *piggyBankIcon = nullptr, *dailyMissionIcon = nullptr;

    bool isAnimation = true;  // Until all was shown.
};

const Registered<ClearPopupHandler> registered("ClearPopup");

}  // namespace
}  // namespace quillow
