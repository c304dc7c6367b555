/*
 * Runs the wheel from the choice of a spin to the flight of its prize. Turn draws the slot, then
 * settles price, prize and used spin in one GiveRewards call; CoSpin, Reveal and CoClaim
 * afterwards only show that result. Init brings the popup in line with DailySpin and is run on
 * entering, after a claim while spins are left, and when a tap finds that the shown board is out
 * of date. The popup's own step and board describe what is on screen and may differ from DailySpin
 * once midnight has passed. While isAnimation is set, buttons and escape are ignored.
 */
#include "analytics/AnalyticsHelper.h"
#include "analytics/logs/ChanceInfoLogger.h"
#include "engine/draw/CanvasGroup.h"
#include "engine/draw/Particles.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "foundation/CommonFunc.h"
#include "foundation/Item.h"
#include "meta/ItemLog.h"
#include "meta/MessageSystem.h"
#include "meta/RewardAd.h"
#include "meta/Wallet.h"
#include "meta/banners/MainPageBannerHandler.h"
#include "meta/counters/CoinStatus.h"
#include "meta/counters/PlayPopupOverlay.h"
#include "meta/daily/DailySpin.h"
#include "meta/daily/DailySpinIcon.h"
#include "meta/daily/SpinWheel.h"
#include "meta/rewards/GiveRewards.h"
#include "meta/rewards/RewardFlight.h"
#include "ui/BasePopup.h"
#include "ui/localization/LocalizationHelper.h"
#include "ui/localization/LocalizationText.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

// Serves as the registered name of the popup and as the place name for its video ads, so both must
// stay the same string.
constexpr const char* spinPopup = "DailySpinPopup";

// Seconds.
constexpr double restBeforeReveal = 0.2, reveal = 0.2, restAfterReveal = 0.2, claimGrows = 0.2;
constexpr double betweenFlights = 0.4, restAfterFlights = 1;
constexpr double boardChanges = 0.2;
constexpr float dimmed = 0.8f;

// The wheel of the day. A spin pays its prize before it turns; what follows only shows it.
class DailySpinPopup : public NonParamPopup {
    struct Reward {
        Node* holder = nullptr;
        Image* icon = nullptr;
        Label* count = nullptr;
        Particles* effect = nullptr;
        void Describe(Fields& fields)
        {
            fields("holder", holder);
            fields("icon", icon);
            fields("count", count);
            fields("effect", effect);
        }
    };

    void Describe(Fields& fields) override
    {
        fields("imageTitle", imageTitle);
        fields("textTitle", textTitle);
        fields("wheel", wheel);
        fields("imageBoardCurtain", imageBoardCurtain);
        fields("textEnd", textEnd);
        fields("rewards", rewards);
        fields("jackpotCurtain", jackpotCurtain);
        fields("confetti", confetti);
        fields("jackpotTitle", jackpotTitle);
        fields("goCloseButton", goCloseButton);
        fields("goSpinButton", goSpinButton);
        fields("goCoinSpinButton", goCoinSpinButton);
        fields("textCoinSpin", textCoinSpin);
        fields("textCoinSpinPrice", textCoinSpinPrice);
        fields("goRewardAdButton", goRewardAdButton);
        fields("goClaimButton", goClaimButton);
        fields("goOkButton", goOkButton);
        fields("gainEffect", gainEffect);
        OnButton(fields, "OnClickSpin", [this] { Spin(0); });
        OnButton(fields, "OnClickCoinSpin", [this] { CoinSpin(); });
        OnButton(fields, "OnClickRewardAd", [this] { RewardSpin(); });
        OnButton(fields, "OnClickClaim", [this] { StartRoutine(CoClaim()); });
        OnButton(fields, "OnClickEnd", [this] { End(); });
    }
    void OnButton(Fields& fields, const char* name, std::function<void()> act)
    {
        fields.Action(name, [this, act = std::move(act)] {
            // Every button of the wheel popup passes through this wrapper, so a tap during an
            // animation neither sounds nor acts.
            if (isAnimation) return;
            SoundHelper::Play("button_click");
            act();
        });
    }

    void OnWillEnter(const ScreenValue&) override
    {
        // The overlay is asked for before Init, whose ShowCounters works on its instance.
        OverlayManager::Show("PlayPopupOverlay", PlayPopupOverlay::Param());
        Init();
        if (goRewardAdButton->IsActiveSelf())
            chance = std::make_shared<ChanceInfoLogger>(WHERE::DAILY_SPIN, How::ICON_TOUCH);
    }

