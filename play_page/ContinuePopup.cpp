/*
 * Offers a player without moves a way to go on, and answers how he chose. On entry the number of
 * earlier retries and the one free continue decide which buttons, boosters and card height are
 * shown; a video or the coins then close the popup with their type. Closing is made slower: first
 * the losses are shown, then perhaps a last offer. Shop and bundle popups open above this one, so
 * their callbacks hold a handle and come back to it only if it still exists.
 */
#include "play_page/ContinuePopup.h"

#include <algorithm>

#include "analytics/CustomAnalyticsHelper.h"
#include "analytics/logs/ChanceInfoLogger.h"
#include "engine/draw/CanvasGroup.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Node.h"
#include "engine/ui/Label.h"
#include "foundation/CommonFunc.h"
#include "foundation/Item.h"
#include "foundation/Prefs.h"
#include "meta/ItemLog.h"
#include "meta/RewardAd.h"
#include "meta/Wallet.h"
#include "meta/counters/PlayPopupOverlay.h"
#include "meta/offers/DontGiveUp.h"
#include "meta/offers/LuckyBundle.h"
#include "meta/offers/OfferPopups.h"
#include "meta/rewards/GiveRewards.h"
#include "play_page/ClearInfoLogHelper.h"
#include "play_page/LevelLoss.h"
#include "play_page/MissionRootPartsHandler.h"
#include "ui/BasePopup.h"
#include "ui/PopupManager.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

constexpr const char* popupName = "ContinuePopup";
// Its presence counts, not its text: once anything is saved, the free continue is used up.
const StringPref firstContinue("firstContinue");
// Runs for a day from each payment in `Pay`; until it is over `IsShowVideo` says no.
const TimePref nextVideoTime("CONTINUE.NEXT_VIDEO_TIME", std::chrono::days(1));

constexpr int loggedRetries = 3;
constexpr int videoWorth = 60;  // Coins, as the log counts it.

constexpr float plainHeight = 690, videoHeight = 885, boosterHeight = 780;  // Of the card.
constexpr float lowerButtonY = 242, upperButtonY = 448;                     // From its lower edge.
constexpr double penaltySeconds = 0.3;
constexpr float bannerStart = -1500;
constexpr double bannerSeconds = 0.2;

// Who has paid is not offered one for a day.
bool IsShowVideo()
{
    return nextVideoTime.Left() <= TimeSpan::zero() && RewardAd::IsAdInterstitialReward(popupName);
}

void LogOnce(const std::string& name)
{
    CustomAnalyticsHelper::FirebaseLogEvent(name, CustomAnalyticsHelper::Prefix::No);
    CustomAnalyticsHelper::AppsFlyerLogEvent(name, CustomAnalyticsHelper::Prefix::No);
}

void ShowCounters()
{
    OverlayManager::Show("PlayPopupOverlay", PlayPopupOverlay::Param());
}

class ContinuePopupHandler : public BasePopup<ContinuePopup::Param> {
    void Describe(Fields& fields) override
    {
        fields("bg", bg);
        fields("badge", badge);
        fields("missionRoot", missionRoot);
        fields("missionRootHandler", missionRootHandler);
        fields("penalty", penalty);
        fields("loss", loss);
        fields("btnContinue", btnContinue);
        fields("price", price);
        fields("btnFree", btnFree);
        fields("btnVideoAds", btnVideoAds);
        fields("boosters", boosters);
        fields("goLuckyBundle", goLuckyBundle);
        fields("textLuckyBundleTime", textLuckyBundleTime);
        fields.Action("OnClickOK", [this] { OnClickOK(); });
        fields.Action("OnClickVideoAds", [this] { OnClickVideoAds(); });
        fields.Action("OnClickLuckyBundle", [this] { OnClickLuckyBundle(); });
    }

    void OnWillEnter(const ScreenValue& given) override
    {
        BasePopup::OnWillEnter(given);
        // The price list has five entries, so a seventh retry uses index 4 and costs 4900 like the
        // fifth. From here on this clamped copy is the index, not the number in `param`.
        retryCount = std::clamp(param.retryCount, 0, int(std::size(ContinuePopup::retryCoin)) - 1);
        ShowCounters();
        missionRootHandler->SetMissionBy(*param.level, param.missionsLeft);
        penalty->GetNode().SetActive(false);
        SoundHelper::Play("outofmoves");
        // Read before it is saved, since the next line changes the answer. The free offer is spent
        // by being shown, whether or not the player takes it.
        isValidFree = !firstContinue.IsSet();
        if (isValidFree) firstContinue.Save("false");
        ShowOffers();
        CheckBundles();
    }

