#include "meta/HeartStorePopup.h"

#include "analytics/logs/ChanceInfoLogger.h"
#include "engine/scene/Node.h"
#include "engine/ui/Label.h"
#include "foundation/CommonFunc.h"
#include "foundation/Define.h"
#include "meta/CoinPrice.h"
#include "meta/HeartSystem.h"
#include "meta/ItemLog.h"
#include "meta/MessageSystem.h"
#include "meta/PlayerState.h"
#include "meta/RewardAd.h"
#include "meta/Wallet.h"
#include "meta/counters/CoinStatus.h"
#include "meta/counters/HeartStatus.h"
#include "meta/counters/PlayPopupOverlay.h"
#include "meta/gifts/PostSystem.h"
#include "meta/rewards/RewardAnimPopup.h"
#include "ui/BasePopup.h"
#include "ui/PopupManager.h"
#include "ui/localization/LocalizationHelper.h"
#include "ui/localization/LocalizationText.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

constexpr const char* popupName = "HeartStorePopup";
constexpr const char* soldItem = "heart";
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
        refreshing = StartRoutine(CoRefresh());
        changing = PlayerState::onChange.Subscribe([this](PlayerState::Part) {
            ShowOffers();
            Refresh();
        });
    }

    void BorrowCounters()
    {
        hadCounters = PlayPopupOverlay::Instance();
        OverlayManager::Show("PlayPopupOverlay", PlayPopupOverlay::Param());
        if (!PlayPopupOverlay::Instance()) return;
        hearts = PlayPopupOverlay::Instance()->heartStatus;
        closedStore = hearts->CloseStore();
        coins = PlayPopupOverlay::Instance()->coinStatus->GetNode();  // The popup below may have hidden them.
        wereCoinsShown = coins->IsActiveSelf();
        coins->SetActive(true);
    }
    // What shows lives, made before they are given. The store stays as it is until it closes with them.
    RewardAnimPopup::Params HoldLives(int count)
    {
        changing.reset();
        refreshing.Stop();
        return {hearts.Get(), count};
    }

    void ShowOffers()
    {
        const bool needsLives = !HeartSystem::IsInfinityHeart() && !HeartSystem::IsMax();
        const bool hasPost = needsLives && param.HeartType == HeartStorePopup::FREE_HEART_TYPE::INBOX &&
                             HeartSystem::IsHeartCountEmpty() && !PostSystem::Posts().empty();
        const bool hasVideo = needsLives && !hasPost && RewardAd::IsAdInterstitialReward(popupName);
        btnBuy->SetActive(needsLives);
        btnInbox->SetActive(hasPost);
        btnFree->SetActive(hasVideo);
        if (hasVideo && !chance) chance = std::make_shared<ChanceInfoLogger>(WHERE::LIFE, How::EVENT_EXPOSURE);
        hasRoomForFree |= hasPost || hasVideo;
        const int offers = needsLives ? 1 + int(hasRoomForFree) : 0;
        bg->Rect()->SetSizeDelta({bg->Rect()->SizeDelta().x, heightWithOffers[offers]});
    }

    Task<> CoRefresh()
    {
        while (true) {
            Refresh();
            co_await CommonFunc::CoBeat();
        }
    }
    void Refresh()
    {
        const bool isInfinity = HeartSystem::IsInfinityHeart();
        infinityIcon->SetActive(isInfinity);
        heartCount->GetNode().SetActive(!isInfinity);
        heartCount->text = HeartSystem::GetHeartCount();
        heartTime->text = HeartSystem::GetHeartTime();
        desc->SetText(isInfinity             ? "HeartStorePopup.Unlimited"
                      : HeartSystem::IsMax() ? "MessageSystem.LivesAreFull"
                                             : "HeartStorePopup.NextLife");
        const int missing = HeartSystem::LeftHeartSpace();
        if (missing < 1) return;
        needHeartCount->text = "+" + std::to_string(missing);
        priceText->Show(missing * HeartStorePopup::HEART_PRICE);
    }

    void OnClickItem()
    {
        SoundHelper::Play("button_click");
        const int gained = HeartSystem::LeftHeartSpace();
        if (gained < 1) return MessageSystem::ShowMessage(MessageSystem::MessageType::LivesAreFull);
        const int price = gained * HeartStorePopup::HEART_PRICE;
        if (!CoinPrice::CanPay(price)) return;
        const auto lives = HoldLives(gained);
        SellItem({soldItem, gained}, {.where = WHERE::LIFE, .inWallet = "heart_store.buy", .price = price});
        if (Define::IsDeploy()) LogBoughtItem(soldItem);
        SoundHelper::Play("useCoin");
        ShowReward(lives);
    }
    void OnClickInbox()
    {
        SoundHelper::Play("button_click");
        if (PostSystem::Posts().empty()) return;
        CoinwickLogger::InventoryLog(CoinwickStatus::EARN, WHERE::LIFE, soldItem, 1);
        const auto life = HoldLives(1);
        PostSystem::RemovePost(PostSystem::Posts().front());
        ShowReward(life);
    }
    void OnClickFree()
    {
        SoundHelper::Play("button_click");
        const Handle<HeartStorePopupHandler> store = *this;
        RewardAd::ShowVideoAds(popupName, chance, WHERE::LIFE, soldItem, [store](bool isWatched) {
            if (!isWatched) return;
            // The last one that was missing may have come back during the film.
            const bool waits = HeartSystem::IsMax() && PostSystem::Posts().size() < PostSystem::maxPosts;
            const auto life = store && !waits ? store->HoldLives(1) : RewardAnimPopup::Params();
            if (waits)
                PostSystem::AddPost(soldItem, 1, "Video");
            else
                Wallet::Grant([] { Wallet::Gain(soldItem, 1, "heart_store.rewardad"); });
            CoinwickLogger::InventoryLog(CoinwickStatus::EARN_AD, WHERE::LIFE, soldItem, 1);
            FirebaseEvent::EventEarn(soldItem, 1, "ap_reward_ad", "ad_reward");
            if (waits) return MessageSystem::ShowMessage(LocalizationHelper::GetString("HeartStorePopup.LifeWaits"));
            if (store) store->ShowReward(life);
        });
    }
    void ShowReward(const RewardAnimPopup::Params& lives) { StartRoutine(CoShowReward(lives)); }
    // The store closes with it.
    Task<> CoShowReward(RewardAnimPopup::Params lives)
    {
        co_await PopupManager::ShowWhenFree("RewardAnimPopup", std::move(lives));
        Close();
    }

    void OnDidLeave() override
    {
        closedStore = nullptr;
        if (coins) coins->SetActive(wereCoinsShown);
        PlayPopupOverlay::CloseWhenPopupDidLeave(hadCounters ? PlayPopupOverlay::OtherPopups::Keep
                                                             : PlayPopupOverlay::OtherPopups::Ignore);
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
    std::shared_ptr<ChanceInfoLogger> chance;
    bool hasRoomForFree = false;  // Kept when it goes: whoever taps it just then must not pay instead.
    bool hadCounters = false, wereCoinsShown = false;
    OverlayStatusInfo::Hold closedStore;
    Subscription changing;
    Routine refreshing;
};
const Registered<HeartStorePopupHandler> registered(popupName);

}  // namespace
}  // namespace quillow