    void Init()
    {
        (void)DailySpin::IsDailySpin();  // A new day gives a free spin.
        // Read only after IsDailySpin, which may have set the step back to 0 for a new day.
        step = DailySpin::Step();
        const bool isFree = DailySpin::IsFreeSpin();
        imageTitle->SetSprite(isFree ? "ribbon_yellow" : "ribbon_pink_star");
        textTitle->SetText(isFree ? "DailySpin.Daily" : "DailySpin.Coin");
        // The board is copied, so the wheel and the prize lookup in Turn keep using the one that
        // was shown.
        board = DailySpin::GetRewardItemsList();
        wheel->Init(isFree, board);
        imageBoardCurtain->color.a = jackpotCurtain->alpha = 0;
        jackpotTitle->SetLocalScale({0, 0, 1});
        for (const Reward& reward : rewards) reward.holder->SetActive(false);
        textEnd->SetActive(false);
        SetButtons();
        // A video is offered in place of coins for the first coin spin alone, and only if an ad is
        // available.
        const bool hasVideo = step == 1 && RewardAd::IsAdInterstitialReward(spinPopup);
        goCloseButton->SetActive(true);
        goSpinButton->SetActive(isFree);
        goCoinSpinButton->SetActive(!isFree);
        goRewardAdButton->SetActive(hasVideo);
        // The coin button moves 212 to the left to make room for the video button, and stands in
        // the middle without it.
        goCoinSpinButton->Rect()->SetAnchoredPosition(
            {hasVideo ? -besideVideo : 0, goCoinSpinButton->Rect()->AnchoredPosition().y});
        // Counts the coin spins that are left: step 1 shows 5 of 5, and step 5 shows 1 of 5.
        textCoinSpin->SetText("DailySpin.SpinCount",
                              {std::to_string(DailySpin::MaxStep + 1 - step), std::to_string(DailySpin::MaxStep)});
        textCoinSpinPrice->text = std::to_string(DailySpin::GetCoinSpinPrice());
        ShowCounters();
    }
    void SetButtons()
    {
        for (Node* button :
             {goCloseButton, goSpinButton, goCoinSpinButton, goRewardAdButton, goClaimButton, goOkButton})
            button->SetActive(false);
    }
    static void ShowCounters()
    {
        PlayPopupOverlay* counters = PlayPopupOverlay::Instance();
        if (!counters) return;
        counters->SetIsAllStatusOn(true);
        OverlayStatusInfo::ToggleAllStatusInteractable(false);
    }

    // ---- A spin ----
    void CoinSpin()
    {
        const int price = DailySpin::GetCoinSpinPrice();
        // With too few coins the tap ends here and the popup stays as it is.
        if (Wallet::Has(ITEMNAME::COIN, price)) Spin(price);
    }
    void RewardSpin()
    {
        RewardAd::ShowVideoAds(spinPopup, chance, WHERE::DAILY_SPIN, [popup = Handle(*this)](bool isWatched) {
            // The handle covers a popup that closed during the video. This calls Turn rather than
            // Spin, because Spin would answer a change of day with Init and the watched video
            // would earn nothing.
            if (popup && isWatched) popup->Turn(0);
        });
    }
    // The order matters: IsDailySpin may renew the day, and only then does Step() tell the current
    // step. If step 3 is on screen at midnight, the step becomes 0 and the comparison fails.
    bool IsOfToday() const { return DailySpin::IsDailySpin() && DailySpin::Step() == step; }
    // A board that is out of date is drawn again instead of turned, and no coins are taken.
    void Spin(int price) { IsOfToday() ? Turn(price) : Init(); }
    // A spin that was paid for with a video turns the wheel that was shown, also past midnight. The new day keeps its
    // own.
    void Turn(int price)
    {
        const bool isOfToday = IsOfToday();
        // The balance after the price but before the prize. It decides between the poor and rich
        // chances of a free spin and is what the coin counter shows during the spin.
        const int coins = Wallet::GetItemCount(ITEMNAME::COIN) - price;
        const int slot = DailySpin::GetRewardIndex(coins, step);
        rewardItems = board[size_t(slot)];
        RewardFlight::HideCounters();
        // UseDailySpin goes in with price and prize, so they are settled together. For a video
        // spin that ran past midnight nothing is passed, and the new day's free spin stays unused.
        GiveRewards(rewardItems, {.where = WHERE::DAILY_SPIN, .price = price},
                    isOfToday ? DailySpin::UseDailySpin : nullptr);
        // With 1000 coins, a price of 300 and a prize of 600 the wallet already holds 1300, but
        // the counter shows 700 and does not give the prize away.
        if (auto* counters = PlayPopupOverlay::Instance()) counters->coinStatus->UpdateTextUI(coins);
        Log();
        if (price > 0) SoundHelper::Play("useCoin");
        SetButtons();
        StartRoutine(CoSpin(slot));
    }
    void Log() const
    {
        std::string names, counts;
        for (const Item& item : rewardItems) {
            names += (names.empty() ? "" : "/") + item.itemName;
            counts += (counts.empty() ? "" : "/") + std::to_string(item.itemCount);
        }
        // Logged after the grant, so the balance includes the prize. Several items share one
        // field: the jackpot's counts read 300/2/2.
        AnalyticsHelper::LogEvent(WHERE::DAILY_SPIN, {step, 1, Wallet::GetItemCount(ITEMNAME::COIN), names, counts});
    }

