/*
 * Gives the gift of the day and plays it as a chest that leaves its day's card, opens, and waits
 * for the claim button. CoOpenGift grants the items before the chest moves, so the animation and
 * CoClaim only show what the player already owns. Because the grant raises DailyReward::Index(),
 * the popup keeps its own index and items from just before it, and the later steps work with
 * those. At the end the cards are drawn again with one more day done, its tick comes down, and the
 * popup closes itself.
 */
#include "board_view/BlockSpriteName.h"
#include "engine/draw/CanvasGroup.h"
#include "engine/draw/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "foundation/CommonFunc.h"
#include "foundation/Item.h"
#include "meta/ItemLog.h"
#include "meta/daily/DailyReward.h"
#include "meta/rewards/GiveRewards.h"
#include "meta/rewards/PrizeChest.h"
#include "meta/rewards/RewardFlight.h"
#include "ui/BasePopup.h"
#include "ui/localization/LocalizationText.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

// One of the seven days.
class DailyRewardDay : public Component {
public:
    // The two flags are independent. While the gift waits, the card is today's and not done; after
    // the claim it is both, and so shows its items and the today mark together.
    void Show(int dayNumber, bool isDone, bool isToday) const
    {
        dayLabel->SetText("DailyReward.Day", {std::to_string(dayNumber)});
        dayLabel->GetLabel().color = isDone ? doneInk : laterInk;
        dayLabel->GetNode().SetActive(!isToday);
        goToday->SetActive(isToday);
        card->SetSprite(isDone ? "card_done" : laterCard);
        giftBox->SetActive(!isDone);
        rewardItem->SetActive(isDone);
        checkRewardItem->SetLocalScale(isDone ? Vector3{1, 1, 1} : Vector3{0, 0, 1});
        if (isDone) ShowItems(DailyReward::GetCurrItem(dayNumber));
    }
    // Comes down on the card, after a moment.
    Tween Check() const
    {
        // Show has just left the tick at full size on a card that is done, so it is shrunk before
        // the sequence begins its wait.
        checkRewardItem->SetLocalScale({0, 0, 1});
        GetNode().SetSiblingIndex(int(GetNode().Parent()->Children().size()) - 1);  // No other card covers it.
        // The tick lands after 0.5 s of waiting, grows to double size in 0.2 s, holds for 0.2 s
        // and settles in 0.1 s: one second in all, which CoClaim awaits.
        return Sequence()
            .AppendInterval(0.5)
            .AppendCallback([] { SoundHelper::Play("common_get"); })
            .Append(ScaleTo(*checkRewardItem, 2, 0.2))
            .AppendInterval(0.2)
            .Append(ScaleTo(*checkRewardItem, 1, 0.1))
            .SetTarget(*checkRewardItem);
    }
    Node& GiftBox() const { return *giftBox; }

    void Describe(Fields& fields) override
    {
        fields("card", card);
        fields("laterCard", laterCard);
        fields("dayLabel", dayLabel);
        fields("goToday", goToday);
        fields("giftBox", giftBox);
        fields("rewardItem", rewardItem);
        fields("items", items);
        fields("checkRewardItem", checkRewardItem);
    }

private:
    struct ItemView {
        Image* picture = nullptr;
        Label* count = nullptr;
        void Describe(Fields& fields)
        {
            fields("picture", picture);
            fields("count", count);
        }
    };
    void ShowItems(const std::vector<Item>& rewards) const
    {
        for (size_t i = 0; i < items.size(); ++i) {
            const ItemView& view = items[i];
            view.picture->GetNode().SetActive(i < rewards.size());
            // Views without a reward are hidden and then left alone. Rewards beyond the number of
            // views are not drawn.
            if (i >= rewards.size()) continue;
            const Item& reward = rewards[i];
            view.picture->SetSprite(reward.itemName == ITEMNAME::COIN ? "reward_coin_single"
                                                                      : BlockSpriteName::GetItemName(reward.itemName));
            view.count->text = CommonFunc::GetItemText(reward);
            // Centres the row on the card. Three rewards stand at -84, 0 and 84, two at -42 and
            // 42, and a single one at 0.
            view.picture->GetNode().Rect()->SetAnchoredPosition(
                {(float(i) - float(rewards.size() - 1) / 2) * itemWidth, 0});
        }
    }

    static constexpr Color doneInk{0.18f, 0.48f, 0.12f}, laterInk{0.6f, 0.21f, 0.4f};
    static constexpr float itemWidth = 84;

    Image* card = nullptr;
    std::string laterCard = "card_white";
    LocalizationText* dayLabel = nullptr;
    Node *goToday = nullptr, *giftBox = nullptr, *rewardItem = nullptr, *checkRewardItem = nullptr;
    std::vector<ItemView> items;
};
const Registered<DailyRewardDay> dayBox("DailyRewardDay");

