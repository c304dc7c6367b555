/*
 * Runs the popup that fills up lives for coins, a post or a watched video. On entering it borrows
 * the counters of the overlay, lays out the offers and starts a refresh that repeats each second.
 * A successful offer holds the lives counter still, makes the exchange and then plays the reward,
 * after which the popup closes. Leaving gives the counters back as they were found.
 */
#include "meta/HeartStorePopup.h"

#include "analytics/logs/ChanceInfoLogger.h"
#include "engine/scene/Node.h"
#include "engine/ui/Label.h"
#include "foundation/Define.h"
#include "foundation/Item.h"
#include "meta/CoinPrice.h"
#include "meta/HeartSystem.h"
#include "meta/ItemLog.h"
#include "meta/MessageSystem.h"
#include "meta/RewardAd.h"
#include "meta/Wallet.h"
#include "meta/counters/CoinStatus.h"
#include "meta/counters/HeartStatus.h"
#include "meta/counters/PlayPopupOverlay.h"
#include "meta/gifts/PostSystem.h"
#include "meta/rewards/GiveRewards.h"
#include "meta/rewards/RewardAnimPopup.h"
#include "ui/BasePopup.h"
#include "ui/PopupManager.h"
#include "ui/localization/LocalizationText.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

// Also the name under which the video offer is asked for and shown.
constexpr const char* popupName = "HeartStorePopup";
constexpr const char* soldItem = ITEMNAME::HEART;
constexpr float heightWithOffers[] = {430, 660, 855};  // Of the card, by their number.

class HeartStorePopupHandler : public BasePopup<HeartStorePopup::Param> {
    void Describe(Fields& fields) override
    {
        fields("bg", bg);
        fields("btnBuy", btnBuy);
        fields("btnFree", btnFree);
        fields("btnInbox", btnInbox);
        fields("infinityIcon", infinityIcon);
        fields("Desc", desc);
        fields("heartCount", heartCount);
        fields("heartTime", heartTime);
        fields("needHeartCount", needHeartCount);
        fields("priceText", priceText);
        fields.Action("OnClickItem", [this] { OnClickItem(); });
        fields.Action("OnClickFree", [this] { OnClickFree(); });
        fields.Action("OnClickInbox", [this] { OnClickInbox(); });
        fields.Action("OnClickUseInbox", [] {  // For a layout with a way there.
            SoundHelper::Play("button_click");
            PopupManager::Show("InboxPopup");
        });
    }

    void OnWillEnter(const ScreenValue& given) override
    {
        BasePopup::OnWillEnter(given);
        BorrowCounters();
        ShowOffers();
        StartRoutine(CoRefresh());
    }

    void BorrowCounters()
    {
        // Read before the overlay is shown, since afterwards there is no telling whether it had
        // been there already.
        hadCounters = PlayPopupOverlay::Instance();
        OverlayManager::Show("PlayPopupOverlay", PlayPopupOverlay::Param());
        // Without an overlay the handles stay empty; later uses of them check for that.
        if (!PlayPopupOverlay::Instance()) return;
        hearts = PlayPopupOverlay::Instance()->heartStatus;
        closedStore = hearts->CloseStore();
        hearts->SetIsLinkedOnWalletCallbackFromNow(false);
        coins = PlayPopupOverlay::Instance()->coinStatus->GetNode();  // The popup below may have hidden them.
        // Remembered before the coins are switched on, so that leaving can restore it.
        wereCoinsShown = coins->IsActiveSelf();
        coins->SetActive(true);
    }
    // Their counter keeps its number until a reward arrives there.
    void HoldLives() const
    {
        if (hearts) hearts->IsDelayCountOnEnable = true;
    }

    // Unlimited lives count as nothing missing, which takes all offers away.
    static int MissingLives() { return HeartSystem::IsInfinityHeart() ? 0 : HeartSystem::LeftHeartSpace(); }
    // Lays out the card for the present number of lives. With 2 of 5 lives, 3 are missing, the
    // button says "+3" and the price is 3 * 180 = 540. At most one free offer stands beside the
    // sale, and a post goes before a video.
    void ShowOffers()
    {
        missing = MissingLives();
        const bool needsLives = missing > 0;
        // A post is offered only to a player with no lives left, and only if the caller did not
        // ask for the video kind.
        const bool hasPost = needsLives && param.HeartType == HeartStorePopup::FREE_HEART_TYPE::INBOX &&
                             HeartSystem::IsHeartCountEmpty() && !PostSystem::Posts().empty();
        const bool hasVideo = needsLives && !hasPost && RewardAd::IsAdInterstitialReward(popupName);
        btnBuy->SetActive(needsLives);
        btnInbox->SetActive(hasPost);
        btnFree->SetActive(hasVideo);
        // Runs again whenever the number of missing lives changes; the check keeps one record of
        // the exposure for the whole visit.
        if (hasVideo && !chance) chance = std::make_shared<ChanceInfoLogger>(WHERE::LIFE, How::EVENT_EXPOSURE);
        // Gives 0, 1 or 2, which is also the index into the three heights. Another offer beside
        // these needs another height.
        const int offers = int(needsLives) + int(hasPost || hasVideo);
        bg->Rect()->SetSizeDelta({bg->Rect()->SizeDelta().x, heightWithOffers[offers]});
        needHeartCount->text = "+" + std::to_string(missing);
        priceText->Show(missing * HeartStorePopup::HEART_PRICE);
    }