    Task<> CoSpin(int slot)
    {
        isAnimation = true;
        // The prizes are placed at scale zero before the wheel turns, so Reveal only has to let
        // them grow.
        SetRewardItems();
        SoundHelper::Play("daily_wheel");
        co_await wheel->Spin(slot);
        co_await Seconds(restBeforeReveal);
        Reveal();
        // Reveal starts its tweens without waiting for them; this pause covers their 0.2 s and the
        // rest that follows.
        co_await Seconds(reveal + restAfterReveal);
        RewardFlight::ShowCounters();
        goClaimButton->SetActive(true);
        goClaimButton->SetLocalScale({0, 0, 1});
        co_await ScaleTo(*goClaimButton, 1, claimGrows).SetEase(Ease::OutBack);
        // Cleared only when the claim button has its full size, so a tap on the growing button is
        // ignored.
        isAnimation = false;
    }
    void Reveal()
    {
        const bool isJackpot = rewardItems.size() > 1;
        SoundHelper::Play(isJackpot ? "jackpot_reward" : "daily_wheel_reward");
        FadeTo(*imageBoardCurtain, dimmed, reveal);
        if (isJackpot) {
            FadeTo(*jackpotCurtain, 1, reveal);
            confetti->Play();
            ScaleTo(*jackpotTitle, 1, reveal).SetEase(Ease::OutBack);
        }
        for (size_t i = 0; i < rewardItems.size(); ++i)
            ScaleTo(*rewards[i].holder, 1, reveal).SetEase(Ease::OutBack).OnComplete([effect = rewards[i].effect] {
                // The effect is captured as a pointer of its own, so the callback does not depend
                // on the loop variable.
                effect->Play();
            });
    }
    void SetRewardItems()
    {
        // The row is chosen by the number of items: one lies in the middle, two side by side,
        // three as a triangle with the first on top. A slot may therefore hold at most three
        // items, and rewards needs as many entries.
        static constexpr Vector2 places[][3] = {{{0, 0}}, {{-150, 0}, {150, 0}}, {{0, 150}, {-300, 0}, {300, 0}}};
        for (size_t i = 0; i < rewardItems.size(); ++i) {
            const Reward& reward = rewards[i];
            const Item& item = rewardItems[i];
            reward.holder->SetActive(true);
            reward.holder->SetLocalScale({0, 0, 1});
            reward.holder->Rect()->SetAnchoredPosition(places[rewardItems.size() - 1][i]);
            reward.icon->SetSprite(SpinWheel::GetSpriteName(item));
            reward.count->text = CommonFunc::GetItemText(item);
        }
    }