    // Entry 0 stands for the free continue, so the first paid one is entry 1. With `retryCount` at
    // its limit of 4 this reads entry 5, which the list must have.
    const char* Where() const { return WHERE::CONTINUE[retryCount + 1]; }

    void ShowOffers()
    {
        // Video and boosters exclude each other, as one needs retry 0 and the other a later one. A
        // free continue rules out both, which leaves the plain card.
        const bool hasVideo = retryCount == 0 && !isValidFree && IsShowVideo();
        const bool hasBoosters = retryCount > 0 && !isValidFree;
        badge->SetActive(retryCount == 0);
        btnFree->SetActive(isValidFree);
        btnContinue->SetActive(!isValidFree);
        btnVideoAds->SetActive(hasVideo);
        price->text = std::to_string(ContinuePopup::retryCoin[retryCount]);
        // With a video on offer the coin button moves up from 242 to 448, and the card grows from
        // 690 to 885 to hold both.
        btnContinue->Rect()->SetAnchoredPosition({0, hasVideo ? upperButtonY : lowerButtonY});
        const float height = hasVideo ? videoHeight : hasBoosters ? boosterHeight : plainHeight;
        bg->Rect()->SetSizeDelta({bg->Rect()->SizeDelta().x, height});
        // Retry 1 shows the first entry, retry 2 the second. A retry past the end of the list
        // shows none.
        for (int i = 0; i < int(boosters.size()); ++i)
            boosters[size_t(i)]->SetActive(hasBoosters && retryCount == i + 1);
        // The log exists only if a video was offered, so null later means that there is nothing to
        // end.
        if (hasVideo) chance = std::make_shared<ChanceInfoLogger>(Where(), How::EVENT_EXPOSURE);
    }

    // It slides in below the card.
    void CheckBundles()
    {
        goLuckyBundle->SetActive(LuckyBundle::IsShowBanner());
        if (!goLuckyBundle->IsActive()) return;
        // The offer can run out while the popup is open; the callback then takes the banner away.
        StartRoutine(CommonFunc::CoTimer(LuckyBundle::GetLeftTime, textLuckyBundleTime,
                                         [this] { goLuckyBundle->SetActive(false); }));
        // The resting place is read before the banner is moved off to its start, or the tween
        // would have nowhere to return to.
        const Vector2 rest = goLuckyBundle->Rect()->AnchoredPosition();
        goLuckyBundle->Rect()->SetAnchoredPosition({rest.x, bannerStart});
        AnchoredMoveTo(*goLuckyBundle, Axes::Y, rest.y, bannerSeconds).SetEase(Ease::OutCubic);
    }
    void OnClickLuckyBundle()
    {
        SoundHelper::Play("button_click");
        // The time may have run out between showing the banner and the tap.
        if (!LuckyBundle::IsShowBanner()) return goLuckyBundle->SetActive(false);
        PopupManager::Show("LuckyBundlePopup", BundlePopup::From::ByClear,
                           [popup = Handle(*this)](const ScreenValue& answer) {
                               // The result is stored even if this popup has been closed
                               // meanwhile; just the return needs it alive.
                               LuckyBundle::SetResult(answer.Or(false));
                               if (popup) popup->ComeBack();
                           });
    }
    // Another popup has lain above this one.
    void ComeBack()
    {
        ShowCounters();
        goLuckyBundle->SetActive(LuckyBundle::IsShowBanner());
    }

    void OnClickOK()
    {
        SoundHelper::Play("button_click");
        // The free way logs a price of 0 and skips `Pay`, so it does not start the day without
        // videos.
        if (isValidFree) {
            CoinwickLogger::InventoryLog(CoinwickStatus::USE, WHERE::CONTINUE[0], "free", 0);
            return Close(ContinueType::Free);
        }
        // Coming back from the shop does not buy anything by itself: the popup stays open and the
        // player has to tap again.
        if (!Wallet::Has(ITEMNAME::COIN, ContinuePopup::retryCoin[retryCount]))
            return PopupManager::Show("ShopPopup", {}, [popup = Handle(*this)](const ScreenValue&) {
                if (popup) popup->ComeBack();
            });
        Pay();
        Close(ContinueType::Coin);
    }
    // Needs the check of the coins in `OnClickOK` first. The first retry charges 900, is logged
    // under entry 1 and reported as "continue1". Nothing is given here, so the reward list is
    // empty.
    void Pay() const
    {
        const int coins = ContinuePopup::retryCoin[retryCount];
        nextVideoTime.Set();
        GiveRewards({}, {.where = Where(), .inWallet = "continue", .price = coins});
        SoundHelper::Play("useCoin");
        // Retries 0, 1 and 2 get an event of their own, later ones do not.
        if (retryCount < loggedRetries) LogOnce(std::string(Where()) + "_coin");
        ClearInfoLogHelper::AddUsedItem(Where());
        FirebaseEvent::EventSpend(ITEMNAME::COIN, coins, "continue" + std::to_string(retryCount + 1));
    }