    Task<> CoRefresh()
    {
        while (true) {
            Refresh();
            co_await Seconds(1);
        }
    }
    void Refresh()
    {
        // A life that refills while the popup is open changes the offer: from 3 missing to 2, the
        // price falls from 540 to 360. Once something is sold the layout stays, although the new
        // lives change the count.
        if (missing != MissingLives() && !isSold) ShowOffers();
        const bool isInfinity = HeartSystem::IsInfinityHeart();
        infinityIcon->SetActive(isInfinity);
        heartCount->GetNode().SetActive(!isInfinity);
        heartCount->text = HeartSystem::GetHeartCount();
        heartTime->text = HeartSystem::GetHeartTime();
        desc->SetText(isInfinity ? "HeartStorePopup.Unlimited" : "HeartStorePopup.NextLife");
    }

    void OnClickItem()
    {
        SoundHelper::Play("button_click");
        // Counted afresh, because the layout may be up to a second old and a life may have come in
        // since. Price and reward both follow from this number.
        const int gained = HeartSystem::LeftHeartSpace();
        if (gained < 1) return MessageSystem::ShowMessage(MessageSystem::MessageType::LivesAreFull);
        const int price = gained * HeartStorePopup::HEART_PRICE;
        if (!Wallet::Has(ITEMNAME::COIN, price)) return;
        // Has to come before the sale; otherwise the counter could show the new lives before they
        // have flown there.
        HoldLives();
        SellItem({soldItem, gained}, {.where = WHERE::LIFE, .inWallet = "heart_store.buy", .price = price});
        if (Define::IsDeploy()) LogBoughtItem(soldItem);
        SoundHelper::Play("useCoin");
        ShowReward(gained);
    }
    void OnClickInbox()
    {
        SoundHelper::Play("button_click");
        // The list may have emptied since the button was laid out.
        if (PostSystem::Posts().empty()) return;
        HoldLives();
        PostSystem::RemovePost(PostSystem::Posts().front());
        ShowReward(1);
    }
    void OnClickFree()
    {
        SoundHelper::Play("button_click");
        // The popup may be gone when the video ends. The handle then tests false, and the life is
        // still given, only without the animation.
        const Handle<HeartStorePopupHandler> store = *this;
        RewardAd::ShowVideoAds(popupName, chance, WHERE::LIFE, [store](bool isWatched) {
            // A video that was broken off gives nothing and leaves the offers open.
            if (!isWatched) return;
            if (store) store->HoldLives();
            GiveRewards({{soldItem, 1}}, {.where = WHERE::LIFE,
                                          .inWallet = "heart_store.rewardad",
                                          .status = CoinwickStatus::EARN_AD,
                                          .placement = "ap_reward_ad",
                                          .source = "ad_reward"});
            if (store) store->ShowReward(1);
        });
    }
    void ShowReward(int count)
    {
        // Set before the routine starts, so that no refresh lays out new offers during the wait
        // and the animation.
        isSold = true;
        StartRoutine(CoShowReward(count));
    }
    // The store closes with it.
    Task<> CoShowReward(int count)
    {
        // Closing waits for this. The lives counter is handed over as the target, and may be null
        // if there was no overlay.
        co_await PopupManager::ShowWhenFree("RewardAnimPopup", RewardAnimPopup::Params(hearts.Get(), count));
        Close();
    }

    void OnDidLeave() override
    {
        // Undoes what HoldLives set, also when the popup closes without a reward.
        if (hearts) hearts->IsDelayCountOnEnable = false;
        closedStore = nullptr;
        if (coins) coins->SetActive(wereCoinsShown);
        // An overlay that was there before the popup is treated differently from one that this
        // popup brought up.
        PlayPopupOverlay::CloseWhenPopupDidLeave(hadCounters ? PlayPopupOverlay::OtherPopups::Keep
                                                             : PlayPopupOverlay::OtherPopups::Ignore);
        // Ends the record of the video offer, if one was ever shown in this visit.
        if (chance) chance->EndProcessWith("");
        chance = nullptr;
    }
    void OnEscape() override { Close(); }

    Node *bg = nullptr, *btnBuy = nullptr, *btnFree = nullptr, *btnInbox = nullptr, *infinityIcon = nullptr;
    LocalizationText* desc = nullptr;
    Label *heartCount = nullptr, *heartTime = nullptr, *needHeartCount = nullptr;
    CoinPrice* priceText = nullptr;
    Handle<HeartStatus> hearts;  // Above the popup.
    Handle<Node> coins;
    // Null until a video is offered; shared with the ad while it runs.
    std::shared_ptr<ChanceInfoLogger> chance;
    int missing = 0;      // Lives on offer.
    bool isSold = false;  // What was bought flies, and the store closes with it.
    // The state before this popup, kept for OnDidLeave.
    bool hadCounters = false, wereCoinsShown = false;
    // Held from entering to leaving; letting go of it ends what CloseStore began.
    std::shared_ptr<const void> closedStore;
};
const Registered<HeartStorePopupHandler> registered(popupName);

}  // namespace
}  // namespace quillow