    // ---- Its prize ----
    Task<> CoClaim()
    {
        isAnimation = true;
        wheel->StopLights();
        const RewardFlight flight{*goClaimButton, *gainEffect};
        for (size_t i = 0; i < rewardItems.size(); ++i) {
            flight.Fly(*rewards[i].holder, rewardItems[i]);
            co_await Seconds(betweenFlights);
        }
        // The delay of 0.8 s plus the fade of 0.2 s ends together with the wait of one second
        // below.
        FadeTo(*jackpotCurtain, 0, reveal).SetDelay(restAfterFlights - reveal);
        ScaleTo(*jackpotTitle, 0, reveal).SetEase(Ease::InBack).SetDelay(restAfterFlights - reveal);
        co_await Seconds(restAfterFlights);
        // Kept because ShowNextBoard runs Init, which overwrites step.
        const int before = step;
        if (DailySpin::IsEnd())
            ShowEnd();
        else
            ShowNextBoard();
        // The wheel bounces only when the kind of board changes, as from the free spin to the
        // first coin spin. From step 2 to 3 the board stays, and ShowEnd leaves step untouched.
        if ((before == 0) != (step == 0)) {
            wheel->GetNode().SetLocalScale({0.8f, 0.8f, 1});
            co_await ScaleTo(wheel->GetNode(), 1, boardChanges).SetEase(Ease::OutCubic);
        }
        isAnimation = false;
    }
    // Out of the dark in which the prize lay.
    void ShowNextBoard()
    {
        Init();
        // Init has just cleared the curtain, so it is darkened again afterwards to give the fade
        // something to start from.
        imageBoardCurtain->color.a = dimmed;
        FadeTo(*imageBoardCurtain, 0, boardChanges);
    }
    void ShowEnd()
    {
        SetButtons();
        jackpotCurtain->alpha = 0;
        jackpotTitle->SetLocalScale({0, 0, 1});
        imageBoardCurtain->color.a = dimmed;
        for (Node* shown : {textEnd, goCloseButton, goOkButton}) shown->SetActive(true);
        ShowCounters();
    }

    // ---- The way out ----
    void End()
    {
        // The second value is 0 on leaving and 1 for a spin, which tells the two kinds of event
        // apart.
        AnalyticsHelper::LogEvent(WHERE::DAILY_SPIN, {DailySpin::Step(), 0, Wallet::GetItemCount(ITEMNAME::COIN)});
        Close();
    }
    void OnEscape() override
    {
        // Between the spin and the claim the close button is hidden, so escape cannot skip the
        // claim either.
        if (!isAnimation && goCloseButton->IsActiveSelf()) End();
    }
    void OnClickCurtain() override {}
    void OnDidLeave() override
    {
        PlayPopupOverlay::CloseWhenPopupDidLeave(PlayPopupOverlay::OtherPopups::Ignore);
        // The logger exists only if the video button was offered on entering.
        if (chance) chance->EndProcessWith("");
        MainPageBannerHandler::CheckToSetActive<DailySpinIcon>();
    }

    static constexpr float besideVideo = 212;

    Image* imageTitle = nullptr;
    LocalizationText* textTitle = nullptr;
    SpinWheel* wheel = nullptr;
    Image* imageBoardCurtain = nullptr;
    CanvasGroup* jackpotCurtain = nullptr;
    Particles* confetti = nullptr;
    Node *textEnd = nullptr, *jackpotTitle = nullptr;
    std::vector<Reward> rewards;
    Node *goCloseButton = nullptr, *goSpinButton = nullptr, *goCoinSpinButton = nullptr, *goRewardAdButton = nullptr,
         *goClaimButton = nullptr, *goOkButton = nullptr;
    LocalizationText* textCoinSpin = nullptr;
    Label* textCoinSpinPrice = nullptr;
    Particles* gainEffect = nullptr;

    int step = 0;                                             // Of the board that is shown.
    std::array<DailySpin::Slot, DailySpin::ItemCount> board;  // That the wheel shows.
    DailySpin::Slot rewardItems;
    std::shared_ptr<ChanceInfoLogger> chance;
    bool isAnimation = false;
};
const Registered<DailySpinPopup> registered(spinPopup);

// Tells once that there is a wheel, and whether the player wants to see it.
class DailySpinUnlockPopup : public NonParamPopup {
    void Describe(Fields& fields) override
    {
        // The answer goes to the onClose callback given in DailySpin::Start: true queues the wheel
        // popup, while false from the close button or escape leaves it at that.
        fields.Action("OnClickOk", [this] { CloseByClick(true); });
    }
    void OnWillEnter(const ScreenValue&) override { SoundHelper::Play("unlock_popup"); }
    void OnClickClose() override { CloseByClick(false); }
    void OnEscape() override { Close(false); }
};
const Registered<DailySpinUnlockPopup> spinUnlock("DailySpinUnlockPopup");

}  // namespace
}  // namespace quillow