    void OnClickVideoAds()
    {
        SoundHelper::Play("button_click");
        const Handle<ContinuePopupHandler> popup = *this;
        // A video that was broken off changes nothing. One watched to the end is logged even if
        // the popup is gone, and closes it if it is still there. Entry 1 is right here because
        // videos are offered at retry 0 alone.
        RewardAd::ShowVideoAds(popupName, chance, WHERE::CONTINUE[0], [popup](bool isWatched) {
            if (!isWatched) return;
            ClearInfoLogHelper::AddUsedItem(WHERE::CONTINUE[1]);
            AdExchangeLog(WHERE::CONTINUE[1], ITEMNAME::COIN, videoWorth, ITEMNAME::COIN, videoWorth);
            LogOnce(std::string(WHERE::CONTINUE[1]) + "_reward");
            if (popup) popup->Close(ContinueType::Video);
        });
    }

    // The first time, the player learns what is lost.
    void OnClickClose() override
    {
        // During the fade of 0.3 seconds further taps are dropped. After it the active penalty
        // tells the next tap that the losses were seen, and it goes on to the last offer or to
        // `Cancel`.
        if (penalty->GetNode().IsActive() && penalty->alpha < 1) return;  // A double tap has not read it yet.
        SoundHelper::Play("button_click");
        if (!penalty->GetNode().IsActive() && LevelLoss::IsAny()) return ShowPenalty();
        if (!DontGiveUp::IsDontGiveUp()) return Close(ContinueType::Cancel);
        const DontGiveUpPopup::Param offer{BundlePopup::From::ByClear, DontGiveUpPopup::TypeOf(DontGiveUp::Step())};
        PopupManager::Show("DontGiveUpPopup", offer, [popup = Handle(*this)](const ScreenValue& answer) {
            DontGiveUp::SetResult(answer.Or(false));
            // Turning down the last offer does not close this popup; the player is back at the
            // choice.
            if (popup) popup->ComeBack();
        });
    }
    void ShowPenalty()
    {
        // Switched on before the fade, as `OnClickClose` takes the active node as the sign that
        // the penalty is showing. The missions fade out at the same pace beneath it.
        penalty->GetNode().SetActive(true);
        loss->Show();
        penalty->alpha = 0;
        FadeTo(*penalty, 1, penaltySeconds).SetEase(Ease::Linear);
        FadeTo(*missionRoot, 0, penaltySeconds).SetEase(Ease::Linear);
    }
    void OnClickCurtain() override {}  // A slip of the finger must not cost the level.
    void OnEscape() override { Close(ContinueType::Cancel); }

    void OnWillLeave() override
    {
        // Ends the log of the offered video when the popup leaves. `RewardAd` was given the same
        // shared pointer, so letting go of it here is not bound to destroy it.
        if (chance) chance->EndProcessWith("");
        chance = nullptr;
    }

    Node* bg = nullptr;
    Node* badge = nullptr;  // The baker says what he offers. Later the boosters speak for themselves.
    CanvasGroup* missionRoot = nullptr;
    MissionRootPartsHandler* missionRootHandler = nullptr;
    CanvasGroup* penalty = nullptr;  // In its place.
    LevelLoss* loss = nullptr;
    Node *btnContinue = nullptr, *btnFree = nullptr, *btnVideoAds = nullptr;
    Label* price = nullptr;
    std::vector<Node*> boosters;  // That come with the moves, by the number of the retry.
    Node* goLuckyBundle = nullptr;
    Label* textLuckyBundleTime = nullptr;

    int retryCount = 0;
    bool isValidFree = false;
    std::shared_ptr<ChanceInfoLogger> chance;  // Since a video was offered.
};

const Registered<ContinuePopupHandler> registered(popupName);

}  // namespace

}  // namespace quillow