// Gives the gift of the day. It opens it by itself, and only closes with the gift claimed.
class DailyRewardPopup : public NonParamPopup {
    void Describe(Fields& fields) override
    {
        fields("blocker", blocker);
        fields("popup", popup);
        fields("days", days);
        fields("dark", dark);
        fields("dailyChest", dailyChest);
        fields("bigChest", bigChest);
        fields("btnClaim", btnClaim);
        fields("gainEffect", gainEffect);
        fields.Action("OnClickClaim", [this] { OnClickClaim(); });
    }
    void OnWillEnter(const ScreenValue&) override
    {
        SoundHelper::Play("clear_level_arrive");
        btnClaim->SetLocalScale({0, 0, 1});
        const int today = DailyReward::Index();
        // Passing today for both arguments ticks the days before today and leaves today open.
        ShowDays(today, today);
        StartRoutine(CoOpenGift());
    }
    // `today` counts from 0; the first `given` days have their tick.
    void ShowDays(int today, int given) const
    {
        for (int i = 0; i < std::ssize(days); ++i) days[size_t(i)]->Show(i + 1, i < given, i == today);
    }

    Task<> CoOpenGift()
    {
        co_await Seconds(1);
        // Asked again after the pause, since the network or the day's state may have changed.
        // Without a chance the popup closes before anything is granted.
        if (!DailyReward::IsDailyRewardChance()) co_return Close();
        blocker->SetActive(true);
        // Has to be stored before GiveRewards, because GetDailyReward raises Index(). On the last
        // day it is 6, so gift 7 is taken and the big chest replaces the daily one.
        index = DailyReward::Index();
        currItems = DailyReward::GetCurrItem(index + 1);
        if (index + 1 == DailyReward::dayCount) dailyChest = bigChest;
        RewardFlight::HideCounters();
        GiveRewards(currItems, {.where = WHERE::DAILY_REWARD, .placement = WHERE::DAILY_REWARD, .isChest = true},
                    DailyReward::GetDailyReward);
        RewardFlight::ShowCounters();
        co_await CoBringChest();
        co_await dailyChest->Open(currItems);
        co_await Seconds(0.6);
        blocker->SetActive(false);
        ScaleTo(*btnClaim, 1, 0.3).SetEase(Ease::OutBack);
    }
    // It jumps out of the day's box and lands in the middle.
    Task<> CoBringChest()
    {
        Node& box = days[size_t(index)]->GiftBox();
        Node& chest = dailyChest->GetNode();
        // The chest is laid out at its goal, so position and size are read before it is moved to
        // the box and shrunk to a quarter.
        const Vector3 end = chest.Position();
        const float size = chest.LocalScale().x;
        box.SetActive(false);
        chest.SetPosition(box.Position());
        chest.SetLocalScale({size / 4, size / 4, 1});
        chest.SetActive(true);
        FadeTo(*popup, 0, 0.3);
        FadeTo(*dark, 1, 0.5);
        // Both tweens run for 0.8 s, so the chest has its full size as it lands. The world up
        // vector turns the jump height from the popup's units into world units.
        co_await Sequence()
            .Insert(0, JumpTo(chest, end.XY(), jumpHeight * GetNode().World().up.y, 1, 0.8).SetEase(Ease::Linear))
            .Insert(0, ScaleTo(chest, size, 0.8).SetEase(Ease::InQuad))
            .SetTarget(chest);
        SoundHelper::Play("chocoballarrive");  // A thud.
    }

    void OnClickClaim()
    {
        // A claim button that is still visible could be tapped twice; the flag lets a single
        // CoClaim run.
        if (isClaimed) return;
        isClaimed = true;
        SoundHelper::Play("button_click");
        blocker->SetActive(true);
        StartRoutine(CoClaim());
    }
    Task<> CoClaim()
    {
        co_await dailyChest->Claim(currItems, {*btnClaim, *gainEffect});
        dailyChest->GetNode().SetActive(false);
        btnClaim->SetActive(false);
        // With index 2 this ticks the first three days while the third stays marked as today.
        ShowDays(index, index + 1);
        FadeTo(*dark, 0, 0.3);
        FadeTo(*popup, 1, 0.3);
        co_await days[size_t(index)]->Check();
        co_await Seconds(1.4);
        Close();
    }
    // The close button and the curtain do nothing, so the coroutines decide when the popup leaves.
    void OnClickClose() override {}
    void OnClickCurtain() override {}

    static constexpr float jumpHeight = 420;

    Node *blocker = nullptr, *btnClaim = nullptr;
    CanvasGroup *popup = nullptr, *dark = nullptr;
    std::vector<DailyRewardDay*> days;
    PrizeChest* dailyChest = nullptr;  // Opens today.
    PrizeChest* bigChest = nullptr;    // Of the last day.
    Particles* gainEffect = nullptr;
    std::vector<Item> currItems;
    int index = 0;  // Of the day that is given, from 0.
    bool isClaimed = false;
};
const Registered<DailyRewardPopup> registered("DailyRewardPopup");

}  // namespace
}  // namespace quillow
